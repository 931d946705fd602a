/*
 * Handles what concerns spectators of a tournament room. News of other spectators and emojis go to
 * the watching screen or to the HUD, chosen by gameConfiguration->isSpectator. That flag is set
 * when the server lets this player watch and cleared in BackToBracket, so it also marks the span
 * in which the table shows somebody else's room.
 */
#include "table/audience.h"

#include "foundation/event_manager.h"
#include "table/table_parts.h"

namespace game {

using rules::GameState;
using rules::TournamentState;

// --- Others ---

void Audience::SpectatorAdd(const wire::SpectatorAdd& spectator) {
  if (games_.gameConfiguration->isSpectator) return games_.Watching().AddSpectator(spectator);
  games_.Hud().AddSpectator(spectator);
}

void Audience::SpectatorRemove(const wire::SpectatorRemove& spectator) {
  if (games_.gameConfiguration->isSpectator) return games_.Watching().RemoveSpectator(spectator);
  games_.Hud().RemoveSpectator(spectator);
}

void Audience::ShowEmoji(const wire::Emoji& emoji) {
  if (games_.gameConfiguration->isSpectator) return games_.Watching().ShowEmoji(emoji);
  games_.Hud().ShowEmoji(emoji);
}

// --- This player ---

void Audience::Refuse(const wire::AddSpectatorAck& answer) {
  // Code 4 means the game has not begun and 5 that it is over; other codes get the general text.
  const char* message = answer.errorCode == 4   ? "WAIT_GAME_START"
                        : answer.errorCode == 5 ? "GAME_ALREADY_OVER"
                                                : "NOT_ABLE_TO_GAME_CONN";
  games_.Tell("UNABLE_TO_RECONN", message, [this, answer] {
    // A game that has not begun can still be watched later, so its icon stays. For other errors
    // the icon goes once the player presses okay.
    if (answer.errorCode == 4) return;
    int room = games_.Bracket().GetRoomIndex(answer.roomId);
    // Room index 4 is the final, which has an icon of its own outside the numbered rooms.
    if (room == 4) return games_.Bracket().ToggleFinalSpectatorIcon(false);
    games_.Bracket().ToggleSpectatorIcon(room, false);
  });
}

void Audience::AddSpectatorAck(const wire::AddSpectatorAck& answer) {
  games_.CloseLoader();
  if (answer.errorCode != 0) return Refuse(answer);
  games_.readQueue = true;
  games_.gameState = GameState::Active;

  rules::GameConfiguration& game = *games_.gameConfiguration;
  game.playerCount = answer.playerCount;
  game.roomCost = answer.roomCost;
  game.gameMode = answer.gameMode;
  game.gameType = answer.gameType;
  game.roomType = answer.roomType;
  game.matchType = answer.matchType;
  game.teamup = answer.teamUp;
  game.isSpectator = true;
  // The data of the room that was on the table before is replaced as a whole. StoreRoom below
  // reads the room id from this new object, so it has to come after Init.
  games_.gameData = std::make_unique<rules::GameData>(games_);
  games_.gameEngine->SetRoomType(game.roomType);
  games_.gameData->Init(answer, games_.gameEngine->GetGoalEnd());
  games_.StoreRoom(games_.gameData->roomId);
  games_.gameEngine->Initialize();
  games_.Board().Initialize();
  games_.Board().ResetGifts();
  games_.Show(&GameScene::match, false);
  ShowWatching(answer.spectators);
  // With no time left there is no turn to resume. Otherwise engine and board both restart it, for
  // the same seat.
  if (answer.timeLeft <= 0) return;
  games_.gameEngine->ReStartTurn(games_.gameData->activeIndex);
  games_.Board().ReStartTurn(games_.gameData->activeIndex);
}

void Audience::ShowWatching(const Spectators& spectators) {
  games_.Show(&GameScene::tournamentMatch, false);
  games_.Show(&GameScene::gamehud, false);
  games_.Show(&GameScene::chatWrapper, false);
  games_.Show(&GameScene::spectatorScreen, true);
  games_.Watching().ToggleCloseBtn(true);
  games_.Watching().Init(spectators);
}

void Audience::RemoveSpectatorAck(const wire::RemoveSpectatorAck& answer) {
  Raise("remove-spec-ack");
  // Set for a refusal as well as for a success, before the two paths part.
  games_.readQueue = true;
  if (answer.errorCode == 0) return BackToBracket(answer);
  games_.Tell("ERROR", answer.errorMessage, [this] {
    games_.Show(&GameScene::spectatorScreen, false);
    games_.Show(&GameScene::tournamentMatch, true);
  });
}

void Audience::BackToBracket(const wire::RemoveSpectatorAck& answer) {
  games_.gameConfiguration->isSpectator = false;
  games_.gameConfiguration->matchType = answer.matchType;
  games_.tournamentState = answer.tournamentState;
  games_.Show(&GameScene::spectatorScreen, false);
  games_.Show(&GameScene::chatWrapper, true);
  // The bracket comes back here only if the player asked to stop watching; HUD and chat return in
  // either case.
  if (answer.selfRemove) games_.Show(&GameScene::tournamentMatch, true);
  games_.Show(&GameScene::gamehud, true);
  games_.gameState = GameState::InActive;
  if (!games_.IsTournament()) return;
  BracketScreen& bracket = games_.Bracket();
  // Hidden first, so that a tournament state without a branch below leaves the button hidden.
  bracket.ToggleCloseBtn(false);
  if (answer.tournamentState == TournamentState::Over) {
    games_.MoveToLobby();
  } else if (answer.tournamentState == TournamentState::Finals) {
    bracket.ToggleCloseBtn(true);
    bracket.ToggleFinalSpectatorIcon(true);
  } else if (answer.tournamentState == TournamentState::Qualifier) {
    // In the qualifier the way out depends on the player's own result: with selfWon true the
    // button stays hidden, with false it appears.
    bracket.ToggleCloseBtn(!games_.selfWon);
  }
}

}  // namespace game
