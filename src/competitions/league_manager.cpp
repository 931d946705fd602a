#include "competitions/league_manager.h"

#include "account/waitlist_manager.h"
#include "foundation/event_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/yr_time.h"
#include "net/network.h"

namespace game {
namespace {

constexpr const char* kRetry = "fetch-league";
constexpr float kRetryPeriod = 3;

// A fifth of the group moves up, and a fifth down. Small groups stay together.
int MovementOf(int rank, int size, wire::League league) {
  if (size < 5) return 0;
  if (rank <= size / 5 && league != wire::League::Ruby) return 1;
  return rank > 4 * size / 5 && league != wire::League::Bronze ? -1 : 0;
}

}  // namespace

void LeagueManager::SetSelfData(wire::League league, float timeLeft, int milestone, int rank,
                                const wire::Box<wire::LeagueResult>& result) {
  self_ = wire::LeagueSelf{
      .rank = rank, .league = league, .timeLeft = timeLeft, .milestone = milestone};
  leagueEndTime_ = YRTime::UtcAfter(timeLeft);
  if (league == wire::League::None) {
    self_->timeLeft = 0;
  } else {
    refresh_ = true;
  }
  leagueResult_ = result;
  if (result) ShowResult();
}

void LeagueManager::ShowResult() {
  auto open = [] { The<ModalManager>().OpenLeagueModal(); };
  if (The<ModalManager>().IsModalOpenByName("LeagueModal")) {
    open();
  } else {
    The<WaitlistManager>().AddNewWaitlist(open, WaitlistType::League);
  }
}

void LeagueManager::OnLeagueMember(const wire::LeagueMember& answer) {
  if (!answer.self) {
    // Screens that wait learn that leagues are off.
    if (answer.error == 1) Raise("league-data");
    return;
  }
  refresh_ = false;
  if (!answer.members.empty()) {
    members_ = answer.members;
    for (auto& row : members_) {
      if (row)
        row->movement =
            MovementOf(row->rank, static_cast<int>(members_.size()), answer.self->league);
    }
  }
  self_ = answer.self;
  leagueEndTime_ = YRTime::UtcAfter(GetTimeLeft());
  lastResult_ = answer.lastResult;
  leagueResult_ = answer.result;
  Raise("league-data");
}

void LeagueManager::SetMilestone(int milestone) {
  if (self_) self_->milestone = milestone;
}

void LeagueManager::FetchData() {
  if (!Network::IsConnected()) return;
  Network::Send("us", "LM");
  CancelRepeat(kRetry);
}

const wire::LeagueData* LeagueManager::GetLeagueData(std::string_view userId) const {
  for (const auto& row : members_) {
    if (row && row->userId == userId) return row.get();
  }
  return nullptr;
}

void LeagueManager::OnLateUpdate() {
  if (GetTimeLeft() <= 0) return;
  self_->timeLeft = static_cast<float>(YRTime::SecondsUntil(leagueEndTime_));
  if (self_->timeLeft > 0) return;
  self_->timeLeft = 0;
  Repeat(kRetry, 0, kRetryPeriod, [this] { FetchData(); });
}

void LeagueManager::Reload() {
  self_ = nullptr;
  leagueEndTime_ = {};
  members_.SetNull();
  lastResult_ = nullptr;
  leagueResult_ = nullptr;
  refresh_ = false;
  CancelRepeat(kRetry);
}

}  // namespace game
