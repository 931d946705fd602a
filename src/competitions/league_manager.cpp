/*
 * Holds the player's league standing, their group and the results of past seasons, and answers the
 * screens' questions about them. A login fills in the basics and marks the standings as out of
 * date; the answer to a fetch then replaces them and raises an event for the screens. The clock
 * runs in OnLateUpdate, which fetches anew when the season ends. A result not yet seen is kept
 * until a screen removes it or Reload clears everything.
 */
#include "competitions/league_manager.h"

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "competitions/league/league_rules.h"
#include "competitions/modals.h"
#include "foundation/event_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/singleton_steps.h"
#include "foundation/yr_time.h"
#include "lobby/popups.h"
#include "net/network.h"

namespace game {

template class Singleton<LeagueManager>;

namespace {

// Names the repeating retry, so that it can be found and cancelled; the period is in seconds.
constexpr const char* kRetry = "fetch-league";
constexpr float kRetryPeriod = 3;

}  // namespace

void LeagueManager::SetSelfData(wire::League league, float timeLeft, int milestone, int rank,
                                const wire::Box<wire::LeagueResult>& result) {
  // The score is told with the standings only.
  bool isKnown = self_ && self_->league == league;
  // The coins survive if the league is unchanged and otherwise start at 0. This is why isKnown is
  // worked out before self_ is replaced.
  self_ = wire::LeagueSelf{.coins = isKnown ? self_->coins : 0,
                           .rank = rank,
                           .league = league,
                           .timeLeft = timeLeft,
                           .milestone = milestone};
  leagueEndTime_ = YRTime::UtcAfter(timeLeft);
  if (league == wire::League::None) {
    // Zero time keeps OnLateUpdate idle for a player in no league.
    self_->timeLeft = 0;
  } else {
    refresh_ = true;
  }
  // A login without a result does not erase an earlier one that is still unseen.
  if (!result) return;
  leagueResult_ = result;
  ShowResult();
}

void LeagueManager::ShowResult() {
  auto open = [this] {
    // The lobby may run this later, when the result has already been seen and removed, so it is
    // checked again.
    if (leagueResult_) modals::OpenLeagueModal();
  };
  // An open modal is told at once instead of waiting for the lobby.
  if (The<ModalManager>().IsModalOpenByName("LeagueModal")) return open();
  ShowInLobby(WaitlistType::League, open);
}

void LeagueManager::OnLeagueMember(const wire::LeagueMember& answer) {
  if (!answer.self) {
    // Screens that wait learn that leagues are off.
    if (answer.error == 1) Raise("league-data");
    return;
  }
  // Cleared only by an answer that carries a standing, so a failed one leaves the standings due
  // for a refresh.
  refresh_ = false;
  // An answer without members keeps the group already known.
  if (!answer.members.empty()) {
    members_ = answer.members;
    for (auto& row : members_) {
      if (!row) continue;
      // The movement is worked out here from the rank, the size of the group and the league. The
      // size counts empty boxes too.
      row->movement = ZoneOf(row->rank, static_cast<int>(members_.size()), answer.self->league);
    }
  }
  self_ = answer.self;
  // GetTimeLeft reads self_, so this has to follow the assignment above.
  leagueEndTime_ = YRTime::UtcAfter(GetTimeLeft());
  lastResult_ = answer.lastResult;
  // Unlike the last result, which is overwritten even by nothing, this one is replaced only by a
  // new one.
  if (answer.result) leagueResult_ = answer.result;
  Raise("league-data");
  // Screens hear of the data first. If the modal is open, that event is all it gets, and nothing
  // is queued for the lobby.
  if (answer.result && !The<ModalManager>().IsModalOpenByName("LeagueModal")) ShowResult();
}

void LeagueManager::SetMilestone(int milestone) {
  if (self_) self_->milestone = milestone;
}

void LeagueManager::FetchData() {
  if (Network::IsConnected()) {
    CancelRepeat(kRetry);
    Network::Send("us", "LM");
  } else if (!IsRepeating(kRetry)) {
    // While offline this calls itself every 3 seconds until a call finds the connection and
    // cancels the repeat. The IsRepeating check keeps further requests from restarting the wait.
    Repeat(kRetry, kRetryPeriod, kRetryPeriod, [this] { FetchData(); });
  }
}

const wire::LeagueData* LeagueManager::GetLeagueData(std::string_view userId) const {
  for (const auto& row : members_) {
    if (row && row->userId == userId) return row.get();
  }
  return nullptr;
}

bool LeagueManager::HasLastLeagueResult() const {
  // A default league or a rank of 0 stands for a season the player did not finish in a place.
  return lastResult_ && lastResult_->league != wire::League::None && lastResult_->rank != 0;
}

// --- The player's own league ---

wire::League LeagueManager::GetLeague() const {
  return self_ ? PlayedLeague(self_->league) : wire::League::None;
}

const char* LeagueManager::GetLeagueText() const {
  return self_ ? LeagueText(self_->league) : "NONE";
}

std::string LeagueManager::GetLeagueBadgeSprite() const { return LeagueBadge(GetLeague()); }

std::string LeagueManager::GetLeagueZone(int zone) const {
  return LeagueBadge(LeagueOfZone(GetLeague(), zone));
}

bool LeagueManager::CanShowLeague() const {
  return !LeagueLocked() && self_ && self_->league != wire::League::None;
}

bool LeagueManager::LeagueLocked() const {
  const UserData* player = The<UserManager>().GetUser();
  // A missing player counts as locked, so callers need no check of their own.
  return !player || !player->leagueEnabled || player->xp < player->leagueMinXp;
}

PageOneState LeagueManager::GetState() const {
  if (CanShowLeague()) return PageOneState::LeagueList;
  return LeagueLocked() ? PageOneState::Locked : PageOneState::WinOneGame;
}

int64_t LeagueManager::GetReward(wire::GameCurrencyType type, wire::League league, int rank) const {
  // The config is keyed by the league's number as text, so Bronze is looked up by its enum value
  // and not by its name.
  const auto* ranks = The<ConfigManager>().GetLeagueConfig().leagueRankReward.Get(
      std::to_string(static_cast<int>(league)));
  // Ranks count from 1 and the list from 0: rank 1 reads entry 0. A rank past the end brings 0.
  if (!ranks || rank < 1 || static_cast<size_t>(rank) > ranks->size()) return 0;
  for (const auto& reward : (*ranks)[static_cast<size_t>(rank) - 1]) {
    if (reward && reward->type == type) return reward->count;
  }
  return 0;
}

const wire::LeagueMilestone* LeagueManager::GetMilestones() const {
  if (GetLeague() == wire::League::None) return nullptr;
  const auto* track = The<ConfigManager>().GetLeagueConfig().milestone.Get(
      std::to_string(static_cast<int>(GetLeague())));
  return track ? track->get() : nullptr;
}

// --- The season ---

void LeagueManager::OnLateUpdate() {
  // Time above 0 also proves that self_ is set, since GetTimeLeft gives 0 without it. Once the
  // time has been set to 0 this returns early, so the end of a season causes one fetch rather than
  // one a frame.
  if (GetTimeLeft() <= 0) return;
  self_->timeLeft = static_cast<float>(YRTime::SecondsUntil(leagueEndTime_));
  if (self_->timeLeft > 0) return;
  self_->timeLeft = 0;
  FetchData();
}

void LeagueManager::Reload() {
  self_ = nullptr;
  leagueEndTime_ = {};
  members_.SetNull();
  lastResult_ = nullptr;
  leagueResult_ = nullptr;
  refresh_ = false;
  // Without this a retry begun offline would go on asking after the logout.
  CancelRepeat(kRetry);
}

}  // namespace game
