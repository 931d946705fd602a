#include "table/departures.h"

#include <algorithm>

#include "account/moments.h"
#include "account/user_manager.h"
#include "foundation/common_modal_params.h"
#include "foundation/modal_manager.h"
#include "foundation/number_formatter.h"
#include "rules/tournament_seats.h"
#include "table/game_stats.h"
#include "table/table_parts.h"

namespace game {

using rules::GameMode;
using rules::GameState;
using rules::PlayerData;
using rules::TournamentState;

// --- This player wants to leave ---

// Whoever is through need not wait for the others: the prize is theirs.
std::string Departures::Consequences() const {
  const rules::GameConfiguration& game = *games_.gameConfiguration;
  bool plays = games_.gameState == GameState::Active && !game.isSpectator;
  const PlayerData* self =
      plays ? games_.gameData->GetPlayer(games_.gameData->GetSelfIndex()) : nullptr;
  std::string text;
  if (self && self->IsGameOver()) {
    auto prize = static_cast<double>(game.WinAmount(self->rank));
    if (prize > 0) {
      text = " " + games_.GetText("YOUR_PRIZE") + ": " + NumberFormatter::ToSimpleK(prize);
    }
  } else if (self && game.roomCost > 0) {
    text = " " + games_.GetText("STAKE_LOSE");
  }
  bool hasWon = self && self->rank == 1;
  if (!game.lbEventId.empty() && !hasWon) text += " " + games_.GetText("STREAK_LOSE");
  return text;
}

std::shared_ptr<Departures::Question> Departures::WhatToAsk() const {
  const auto& game = games_.gameConfiguration;
  GameState state = games_.gameState;
  if (!game || state == GameState::Over || state == GameState::Joining) return {};
  if (state == GameState::InActive && !games_.IsTournament()) return {};
  Question question{"QUIT_QUES", games_.GetText("QUIT_MSG")};
  if (state == GameState::Matching) {
    if (game->gameMode == GameMode::Teamup) {
      if (games_.gameData->GetPlayers().size() != 1) return {};
      question = {"QUIT_TEAM_QUES", "QUIT_TEAM_MSG"};
    } else if (game->gameMode != GameMode::Private) {
      return {};  // the wait screen has a button for this
    }
  }
  question.message += Consequences();
  question.isPlaying = state == GameState::Active;
  if (!game->isRemoteGame) question = {"SAVE_AND_QUIT", "GAME_SAVED"};
  return std::make_shared<Question>(std::move(question));
}

bool Departures::IsAsking() const {
  return !question_.expired() && The<ModalManager>().IsModalOpenByName("CommonModal");
}

// The question that is open keeps what it was asked for.
void Departures::OnRestored(bool hasBegun) {
  if (IsAsking()) return;
  Forget();
  if (hasBegun) The<ModalManager>().CloseTopModal();
}

void Departures::ClearTable() { IsAsking() ? OnNo() : The<ModalManager>().CloseTopModal(); }

void Departures::Ask(Errand errand) {
  // Whoever has said yes waits behind the loader, where the back key still works.
  bool isOnTheWay = errand_.callback && The<ModalManager>().IsModalOpenByName("LoaderModal");
  if (IsAsking() || isOnTheWay) {
    // They were about to leave anyway, and now know where to.
    if (errand.callback && !IsHere(errand.inviter)) errand_ = std::move(errand);
    return;
  }
  auto question = WhatToAsk();
  if (!question || IsHere(errand.inviter)) return;
  errand_ = std::move(errand);
  question_ = question;
  // The dialog keeps its actions, and the question with them, until it shows something else.
  The<ModalManager>().OpenCommonModal({.greenBtnAction = [this, question](Button*) { OnNo(); },
                                       .redBtnAction = [this](Button*) { OnYes(); },
                                       .redBtnName = "YES",
                                       .greenBtnName = "NO",
                                       .stubborn = true,
                                       .heading = question->heading,
                                       .message = question->message});
}

// Two friends can invite each other: whoever leaves last finds the other one here. In a running
// game, who has left or finished invites from elsewhere; a team's seat doesn't tell, for the server
// plays on for who leaves.
bool Departures::IsHere(const std::string& inviter) const {
  if (inviter.empty() || !games_.gameData) return false;
  if (games_.gameState == GameState::Active && games_.gameConfiguration->IsTeamup()) return false;
  return std::ranges::any_of(games_.gameData->GetPlayers(), [&](const auto& player) {
    return player->id == inviter && !player->IsGameOver();
  });
}

void Departures::OnArrival() {
  if (IsAsking() && IsHere(errand_.inviter)) OnNo();
}

void Departures::OnNo() {
  Forget();
  // An invite to another game may have set it already.
  games_.UseGameType();
  The<ModalManager>().CloseCommonModal();
}

void Departures::OnYes() {
  RoomRequests& requests = games_.With().requests;
  bool isReconnecting = games_.gameState == GameState::Reconnecting;
  // When a running game comes back, only a question that is open still knows the friend. The server
  // may have heard by then that they leave, and they would lose the game for nothing.
  if (errand_.callback && isReconnecting && !requests.IsUnheard() && !requests.IsWaiting()) {
    games_.CloseLoader();
    return games_.ShowLoader("RECONNECTING");
  }
  The<ModalManager>().CloseCommonModal();
  // The game has begun since they were asked, and leaving costs more by now.
  auto asked = question_.lock(), now = WhatToAsk();
  bool hasBegun = asked && now && !asked->isPlaying && now->isPlaying;
  if (hasBegun && asked->message != now->message) return Ask(std::exchange(errand_, {}));
  games_.CloseLoader();
  if (games_.gameState == GameState::Over || !games_.gameData) return;
  // The server may never have heard that they wanted to play, and would be asked once more.
  if (isReconnecting && requests.IsUnheard()) return requests.Cancel();
  rules::GameData& data = *games_.gameData;
  if (games_.gameState == GameState::Active && data.activeIndex >= 0 &&
      data.activeIndex == data.GetSelfIndex()) {
    games_.Board().EndTurn(data.activeIndex);
    games_.readQueue = true;
    // Whatever is still on its way, the table waits for none of their moves.
    if (games_.gameConfiguration->isRemoteGame)
      data.GetPlayer(data.activeIndex)->playerType = rules::PlayerType::SelfBot;
  }
  games_.ShowLoader("LEAVING");
  if (!games_.gameConfiguration->isRemoteGame) return OnQuit({});
  int seat =
      games_.IsTournament() && data.selfIndex == -1 ? games_.Bracket().selfIndex : data.selfIndex;
  games_.NoteSearchLeft();
  // The game may have begun without them: they leave when the table is back and still waits.
  if (requests.IsWaiting()) return;
  games_.Send("QG", wire::GameQuit{.index = seat, .forceQuit = errand_.isForced});
}

// --- Somebody has left ---

void Departures::OnQuit(const wire::GameQuit& quit) {
  clubPointsChanged();
  if (games_.IsTournament()) return LeaveTournament(quit);
  if (games_.gameConfiguration->isRemoteGame) return LeaveTable(quit);
  games_.With().offline.SaveGame();
  // Without an account the game was started before the login.
  if (The<UserManager>().userData) return games_.MoveToLobby();
  games_.MoveToLogin();
}

void Departures::LeaveTable(const wire::GameQuit& quit) {
  bool isMatching = games_.gameState == GameState::Matching;
  if (quit.index != games_.gameData->GetSelfIndex())
    return isMatching ? FreeSeat(quit.index) : AbandonSeat(quit.index);

  games_.CloseLoader();
  // Whoever goes to another table at once does not wait for the result.
  if (quit.gameEnd && !errand_.callback) return games_.GameEnd(*quit.gameEnd);
  if (!isMatching) {
    UpdateGameStats(games_, Gains::Of(quit));
    bool hasWon = games_.LastRank == 1;
    if (!games_.gameConfiguration->lbEventId.empty() && !hasWon && CurrentUser().lbEventStreak > 0)
      CurrentUser().SetLbEventStreakLost(true);
  }
  games_.MoveToLobby();
}

void Departures::FreeSeat(int index) {
  rules::GameData& data = *games_.gameData;
  if (!data.GetPlayer(index)) return;
  data.RemovePlayer(index);
  bool canStart = data.GetPlayers().size() >= 2 && !games_.gameConfiguration->teamup;
  games_.Board().RemovePlayer(index, canStart);
  games_.Match().RemovePlayer(index);
  // Without a partner nobody else comes: they need the code again, and the way out beside it.
  const rules::GameConfiguration& game = *games_.gameConfiguration;
  if (game.gameMode == GameMode::Teamup && data.GetPlayers().size() == 1)
    games_.Match().InitForTeamup(data.roomId, game.roomType);
}

void Departures::AbandonSeat(int index) {
  PlayerData* player = games_.gameData->GetPlayer(index);
  if (!player) return;
  player->SetState(rules::PlayerState::Left);
  games_.gameEngine->MoveAllTokenToHome(*player);
  games_.Board().PlayerQuit(index);
}

// --- In a tournament ---

void Departures::LeaveTournament(const wire::GameQuit& quit) {
  if (quit.forceQuit) {
    The<UserManager>().Renew();  // a game that was left counts, too
    return games_.MoveToLobby();
  }
  if (games_.tournamentState == TournamentState::Matching) {
    if (quit.index != games_.Bracket().selfIndex) {
      auto [room, seat] = rules::GetRoomAndPlayerIndex(quit.index);
      return games_.Bracket().RemovePlayer(room, seat);
    }
    games_.CloseLoader();
    return games_.MoveToLobby();
  }
  // Between two rooms nobody else can leave. The table may still be one that the player has
  // watched.
  int self = games_.gameData->GetSelfIndex();
  bool isBetweenRooms = games_.gameState == GameState::InActive;
  if (isBetweenRooms || (self == -1 && !games_.selfWon)) return games_.MoveToLobby();
  if (games_.gameConfiguration->isSpectator || quit.index != self) return AbandonSeat(quit.index);
  // Whoever has come through the final takes the prize along.
  if (!quit.gameEnd) return LeaveQualifier(quit);
  games_.CloseLoader();
  games_.GameEnd(*quit.gameEnd);
}

void Departures::LeaveQualifier(const wire::GameQuit& quit) {
  games_.CloseLoader();
  rules::GameData& data = *games_.gameData;
  PlayerData* own = data.GetPlayer(quit.index);
  if (!own) return;
  int room = own->roomIndex;
  BracketScreen& bracket = games_.Bracket();
  bracket.ToggleSpectatorIcon(room, false);
  bracket.RemoveStatForRoom(room);
  own->rank = 2;
  bool showBanner = games_.tournamentState != TournamentState::Finals &&
                    games_.tournamentState != TournamentState::Over;
  games_.With().results.EndOwnQualifier(false, showBanner, {}, quit.roomIndToId,
                                        [this] { games_.Show(&GameScene::tournamentMatch, true); });
  bracket.PlayerLost(quit.index, room, true);
  UpdateGameStats(games_, Gains::Of(quit));
  for (const auto& player : data.GetPlayers()) {
    games_.Board().EndTurn(player->index);
    if (player->index == quit.index) continue;
    player->rank = 1;
    bracket.PlayerWon(player->index, player->roomIndex, true, false, false);
  }
  games_.gameData = std::make_unique<rules::GameData>(games_);
}

}  // namespace game
