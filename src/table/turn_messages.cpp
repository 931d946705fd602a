/*
 * Seats arriving players, starts games and carries out the dice, undo and auto-play messages of a
 * remote turn. Apart from the answer about a watched ad, the table queue plays these in order, one
 * at a time, and only while readQueue is set. A new player goes to the board, the bracket or the
 * wait screen, depending on what is showing. GameStart then moves the tournament on, takes the
 * stake, fills the table's data and sets up engine and board, in that order. Undo costs are kept
 * in gameData.nextUndoCost, which several handlers here write and UndoAck charges.
 */
#include "table/turn_messages.h"

#include "account/user_manager.h"
#include "foundation/event_manager.h"
#include "rules/tournament_seats.h"
#include "services/mobile_services_manager.h"
#include "services/social_events.h"
#include "table/table_parts.h"
#include "table/voice_chat_manager.h"

namespace game {

using rules::GameMode;
using rules::PlayerData;
using rules::TournamentState;

// --- Players and the start ---

PlayerData* TurnMessages::Seat(const rules::PlayerInfo& player) {
  // The result can be null, and callers that go on to use the seat check for that.
  return games_.gameData->AddPlayer(player, games_.gameConfiguration->gameType,
                                    games_.gameEngine->GetGoalEnd());
}

void TurnMessages::AddPlayer(const rules::PlayerInfo& player) {
  if (!games_.showMatching) {
    if (const PlayerData* seated = Seat(player))
      games_.Board().AddPlayer(seated->index, !games_.gameConfiguration->teamup);
  } else if (games_.IsTournament()) {
    AddToBracket(player);
  } else {
    AddToWaitScreen(player);
  }
  // Runs on each of the three ways, also when the player got no seat.
  games_.With().departures.OnArrival();
}

void TurnMessages::AddToBracket(const rules::PlayerInfo& player) {
  if (games_.tournamentState == TournamentState::Qualifier) {
    Seat(player);
  } else if (games_.tournamentState == TournamentState::Matching) {
    // While the rooms fill, the index covers room and seat together. Players of other rooms appear
    // in the bracket only; those of this room also get a seat at the table.
    if (games_.gameData->IsSameRoom(rules::GetRoomAndPlayerIndex(player.index).room)) Seat(player);
    games_.Bracket().AddPlayer(player, true, false);
  }
}

void TurnMessages::AddToWaitScreen(const rules::PlayerInfo& player) {
  const PlayerData* seated = Seat(player);
  if (!seated) return;
  MatchingScreen& match = games_.Match();
  const rules::GameData& data = *games_.gameData;
  // Only the second arrival in a team game rebuilds the screen. The first, third and fourth are
  // simply added to what is there.
  if (games_.gameConfiguration->gameMode != GameMode::Teamup || data.GetPlayers().size() != 2) {
    return match.AddPlayer(seated->index, seated->name, seated->avatarId, seated->profilePicURL,
                           true);
  }
  // The partner has come: now both wait for the other team.
  match.InitScreen(*games_.gameConfiguration, data.GetSelfIndex(), false);
  for (const auto& each : data.GetPlayers())
    match.AddPlayer(each->index, each->name, each->avatarId, each->profilePicURL, false);
}

bool TurnMessages::StartTournamentRoom(const rules::GameStart& start) {
  if (games_.tournamentState == TournamentState::Matching) {
    games_.tournamentState = TournamentState::Qualifier;
    return true;
  }
  // The second start leads to the finals, and the bracket learns their room even when this player
  // lost. The result is then selfWon, so GameStart stops for a loser.
  if (games_.tournamentState == TournamentState::Qualifier) {
    games_.tournamentState = TournamentState::Finals;
    games_.Bracket().UpdateRoom(4, start.roomId);
  }
  return games_.selfWon;
}

void TurnMessages::GameStart(const rules::GameStart& start) {
  rules::GameConfiguration& game = *games_.gameConfiguration;
  if (game.isRemoteGame) {
    // A tournament is paid for once.
    bool pays = !games_.IsTournament() || games_.tournamentState == TournamentState::Matching;
    // The question of paying is settled before this call, because the call moves tournamentState
    // on. Asked afterwards, the first start would already read Qualifier and the stake would not
    // be taken.
    if (games_.IsTournament() && !StartTournamentRoom(start)) return;
    if (pays) The<UserManager>().AddCoins(-game.roomCost);
    games_.LogEvent("game_start");
  }
  // Reading the flag also clears it, so a later game without a challenge is not logged as one.
  if (std::exchange(games_.challengedGame, false)) LogSocialEvent("game_challenge_start");
  games_.With().departures.ClearTable();
  game.playerCount = start.playerCount;
  games_.Hud().UpdateInfo(game);
  games_.gameData->StartGame(start);
  games_.gameState = start.gameState;
  if (games_.tournamentState == TournamentState::Qualifier)
    games_.Bracket().ToggleAllSpecIcon(true);
  games_.Bracket().GoToTable();
  games_.gameEngine->Initialize();
  games_.Board().Initialize();
  // StartGame on the data has to come first, since activeIndex is read from there.
  games_.Board().StartGame(games_.gameData->activeIndex);
  if (game.gameMode == GameMode::Teamup) The<VoiceChatManager>().Login(CurrentUser().gameCode);
}

// --- Dice ---

void TurnMessages::FetchDiceAck(const wire::FetchDiceAck& fetched) {
  // Fetched dice are played in the same way as an extra roll.
  games_.ExtraDiceRoll({fetched.activeIndex, fetched.numDices, fetched.dices});
}

void TurnMessages::UpdateDice(const wire::UpdateDice& update) {
  // The dice are stored before the roll is started, and the new undo cost is taken over even when
  // no roll follows.
  games_.gameData->UpdateDice(update.activeIndex, update.numDices, update.dices);
  games_.gameData->nextUndoCost = update.nextUndoCost;
  if (update.rollDice) games_.DiceRoll({update.activeIndex, update.numDices});
}

void TurnMessages::UndoAck(const rules::UndoAck& undo) {
  rules::GameData& data = *games_.gameData;
  // Stops the queue's loop after this message, so later ones wait until readQueue is set again.
  games_.readQueue = false;
  if (undo.activeIndex == data.selfIndex) {
    // Charges the cost known before this undo; the new one is stored only further down. With 5
    // stored and 10 in the message, 5 gems go now and 10 next time. After a watched ad the stored
    // cost is 0.
    CurrentUser().UpdateGem(-data.nextUndoCost);
    CurrentUser().undoNotUsed = false;
    Raise("gems-update");
    data.freeUndoAvailable = false;
    Raise("undo-ad-watch-update");
    Raise("update-undo-text");
  }
  if (!data.Undo(undo)) return;
  data.nextUndoCost = undo.nextUndoCost;
  bool canUndo = data.GetPlayer(undo.activeIndex)->canUndo;
  games_.ShowRoll(undo.activeIndex, undo.numDices,
                  data.RollDice(undo.activeIndex, undo.numDices, canUndo));
}

void TurnMessages::UseFreeUndo() {
  --CurrentUser().freeUndoCount;
  ++CurrentUser().freeUndoCountForSession;
  games_.ShowFloatMessage("FREE_UNDO_AVAILABLE");
}

void TurnMessages::FreeUndoAdWatched(const wire::FreeUndoAdWatched& ad) {
  if (ad.adWatched) {
    games_.gameConfiguration->freeUndoAdWatched = true;
    games_.gameData->nextUndoCost = 0;
    games_.gameData->freeUndoAvailable = true;
    // The free undo is counted when the ad is acknowledged, not when the undo is played.
    UseFreeUndo();
  }
  Raise("undo-ad-watched-acked", ad.adWatched);
}

// --- Auto-play ---

// Only the player's own seat changes hands here.
void TurnMessages::ConvertBot(const wire::ConvertBot& seat) {
  PlayerData* player = games_.gameData->GetPlayer(seat.activeIndex);
  if (player && player->IsOwnSeat()) player->playerType = rules::PlayerType::SelfBot;
}

void TurnMessages::ConvertHuman(const wire::ConvertHuman& seat) {
  rules::GameData& data = *games_.gameData;
  PlayerData* player = data.GetPlayer(seat.activeIndex);
  if (!player || !player->IsOwnSeat()) return;
  player->playerType = rules::PlayerType::Self;
  games_.Board().TurnAutoOffAck(seat.activeIndex);
  // The turn restarts only if it is this seat's and time remains. With seat 2 active and 7 left,
  // it goes on with 7; with 0 left, only the control changes hands.
  if (seat.activeIndex != data.activeIndex || seat.timeLeft <= 0) return;
  games_.gameEngine->ReStartTurn(data.activeIndex);
  data.timeLeft = seat.timeLeft;
  games_.Board().ReStartTurn(data.activeIndex);
}

}  // namespace game
