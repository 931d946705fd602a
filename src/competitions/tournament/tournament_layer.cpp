/*
 * Seats eight players in four rooms, moves the winners on to the final and counts down to the
 * games. Calls from the table change the stored places at once, while animated changes wait in
 * animationQueue_, from which OnUpdate starts them in order; readQueue_ is false while one of them
 * holds back the rest. Rooms 0 to 3 are the qualifiers, and 4 stands for the final. The seats of a
 * qualifier are numbered 0 and 2, and a seat of the final has the number of the room its player
 * won. Announcements run in timeline_, which ClearAnimationQueue stops together with the queue.
 */
#include "competitions/tournament/tournament_layer.h"

#include <algorithm>

#include "account/user_manager.h"
#include "competitions/modals.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/number_formatter.h"
#include "net/network.h"
#include "rules/game_data.h"
#include "rules/player_data.h"
#include "rules/tournament_seats.h"
#include "services/ads_manager.h"
#include "social/modals.h"
#include "social/profile/profile_card.h"
#include "table/game_manager.h"
#include "wire/table/spectator.h"

namespace game {
namespace {

const Components<TournamentLayer> components;

using wire::TournamentState;

constexpr int kPlayers = 8;
constexpr float kAnimationSeconds = 1;
constexpr float kCurtainSeconds = 0.5f;
constexpr float kFinalDelay = 2.5f;
constexpr float kInfoSeconds = 5;

}  // namespace

void TournamentLayer::OnCreated() {
  for (int room = 0; room < kRooms; ++room) {
    rooms[room]->Initialize(room);
    rooms[room]->onSpectate = [this, room] { AddSpectator(room); };
    for (int seat : {0, 2}) {
      SeatAt(room, seat).onClick = [this, room, seat] { OpenProfile(room, seat); };
    }
    finalSeats[room]->SetColor(room);
    // Room 4 marks the seat as one of the final; OpenProfile turns it back into a qualifier's
    // place.
    finalSeats[room]->onClick = [this, room] { OpenProfile(kRooms, room); };
  }
  result->Owner().SetActive(false);
  banner->SetActive(false);
  countdown->SetActive(false);
}

void TournamentLayer::OnEnabled() {
  The<AdsManager>().DestroyBanner();
  curtain->Owner().SetActive(true);
  curtain->SetAlpha(1);
  readQueue_ = true;
  // The fade goes ahead of whatever was queued while the layer was hidden. Its hold of 2 * 0.5 = 1
  // second leaves half a second of clear view before the next step.
  animationQueue_.push_front({[this] { Fade(*curtain, 0, kCurtainSeconds); }, 2 * kCurtainSeconds});
}

void TournamentLayer::OnDisabled() {
  // The entries stay in the queue and go on after the next OnEnabled. The hold's timer is
  // cancelled, since OnEnabled opens the queue itself.
  readQueue_ = false;
  CancelAfter(holding_);
  audioLoopSource->Stop();
}

// --- The queue ---

void TournamentLayer::Enqueue(std::function<void()> animation, float holds) {
  animationQueue_.push_back({std::move(animation), holds});
}

void TournamentLayer::OnUpdate() {
  if (!readQueue_ || animationQueue_.empty()) return;
  // Taken out of the queue before it starts, so that an animation may add to the queue or clear it
  // without touching the one that is running.
  Animation next = std::move(animationQueue_.front());
  animationQueue_.pop_front();
  if (next.holds > 0) {
    readQueue_ = false;
    // The queue opens again after the hold only if the layer is active by then; otherwise
    // OnEnabled does it.
    holding_ = After(next.holds, [this] { readQueue_ = Owner().IsActive(); });
  }
  next.start();
}

void TournamentLayer::ClearAnimationQueue() {
  animationQueue_.clear();
  CancelAfter(holding_);
  timeline_.Kill();
  countdown->SetActive(false);
  banner->SetActive(false);
  // The fade that clears the curtain may have been among the dropped entries, so it is cleared
  // here.
  curtain->SetAlpha(0);
  // The timer that would have ended a hold is cancelled, so without this the queue could stay
  // shut.
  readQueue_ = true;
}

// --- Gathering ---

void TournamentLayer::InitScreen(bool playSound) {
  // Brings the bracket back to empty seats and zero counts. The entries of the queue and the ids
  // in roomData_ are not touched here.
  ToggleCloseBtn(true);
  timeline_.Kill();
  matchContainer->SetActive(true);
  result->Owner().SetActive(false);
  countdown->SetActive(false);
  banner->SetActive(false);
  seats_ = {};
  finalists_ = {};
  playersWon_ = populationSeated_ = 0;
  selfRank = -1;
  if (playSound) audioLoopSource->Play();
  for (auto& room : rooms) room->Clear();
  for (auto& seat : finalSeats) seat->Clear(false);
  const auto& game = The<GameManager>().gameConfiguration;
  // Remembered for ShowReward, which falls back on it when the game has no cost to offer.
  tempRoomCost_ = game ? game->roomCost : 0;
  ShowChest(*chest, tempRoomCost_);
  prize->SetText(NumberFormatter::ToSimpleK(TopPrize(tempRoomCost_)));
  ToggleAllSpecIcon(true);
  ToggleFinalSpectatorIcon(false);
}

TournamentLayer::Place* TournamentLayer::PlaceAt(int room, int seat) {
  // Seats 0 and 2 lie at entries 0 and 1. The final and any other number give null, so callers can
  // pass a room and seat unchecked and test the result.
  bool isKnown = room >= 0 && room < kRooms && (seat == 0 || seat == 2);
  return isKnown ? &seats_[room][seat / 2] : nullptr;
}

void TournamentLayer::GoToQualifier(int& room, int& seat) {
  // Seat 3 of the final, given as room 4 and seat 3, becomes room 3, and the seat is then looked
  // up there.
  if (room == kRooms) room = seat;
  auto isThere = [&](int old) {
    const Place* place = PlaceAt(room, old);
    return place && place->status != Place::kLost;
  };
  // Seat 0 is taken unless it has lost, then seat 2. While neither has lost the answer is
  // therefore 0. With -1, PlaceAt gives null and the callers stop.
  seat = isThere(0) ? 0 : isThere(2) ? 2 : -1;
}

void TournamentLayer::AddPlayer(const wire::PlayerInfo& player, bool animate, bool getOldIndex) {
  bool isOwn =
      player.playerType == wire::PlayerType::Self || player.playerType == wire::PlayerType::SelfBot;
  // Set before the place is looked up, so it is known even if the player gets no seat here.
  // SetWinner uses it when there is no game data.
  if (isOwn) selfIndex = player.index;
  auto [room, seat] = rules::GetRoomAndPlayerIndex(player.index);
  if (getOldIndex) GoToQualifier(room, seat);
  Place* place = PlaceAt(room, seat);
  if (!place) return;
  place->player = {player.name, player.avatarId, player.profilePicURL};
  place->stat.reset();  // that of who sat there before
  if (isOwn) rooms[room]->SetOwn();
  SeatAt(room, seat).Show(place->player);
  // The count is read before it goes up, so the first player to sit down makes no sound.
  if (populationSeated_++ != 0 && animate) PlaySound("matched");
  if (populationSeated_ == kPlayers) OnTableFull(animate);
}

void TournamentLayer::OnTableFull(bool animate) {
  auto& games = The<GameManager>();
  // The start is for a player who is still in the tournament and only during matching; otherwise a
  // full bracket changes nothing more.
  const rules::PlayerData* own =
      games.gameData ? games.gameData->GetPlayer(games.gameData->GetSelfIndex()) : nullptr;
  if (!own || own->tournamentStatus == wire::TournamentStatus::Out ||
      games.tournamentState != TournamentState::Matching)
    return;
  ToggleCloseBtn(false);
  // Without animation there is no countdown, and the layer gives way to the table at once.
  if (!animate) return Owner().SetActive(false);
  audioLoopSource->Stop();
  Enqueue([this] { TimerQualifier(); });
}

void TournamentLayer::RemovePlayer(int room, int seat) {
  // An empty seat is passed over, so that the count falls only for a seat that was filled.
  if (!PlaceAt(room, seat) || !SeatAt(room, seat).IsFilled()) return;
  SeatAt(room, seat).Clear(true);
  // Compares the count from before the decrement: from 8 to 7 the start has to be undone below,
  // from 7 to 6 there is nothing to undo.
  if (populationSeated_-- < kPlayers) return;
  // The qualifiers would have begun at any moment. The player waits on, and can go again.
  Owner().SetActive(true);
  // Also stops a countdown of TimerQualifier, which would otherwise still end in GoToTable.
  ClearAnimationQueue();
  ToggleAllSpecIcon(false);
  ToggleCloseBtn(true);
  if (gameInfo_) gameInfo_->Hide();
  audioLoopSource->Play();
}

// --- The rooms ---

void TournamentLayer::UpdateRoom(int room, const std::string& roomId) {
  // Room 4 is allowed here, as the final has an id of its own in the last entry.
  if (room >= 0 && room <= kRooms) roomData_[room] = roomId;
}

int TournamentLayer::GetRoomIndex(const std::string& roomId) {
  auto found = std::ranges::find(roomData_, roomId);
  // An empty id is refused because rooms without an id hold an empty string and would match it.
  // The final is found as 4.
  return roomId.empty() || found == roomData_.end() ? -1
                                                    : static_cast<int>(found - roomData_.begin());
}

void TournamentLayer::ToggleAllSpecIcon(bool show) {
  for (auto& room : rooms) room->ToggleSpectate(show);
}

void TournamentLayer::ToggleSpectatorIcon(int room, bool show) {
  if (room >= 0 && room < kRooms) rooms[room]->ToggleSpectate(show);
}

void TournamentLayer::ToggleFinalSpectatorIcon(bool show) {
  finalSpectateBtn->SetActive(show);
  if (!show) return;
  // In place of the countdown.
  finalSpectateBtn->Get<Button>()->SetInteractable(true);
  finalSpectateIcon->Owner().SetActive(true);
  finalSpectateText->SetText("");
  ToggleAllSpecIcon(false);
}

void TournamentLayer::AddSpectator(int room) {
  // The id is empty until UpdateRoom has brought one, and without it there is nothing to ask for.
  if (roomData_[room].empty()) return FloatMessage("WAIT_GAME_START");
  The<GameManager>().ShowLoader("CONNECTING");
  Network::Send("ga", "AS", wire::AddSpectator{.roomId = roomData_[room]});
}

// --- Leaving, and the rules ---

void TournamentLayer::ToggleCloseBtn(bool enabled) {
  closeBtnEnabled_ = enabled;
  closeBtn->SetGrey(!enabled);
}

void TournamentLayer::OnClickClose() {
  Click();
  if (!closeBtnEnabled_) return FloatMessage("NO_QUIT");
  auto& games = The<GameManager>();
  if (games.tournamentState != TournamentState::Matching) return games.GameQuit();
  games.ShowLoader("LEAVING");
  games.CancelMatch();
}

void TournamentLayer::OnClickInfoButton() {
  Click();
  modals::OpenTournamentInfoModal(false);
}

// --- The cards of the players ---

void TournamentLayer::RemoveStatForRoom(int room) {
  if (room < 0 || room >= kRooms) return;
  // The players stay seated. With the status undecided again, GoToQualifier no longer passes over
  // a seat for having lost.
  for (Place& place : seats_[room]) {
    place.stat.reset();
    place.status = Place::kUndecided;
  }
}

void TournamentLayer::UpdateStat(const wire::PlayerStat& stat) {
  auto [room, seat] = rules::GetRoomAndPlayerIndex(stat.index);
  Place* place = PlaceAt(room, seat);
  if (!place) return;
  place->stat = stat;
  // The card was opened before its figures were there. Now that they are stored, OpenProfile runs
  // again and finds them, unless the player has closed the modal meanwhile.
  if (std::exchange(waitsForStat_, -1) == stat.index &&
      The<ModalManager>().IsModalOpenByName("ProfileModal"))
    OpenProfile(room, seat);
}

void TournamentLayer::OpenProfile(int room, int seat) {
  auto& games = The<GameManager>();
  if (games.tournamentState == TournamentState::Over) return;
  bool isFinal = room == kRooms;
  TournamentSeat& view = isFinal ? *finalSeats[seat] : SeatAt(room, seat);
  if (!view.IsFilled()) return FloatMessage(isFinal ? "MATCH_ON" : "STILL_SEARCHING");
  // Figures are stored by place in the qualifiers, so a seat of the final first leads back to the
  // one its player came from.
  if (isFinal) GoToQualifier(room, seat);
  Place* place = PlaceAt(room, seat);
  if (!place) return;
  if (place->stat) {
    ProfileModalData card = CardOf(*place->stat, nullptr);
    card.index = seat;
    return modals::OpenProfileModal(card);
  }
  // The modal opens without figures and gets a function that requests them. The answer arrives in
  // UpdateStat, which knows by this index whose card is waiting.
  waitsForStat_ = rules::GetIndex(room, seat);
  modals::OpenProfileModal([index = waitsForStat_] {
    The<GameManager>().Send("PS", wire::GetPlayerStat{.index = index});
  });
}

// --- Results of the qualifiers ---

void TournamentLayer::PlayerLost(int seat, int room, bool animate) {
  Place* place = PlaceAt(room, seat);
  if (!place) return;
  // Stored at once, though the mark may wait in the queue, so that GoToQualifier already skips
  // this seat.
  place->status = Place::kLost;
  ToggleSpectatorIcon(room, false);
  if (!animate) return SeatAt(room, seat).MarkLost(0);
  Enqueue([this, room, seat] { SeatAt(room, seat).MarkLost(kAnimationSeconds); },
          kAnimationSeconds);
}

void TournamentLayer::PlayerWon(int seat, int room, bool animate, bool getOldIndex,
                                bool showDelay) {
  if (getOldIndex) GoToQualifier(room, seat);
  Place* place = PlaceAt(room, seat);
  if (!place) return;
  place->status = Place::kWon;
  ToggleSpectatorIcon(room, false);
  // Kept apart from the place, since ShowWon may run later from the queue and SetWinner needs the
  // four names at the end. The winner of room 2 becomes entry 2.
  finalists_[room] = place->player;
  if (animate) {
    Enqueue([this, room, seat] { ShowWon(room, seat, kAnimationSeconds); }, kAnimationSeconds);
  } else {
    ShowWon(room, seat, 0);
  }
  // Comes after the last ShowWon was queued, so an announcement queued by OnRoomsDecided waits
  // until that animation has had its second.
  if (++playersWon_ == kRooms) OnRoomsDecided(animate, showDelay);
}

void TournamentLayer::ShowWon(int room, int seat, float seconds) {
  SeatAt(room, seat).MarkWon(seconds);
  rooms[room]->SetDecided(seconds);
  finalSeats[room]->Show(finalists_[room]);
  finalSeats[room]->PopIn(seconds);
}

void TournamentLayer::OnRoomsDecided(bool animate, bool showDelay) {
  // A finalist is counted down to the table, while anyone else is offered the final to watch.
  if (The<GameManager>().selfWon) {
    // Without an animation the bracket is built anew, and its builder counts down.
    if (animate) Enqueue([this, showDelay] { TimerFinal(showDelay); });
  } else if (animate) {
    Enqueue([this] { SpectatorTimerAnimation(); });
  } else {
    ToggleFinalSpectatorIcon(true);
  }
}

// --- Announcements ---

void TournamentLayer::Announce(const char* tag) {
  stage->SetTag(tag);
  banner->SetActive(true);
}

void TournamentLayer::CountDown(Sequence& timeline, float end) {
  // With an end at 5.5 seconds the 3 comes at 2, the 2 at 3.5 and the 1 at 4.5, so the 3 stays
  // half a second longer than the others.
  for (int left = 3; left > 0; --left) {
    // The first number takes the banner's place.
    timeline.CallAt(end - (left == 3 ? 3.5f : float(left)), [this, left] {
      banner->SetActive(false);
      countdown->SetActive(true);
      countdownText->SetText(std::to_string(left));
      countdown->SetScale(1.3f);
      ScaleTo(*countdown, 1, 0.3f);
    });
  }
}

void TournamentLayer::TimerQualifier() {
  Sequence timeline;
  timeline.SetOwner(*this);
  timeline.CallAt(0.5f, [this] { Announce("QUALIFIER_START"); });
  CountDown(timeline, 5.5f);
  timeline.CallAt(5.5f, [this] {
    ToggleAllSpecIcon(true);
    ToggleCloseBtn(false);
    GoToTable();
  });
  // Kept, so that ClearAnimationQueue or InitScreen can stop it before it reaches the table.
  timeline_ = timeline;
}

void TournamentLayer::TimerFinal(bool delay) {
  // With the delay the banner comes at 2.5 seconds, the numbers at 4, 5.5 and 6.5, and the table
  // at 7.5.
  float start = delay ? kFinalDelay : 0;
  Sequence timeline;
  timeline.SetOwner(*this);
  timeline.CallAt(start, [this] { Announce("FINAL_START"); });
  CountDown(timeline, start + 5);
  timeline.CallAt(start + 5, [this] { GoToTable(); });
  timeline_ = timeline;
}

void TournamentLayer::GoToTable() {
  ClearAnimationQueue();
  // If the layer is already hidden the player is past this step, and the info is not shown again.
  if (!Owner().IsActive()) return;
  Owner().SetActive(false);
  ShowQuickGameInfo();
}

void TournamentLayer::SpectatorTimerAnimation() {
  ToggleAllSpecIcon(false);
  finalSpectateBtn->SetActive(false);
  // The button serves as the display of the countdown and takes no taps until
  // ToggleFinalSpectatorIcon turns it back into a button.
  finalSpectateBtn->Get<Button>()->SetInteractable(false);
  Announce("FINAL_START");
  Sequence timeline;
  timeline.SetOwner(*this);
  for (int left = 3; left > 0; --left) {
    // The numbers come at 2.5, 3.5 and 4.5 seconds, and the button opens at 6.
    timeline.CallAt(5.5f - float(left), [this, left] {
      banner->SetActive(false);
      finalSpectateBtn->SetActive(true);
      finalSpectateIcon->Owner().SetActive(false);
      finalSpectateText->SetText(std::to_string(left));
    });
  }
  timeline.CallAt(6, [this] { ToggleFinalSpectatorIcon(true); });
  timeline_ = timeline;
}

// It stays over the table, where this screen is gone, but covers no invite.
void TournamentLayer::ShowQuickGameInfo() {
  const auto& game = The<GameManager>().gameConfiguration;
  if (!game) return;
  // Made once and used again. Its parent is that of the layer, because a child would disappear
  // with the layer.
  if (!gameInfo_) {
    Object& info = Instantiate(gameInfo, Owner().Parent());
    info.SetSiblingIndex(Owner().SiblingIndex() + 1);
    gameInfo_ = info.GetInChildren<InfoPanel>(true);
  }
  gameInfo_->Show(rules::RoomNameTag(game->roomType), "QUICK_INFO", kInfoSeconds);
}

// --- The end ---

void TournamentLayer::SetWinner(bool isLost, const wire::List<int32_t>& ranks, bool isSpectator) {
  // Results still waiting to be animated must not play over the end screen, nor a countdown lead
  // away from it.
  ClearAnimationQueue();
  audioLoopSource->Stop();
  matchContainer->SetActive(false);
  const auto& data = The<GameManager>().gameData;
  int self = data ? data->GetSelfIndex() : selfIndex;
  // Stays -1 if the list has no entry for the player.
  selfRank = self >= 0 && self < std::ssize(ranks) ? ranks[self] : -1;
  result->SetWinner(isLost, ranks, isSpectator, finalists_, self);
}

void TournamentLayer::ShowReward(const wire::List<wire::Box<wire::ChestRewardData>>& rewards,
                                 bool isLost, bool showVault) {
  const auto& game = The<GameManager>().gameConfiguration;
  // A missing game or a cost of 0 falls back on the cost from InitScreen, so that the chest still
  // fits the entry fee.
  int cost = game && game->roomCost != 0 ? game->roomCost : tempRoomCost_;
  result->ShowReward(rewards, isLost, showVault, cost);
}

}  // namespace game
