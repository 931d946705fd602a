/*
 * Restores the bracket and decides whether it or the table is in front. RestoreBracket finds the
 * player's own status, stores it in selfWon and hands over to the method for the current stage;
 * its result tells RoomCheckAck whether to go on with a game. ShowOnBracket replays decided
 * results for the later stages. TournFinalsJoin is a separate way in, which replaces the
 * qualifier's data when the final begins.
 */
#include <algorithm>

#include "account/user_manager.h"
#include "foundation/event_manager.h"
#include "rules/tournament_seats.h"
#include "table/table_parts.h"

// What the answers about a room mean in a tournament, where the bracket stands behind the table.
namespace game {

using rules::GameState;
using rules::PlayerType;
using rules::TournamentState;
using rules::TournamentStatus;

// Where the player stands, with everything that is decided already decided.
void RoomAnswers::ShowOnBracket(const rules::PlayerInfo& player) {
  BracketScreen& bracket = games_.Bracket();
  // The one index across the tournament is split into a qualifier room and a seat within it.
  auto [room, seat] = rules::GetRoomAndPlayerIndex(player.index);
  bool won = player.tournamentStatus == TournamentStatus::Final;
  bracket.AddPlayer(player, false, won);
  // Winners are marked as well as added; somebody whose room is still undecided is only added.
  if (won) bracket.PlayerWon(seat, room, false, true, false);
  if (player.tournamentStatus == TournamentStatus::Out) bracket.PlayerLost(seat, room, false);
}

bool RoomAnswers::RestoreBracket(const rules::RoomCheckAck& answer) {
  BracketScreen& bracket = games_.Bracket();
  games_.Show(&GameScene::tournamentMatch, true);
  bracket.ClearAnimationQueue();
  bracket.ToggleCloseBtn(false);
  // A bot playing in the player's place counts as the player too. Entries may be null and are
  // skipped.
  auto self = std::ranges::find_if(answer.players, [](const auto& player) {
    return player &&
           (player->playerType == PlayerType::Self || player->playerType == PlayerType::SelfBot);
  });
  auto own = self == answer.players.end() ? TournamentStatus::None : (*self)->tournamentStatus;
  games_.selfWon = own == TournamentStatus::Final;
  for (size_t room = 0; room < answer.RoomIndToId.size(); ++room)
    bracket.UpdateRoom(static_cast<int>(room), answer.RoomIndToId[room]);
  // The room ids are updated before this exit, so the bracket knows them even when the player is
  // not in the list.
  if (self == answer.players.end()) return false;

  switch (answer.tournamentState) {
    case TournamentState::Matching:
      bracket.InitScreen(true);
      bracket.ToggleAllSpecIcon(false);
      for (const auto& player : answer.players) {
        if (player) bracket.AddPlayer(*player, false, false);
      }
      break;
    case TournamentState::Qualifier:
      RestoreQualifier(answer, own);
      break;
    case TournamentState::Finals:
      RestoreFinals(answer, own);
      break;
    case TournamentState::Over:
      // Returns at once, because the audience and chat set up below belong to a tournament that is
      // still going on.
      return RestoreResult(answer);
    default:
      break;
  }

  if (answer.isSpectator) {
    games_.With().audience.ShowWatching(answer.spectators);
    // Somebody watching has a table to go on with even when their own status is Out.
    return true;
  }
  games_.Show(&GameScene::spectatorScreen, false);
  games_.Show(&GameScene::chatWrapper, true);
  games_.Hud().UpdateSpectators(answer.spectators);
  return own != TournamentStatus::Out;
}

// The final ended while this player was away; its result follows.
bool RoomAnswers::RestoreResult(const rules::RoomCheckAck& answer) {
  if (!answer.gameEnd) {
    // Without a result there is nothing to show, and returning false keeps GoOn from acting after
    // the move to the lobby.
    games_.MoveToLobby();
    return false;
  }
  games_.Show(&GameScene::spectatorScreen, false);
  games_.Bracket().InitScreen(false);
  for (const auto& player : answer.players) {
    if (player) ShowOnBracket(*player);
  }
  // Lets GoOn continue, which shows the result when the game state is Over.
  return true;
}

void RoomAnswers::RestoreQualifier(const rules::RoomCheckAck& answer, TournamentStatus own) {
  BracketScreen& bracket = games_.Bracket();
  // The bracket is in front once the player's own qualifier is decided, and hidden while they
  // still play.
  games_.Show(&GameScene::tournamentMatch,
              own == TournamentStatus::Out || own == TournamentStatus::Final);
  bracket.InitScreen(false);
  // A finalist gets no close button, as they have to wait here for the final.
  bracket.ToggleCloseBtn(own != TournamentStatus::Final);
  bracket.ToggleFinalSpectatorIcon(false);
  int finalists = 0;
  for (const auto& player : answer.players) {
    if (!player || player->tournamentStatus == TournamentStatus::None) continue;
    ShowOnBracket(*player);
    // The comparison adds 1 for a finalist and 0 for anybody else.
    finalists += player->tournamentStatus == TournamentStatus::Final;
    if (player->tournamentStatus == TournamentStatus::Out)
      bracket.ToggleSpectatorIcon(rules::GetRoomAndPlayerIndex(player->index).room, false);
  }
  // Four finalists mean that every qualifier room is decided, so the countdown to the final can be
  // shown; with three, one room is still playing.
  if (finalists != 4) return;
  if (games_.selfWon) {
    bracket.TimerFinal(false);
  } else {
    bracket.SpectatorTimerAnimation();
  }
}

void RoomAnswers::RestoreFinals(const rules::RoomCheckAck& answer, TournamentStatus own) {
  BracketScreen& bracket = games_.Bracket();
  // Finalists get the table and everybody else the bracket, where the final can be watched.
  bool plays = own == TournamentStatus::Final;
  games_.Show(&GameScene::tournamentMatch, !plays);
  bracket.InitScreen(false);
  bracket.ToggleCloseBtn(!plays);
  bracket.ToggleFinalSpectatorIcon(true);
  for (const auto& player : answer.players) {
    // Players without a decided qualifier have no result to draw, so they are left out.
    if (player && (player->tournamentStatus == TournamentStatus::Out ||
                   player->tournamentStatus == TournamentStatus::Final))
      ShowOnBracket(*player);
  }
}

void RoomAnswers::TournFinalsJoin(const wire::TournFinalsJoin& answer) {
  if (answer.errorCode != 0) return RefuseJoin(answer.errorCode, answer.errorMessage);
  games_.gameState = GameState::Active;
  Raise("gems-update");
  // The final's id follows with the next answer about the room.
  games_.StoreRoom(games_.gameData->roomId);

  rules::GameConfiguration& game = *games_.gameConfiguration;
  game.gameMode = answer.gameMode;
  game.roomCost = answer.roomCost;
  game.roomType = answer.roomType;
  game.matchType = answer.matchType;
  // The final is played singly and by this player, so neither flag may carry over from the
  // qualifier.
  game.teamup = false;
  game.isSpectator = false;
  games_.gameEngine->SetRoomType(game.roomType);
  // A fresh object leaves nothing of the qualifier behind. The stored room id was read from the
  // old one above, and the room type is set before because Init takes the engine's goal end.
  games_.gameData = std::make_unique<rules::GameData>(games_);
  games_.gameData->Init(answer, games_.gameEngine->GetGoalEnd());
  games_.Show(&GameScene::gamehud, true);
  games_.Hud().UpdateInfo(game);
  games_.Hud().UpdateSpectators({});  // those of the qualifier
  games_.Bracket().ToggleAllSpecIcon(false);
  games_.Board().Initialize();
  games_.Board().ResetGifts();
  // Set last, so that queued messages meet the new game data and a board that is ready.
  games_.readQueue = true;
}

}  // namespace game
