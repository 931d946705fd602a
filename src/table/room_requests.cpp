/*
 * Keeps one request to the server going at a time and decides when to stop asking. Each way in
 * ends in `Start`, which sets the table's state and calls `Send`; `Send` then calls itself by
 * timer until `Stop` cancels it, the state changes or the tries run out. After that `GiveUp`
 * leaves the choice to the player: `Start` again, or `Cancel`. The news of the connection at the
 * end only picks which request fits. The settings are written before a seat is asked for, so a
 * restart finds them.
 */
#include "table/room_requests.h"

#include "account/user_manager.h"
#include "foundation/common_modal_params.h"
#include "foundation/modal_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "foundation/yr_time.h"
#include "net/modals.h"
#include "net/network.h"
#include "table/table_parts.h"

namespace game {

using rules::GameState;

// What differs between the two requests. `Start`, `Send` and `GiveUp` work from this alone,
// through the member pointer, and need no branch for either of them except for the age of a join.
struct RoomRequests::Request {
  GameState waiting;  // the table's state until the answer
  void (RoomRequests::*send)();
  const char* heading;  // when nobody answers
  const char* message;
};

const RoomRequests::Request RoomRequests::kJoin{GameState::Joining, &RoomRequests::RoomJoin,
                                                "UNABLE_TO_CONN", "NOT_ABLE_TO_GAME_CONN"};
const RoomRequests::Request RoomRequests::kCheck{GameState::Reconnecting, &RoomRequests::RoomCheck,
                                                 "UNABLE_TO_RECONN", "NOT_ABLE_TO_GAME_RECONN"};

void RoomRequests::SendRoomJoin() {
  // Only a wish of the player sets this time. `RepeatRoomJoin` leaves it alone, so a seat asked
  // for again still ages from the tap.
  wantedAt_ = YRTime::UnixTimeNow();
  RepeatRoomJoin();
}

void RoomRequests::RepeatRoomJoin() { Start(kJoin); }

void RoomRequests::SendRoomCheck() {
  // A second check finds the state already at Reconnecting, which no longer tells what came
  // before. So the first one decides: from Matching it stores true, and later checks keep that.
  if (games_.gameState != GameState::Reconnecting)
    isWaiting_ = games_.gameState == GameState::Matching;
  // Has to come before `Start`, which replaces the Active state tested here.
  if (games_.gameState == GameState::Active && games_.gameBoard &&
      games_.gameData->activeIndex >= 0)
    games_.gameBoard->EndTurn(games_.gameData->activeIndex);
  Start(kCheck);
}

bool RoomRequests::IsWaiting() const {
  return games_.gameState == GameState::Reconnecting && isWaiting_;
}

void RoomRequests::Start(const Request& request) {
  // Ends the timer and the notice of the request before; otherwise two chains of `Send` would run
  // side by side.
  Stop();
  request_ = &request;
  attempt_ = 0;
  hasSlept_ = false;
  // `Send` returns at once in any other state, so this must be set first.
  games_.gameState = request.waiting;
  Send();
}

void RoomRequests::Stop() {
  if (timer_) games_.CancelAfter(timer_);
  timer_ = 0;
  // Closes the notice only if `GiveUp` opened it, and forgets it in the same step.
  if (std::exchange(askedPlayer_, false)) games_.CloseNotice();
}

void RoomRequests::Send() {
  // The timer that led here has fired, so `Stop` must not cancel its number any more.
  timer_ = 0;
  // Somebody else has moved the table on: the chain ends here, without a notice.
  if (games_.gameState != request_->waiting) return;
  constexpr int64_t kRemembered = 5 * 60;
  // Only a join grows too old. Wanted at 1000, it is still sent at 1300 and cancelled at 1301.
  if (request_ == &kJoin && YRTime::UnixTimeNow() > wantedAt_ + kRemembered) return Cancel();
  // Requests go out after 0, 5, 10, 15 and 20 seconds; the sixth call, after 25, finds 5 here and
  // asks the player.
  if (attempt_ == 5) return GiveUp();
  ++attempt_;
  games_.With().queue.CountSentAnew();
  (this->*request_->send)();
  timer_ = games_.After(5, [this] { Send(); });
}

void RoomRequests::GiveUp() {
  games_.ShowNotice({.greenBtnAction =
                         [this](Button*) {
                           // Trying again is a new wish. With the old time, a join older than five
                           // minutes would be cancelled at once.
                           wantedAt_ = YRTime::UnixTimeNow();
                           Start(*request_);
                         },
                     .redBtnAction = [this](Button*) { Cancel(); },
                     .redBtnName = "CANCEL",
                     .greenBtnName = "TRY_AGAIN",
                     .stubborn = true,
                     .heading = request_->heading,
                     .message = request_->message});
  askedPlayer_ = true;
}

void RoomRequests::Cancel() {
  // Read before the move to the lobby, so that nothing done there can change it.
  bool canHaveBegun = isWaiting_ || YRPlayerPrefs::GetBool(Prefs::SeatAsked);
  Stop();
  games_.MoveToLobby();
  // An invite may have led on from there.
  if (!canHaveBegun || games_.gameConfiguration) return;
  // If only `isWaiting_` led here, this setting was still false, and the lobby would not ask about
  // the seat.
  YRPlayerPrefs::SetBool(Prefs::SeatAsked, true);
  YRPlayerPrefs::SetBool(Prefs::SeatGivenUp, true);
  YRPlayerPrefs::Flush();  // its game may begin at any moment
}

void RoomRequests::RoomJoin() {
  const rules::GameConfiguration& game = *games_.gameConfiguration;
  const UserData* player = The<UserManager>().GetUser();
  // Without a user or this entry, the cohort goes out as 0.
  const int* cohort = player ? player->experimentData.Get("FUXP") : nullptr;
  isUnheard_ = true;
  // `RoomCheck` sends the stored id, so that of an earlier tournament must not outlast a new
  // request for a seat.
  YRPlayerPrefs::SetString(Prefs::TournamentId, "");
  YRPlayerPrefs::SetBool(Prefs::SeatAsked, true);
  YRPlayerPrefs::SetBool(Prefs::SeatGivenUp, false);
  // Its game may begin, and cost the stake, even if the phone kills this program at once.
  YRPlayerPrefs::Flush();
  games_.Send("RJ", wire::RoomJoin{
                        .roomCost = game.roomCost,
                        .gameMode = game.gameMode,
                        .gameType = game.gameType,
                        .roomType = game.roomType,
                        .matchType = game.matchType,
                        .winType = game.winType,
                        .roomId = game.roomId,
                        .teamUp = game.teamup,
                        .lbEventId = game.lbEventId,
                        .bigBetId = game.bigBetId,
                        .isOnlineStatusDisabled = YRPlayerPrefs::GetBool(Prefs::HideOnlineStatus),
                        .againstBot = game.againstBot,
                        .undoAdWatched = game.freeUndoAdWatched,
                        .undoAdCohort = cohort ? *cohort : 0,
                    });
}

void RoomRequests::RoomCheck() {
  const rules::GameConfiguration& game = *games_.gameConfiguration;
  // Unlike a join, this takes the room from `gameData`, and it leaves the settings and
  // `isUnheard_` as they are.
  games_.Send("RC", wire::RoomCheck{.roomCost = game.roomCost,
                                    .gameMode = game.gameMode,
                                    .gameType = game.gameType,
                                    .roomType = game.roomType,
                                    .matchType = game.matchType,
                                    .winType = game.winType,
                                    .roomId = games_.gameData->roomId,
                                    .tournamentId = YRPlayerPrefs::GetString(Prefs::TournamentId)});
}

bool RoomRequests::IsAtTable() const {
  const auto& game = games_.gameConfiguration;
  if (!game || !game->isRemoteGame || games_.gameState == GameState::Over) return false;
  // A tournament counts even while the state is InActive; any other remote game needs a state
  // beyond that and no AI opponent.
  return games_.IsTournament() || (games_.gameState != GameState::InActive && !game->againstAI);
}

void RoomRequests::OnReconnecting(bool hbMissed, int attempt) {
  if (!IsAtTable()) return;
  if (hbMissed || attempt == 2) games_.ShowLoader("RECONNECTING");
  // Nobody hears it yet. But the line may stay dead, and then the player decides.
  bool isAsking =
      games_.gameState == GameState::Joining || games_.gameState == GameState::Reconnecting;
  // `Start` sets the tries back to 0. Were it called at each further attempt to reconnect, the
  // count might never reach 5 and the player would not be asked.
  if (attempt >= 2 && !isAsking) SendRoomCheck();
}

void RoomRequests::OnRouterJoined() {
  if (!IsAtTable()) return;
  // What was asked before gets no answer any more. Nor has the player to decide whether to go on.
  if (games_.gameState == GameState::Joining && !games_.IsTournament()) return RepeatRoomJoin();
  // The whole table is about to be asked for, which makes the messages still queued out of date.
  // Repeating a join, above, leaves the queue alone.
  games_.With().queue.Clear();
  SendRoomCheck();
}

void RoomRequests::CheckSecondConnection() const {
  if (!Network::IsKicked() || !IsAtTable()) return;
  // While such a message is open no second one is put on top, so this can be called again and
  // again.
  if (!The<ModalManager>().IsModalOpenByName("CommonModal")) modals::ShowSecondConnection();
}

}  // namespace game
