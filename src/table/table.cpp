/*
 * Holds what is the same at each table: it answers the rules' questions about user, texts and
 * chance from the program's managers, and plays the server's turns, rolls and moves. A turn or
 * roll changes `gameData` first, and the board is then shown the result. Rolls and moves also
 * close `readQueue`, so that the next message waits for the view.
 */
#include "table/table.h"

#include <stdexcept>

#include "account/user_manager.h"
#include "engine/world.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "services/mobile_services_manager.h"
#include "table/moments.h"

namespace game {

Table& TableOf(const Component& view) {
  auto* scene = view.Owner().GetInParents<TableScene>();
  // A view outside a table scene is a mistake in the program, so callers get an exception and need
  // no test for null.
  if (!scene) throw std::logic_error(std::string(view.Type().name) + " is not below a table scene");
  return scene->GetTable();
}

void Table::BoardGone() {
  // Both are cleared, whichever board it was, because others test these pointers before they use a
  // board, as `SendRoomCheck` does.
  gameBoard = nullptr;
  snakeBoard = nullptr;
}

// --- The context ---

int Table::Random(int low, int high) { return World::Current()->random.Int(low, high + 1); }

float Table::RandomSeconds(float low, float high) {
  return World::Current()->random.Float(low, high);
}

bool Table::IsUndoWanted() { return YRPlayerPrefs::GetBool(Prefs::UndoActive, true); }

rules::LocalUser Table::GetLocalUser() {
  const UserData* player = The<UserManager>().GetUser();
  // With nobody signed in, the rules get a user with default values.
  if (!player) return {};
  return {player->id, player->name, player->GetAvatarId(), player->gold, player->gems};
}

std::string Table::GetText(std::string_view tag) { return Localized(tag); }

void Table::ShowFloatMessage(std::string_view tag) { FloatMessage(std::string(tag)); }

void Table::LogEvent(std::string_view name) {
  The<MobileServicesManager>().LogEvent(std::string(name));
}

void Table::FetchGameChat(const std::string& channelCode) { tableChatOpened(channelCode); }

// --- Turns ---

void Table::TurnSwitch(const rules::TurnSwitch& turn) {
  // Gives back the seat that had the turn; the board needs it along with the new one.
  int last = gameData->SwitchTurn(turn);
  Board().SwitchTurn(gameData->activeIndex, last);
}

void Table::DiceRoll(const rules::DiceRoll& roll) {
  readQueue = false;
  ShowRoll(roll.activeIndex, roll.numDices, gameData->RollDice(roll.activeIndex, roll.numDices));
}

void Table::ExtraDiceRoll(const rules::ExtraDiceRoll& roll) {
  readQueue = false;
  // Here the dice of the message go into the model, while `DiceRoll` passes on only seat and
  // number.
  ShowRoll(roll.activeIndex, roll.numDices,
           gameData->RollExtraDice(roll.activeIndex, roll.numDices, roll.dices));
}

void Table::TokenMove(const rules::TokenMove& move) {
  // In Snakes and Ladders every device moves the token itself when it sees the roll.
  if (gameConfiguration->gameType == rules::GameType::SnakeAndLadder) return;
  // Stays below the return above: a message that is ignored shows no move, so no view would open
  // the queue again for it.
  readQueue = false;
  // A move that the engine turns down calls `Reconnect`, which does nothing unless a derived table
  // overrides it.
  if (!gameEngine->MoveToken(move.activeIndex, move.tokenIndex, move.num, move.start)) Reconnect();
}

void Table::ShowRoll(int index, int numDices, const std::vector<int>& values) {
  if (!values.empty()) Board().RollDice(index, numDices, values);
}

}  // namespace game
