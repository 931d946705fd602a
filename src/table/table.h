#pragma once

#include <string_view>
#include <utility>

#include "engine/component.h"
#include "net/network.h"
#include "rules/game_data.h"
#include "rules/game_engine.h"
#include "rules/table_context.h"

namespace game {

using namespace engine;

class Tooltip;

// The running table as the screen sees it. `GameManager` is one; the tutorial plays on another with
// the same views, so a view asks `TableOf(*this)` and never a manager.
//
// What a view reads: `gameConfiguration`, `gameData` (players, tokens, clock), `gameEngine` (the
// shape of the board), `gameState`, `Board()`. They are there from before the scene is loaded until
// it is left, but not for longer than a call: a room answer makes all players and tokens anew. A
// view keeps the numbers of seats (0 to 3) and tokens (0 to 3), never their addresses.
//
// What a view tells: `gameEngine->DiceClicked`, `RollComplete` (the dice lie still),
// `TokenClicked`, `TokenMoved` (a move has been shown), `TimeUp` and `Undo`. After `RollComplete`,
// `TokenMoved` and the end of a Snakes and Ladders move (`readQueue = true`) the next message is
// played; a view that forgets one of them stops the table.
//
// Who calls the views: the engine and the table call the board (`rules/board_view.h`), the board
// calls its seats, dice and tokens. The other screens are told by the table (`screens.h`).
class Table : public rules::TableContext {
 public:
  // Shows the choice of dice for a token. The board makes it, all tokens share it.
  Ref<Tooltip> tooltip;

  // A board reports itself in its start step, and takes itself back when it is destroyed.
  virtual void BoardLoaded(rules::GameBoardView& board) = 0;
  virtual void BoardLoaded(rules::SnakeBoardView& board) = 0;
  void BoardGone();

  // Sends to the table's server: Send("EM", wire::Emoji{...}). Without one nothing happens.
  template <class Payload>
  void Send(std::string_view code, Payload payload) {
    wire::Message<Payload> message;
    message.Payload = std::move(payload);
    SendMessageToRouter(code, message);
  }
  // An envelope without a payload.
  void Send(std::string_view code) {
    wire::YRMessage message;
    SendMessageToRouter(code, message);
  }

  // Asks whether to leave.
  virtual void GameQuit() {}
  // Asks whether to take a player out of a game that is played on one device.
  virtual void AskToRemove(int /*index*/) {}
  // The last minute of a leaderboard event has begun, or has not.
  virtual void ToggleEventTimer(bool /*enable*/) {}

  // --- The context, as far as it is the same at every table ---
  int Random(int low, int high) override;
  float RandomSeconds(float low, float high) override;
  bool IsUndoWanted() override;
  rules::LocalUser GetLocalUser() override;
  std::string GetText(std::string_view tag) override;
  void ShowFloatMessage(std::string_view tag) override;
  void LogEvent(std::string_view name) override;
  void FetchGameChat(const std::string& channelCode) override;

  void SendDiceRoll(const rules::DiceRoll& roll) override { SendMove("DR", roll); }
  void SendFetchDice(const rules::FetchDice& fetch) override { SendMove("FD", fetch); }
  void SendTokenMove(const rules::TokenMove& move) override { SendMove("TM", move); }
  void SendUndo(const rules::DiceUndo& undo) override { SendMove("UN", undo); }
  void Reconnect() override {}

  // First the model, then the board. A roll or a move closes `readQueue` until it has been shown.
  void TurnSwitch(const rules::TurnSwitch& turn) override;
  void DiceRoll(const rules::DiceRoll& roll) override;
  void ExtraDiceRoll(const rules::ExtraDiceRoll& roll) override;
  void TokenMove(const rules::TokenMove& move) override;
  // Nothing to show when the model refused the roll.
  void ShowRoll(int index, int numDices, const std::vector<int>& values);

 protected:
  // Numbers the message; false when it has nowhere to go.
  virtual bool Stamp(wire::YRMessage& /*message*/) { return false; }

 private:
  // While the server is asked for the whole table, the player still sees the one before: it would
  // count a move that its answer doesn't know of.
  template <class Move>
  void SendMove(std::string_view code, const Move& move) {
    if (gameState == rules::GameState::Active) Send(code, move);
  }
  template <class Message>
  void SendMessageToRouter(std::string_view code, Message& message) {
    message.RouterHeader = "ga";
    message.PayloadURI = code;
    if (Stamp(message)) Network::SendMessageToRouter(message);
  }
};

// The root of a scene with a table in it.
class TableScene : public Component {
 public:
  virtual Table& GetTable() = 0;
};

// The table that a view belongs to.
Table& TableOf(const Component& view);

}  // namespace game
