#include "clubs/club_league_manager.h"

#include "account/user_manager.h"
#include "account/waitlist_manager.h"
#include "clubs/club_manager.h"
#include "foundation/event_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/yr_time.h"
#include "net/network.h"

namespace game {
namespace {

constexpr const char* kPoll = "club-league";
constexpr float kPollPeriod = 3;
constexpr int kMostRequests = 11;
constexpr float kUsualRefreshTime = 300;

wire::UserClubData* Membership() {
  auto& users = The<UserManager>();
  return users.userData ? users.userData->clubData.get() : nullptr;
}

wire::ClubZone ZoneOf(int index, const wire::ClubLeagueMember& answer) {
  if (index <= 2) return wire::ClubZone::PROMOTE;
  bool lowestLeague = answer.currentLeague == wire::ClubLeague::Bronze;
  return index < answer.groupCount - 3 || lowestLeague ? wire::ClubZone::SAFE
                                                       : wire::ClubZone::DANGER;
}

}  // namespace

const wire::ClubLeagueData* ClubLeagueManager::GetLeagueData(std::string_view clubCode) const {
  for (const auto& club : members_) {
    if (club && club->clubCode == clubCode) return club.get();
  }
  return nullptr;
}

bool ClubLeagueManager::FetchData() {
  if (refreshTime_ > 0 || !Membership()) return false;
  RetryFetchData();
  return true;
}

bool ClubLeagueManager::IsFetching() const { return IsRepeating(kPoll); }

void ClubLeagueManager::RetryFetchData() {
  if (retryCount_ != 0) return;
  Repeat(kPoll, 0.001f, kPollPeriod, [this] { GetLeagueMemberList(); });
  refreshTime_ = leaderBoardRefershTime;
}

void ClubLeagueManager::GetLeagueMemberList() {
  if (retryCount_ >= kMostRequests) return CancelRepeat(kPoll);
  ++retryCount_;
  Network::Send("us", "CLM");
}

void ClubLeagueManager::ForceRefresh() {
  refreshTime_ = 0;
  retryCount_ = 0;
  The<ClubManager>().MarkDirtyCp();
  if (leaderBoardRefershTime == 0) leaderBoardRefershTime = kUsualRefreshTime;
}

void ClubLeagueManager::TakeMembers(const wire::ClubLeagueMember& answer) {
  members_ = answer.members;
  wire::UserClubData* membership = Membership();
  for (int i = 0; i < std::ssize(members_); ++i) {
    if (!members_[i]) continue;
    wire::ClubLeagueData& club = *members_[i];
    club.clubRank = i;
    club.zone = ZoneOf(i, answer);
    if (!membership || club.clubCode != membership->clubCode) continue;
    selfData = club;
    membership->rank = i + 1;
    The<ClubManager>().SetSelfClubPoints(static_cast<int>(club.clubPoints));
  }
}

void ClubLeagueManager::OnClubLeagueMember(const wire::ClubLeagueMember& answer) {
  retryCount_ = 0;
  CancelRepeat(kPoll);
  currLeague = answer.currentLeague;
  leagueEndTime = YRTime::UnixTimeNow() + static_cast<int64_t>(answer.ClubLeagueTimeLeft);
  if (!answer.members.empty()) TakeMembers(answer);
  lastResult_ = answer.lastResult;
  // Without the season that ended there is nothing to tell about it.
  if ((answer.coins >= 0 || answer.gems >= 0) && answer.lastResult) {
    The<WaitlistManager>().AddNewWaitlist(
        [gems = answer.gems, coins = answer.coins, last = *answer.lastResult,
         league = answer.currentLeague] {
          The<ModalManager>().OpenClubLeagueResultModal(gems, coins, static_cast<int>(last.league),
                                                        static_cast<int>(league), last.rank);
        },
        WaitlistType::None);
  }
  Raise("club-league-data");
}

void ClubLeagueManager::UpdateSelfScore(int clubPoints) {
  if (members_.IsNull() || !selfData) return;
  selfData->clubPoints = clubPoints;
  for (auto& club : members_) {
    if (club && club->clubCode == selfData->clubCode) club->clubPoints = clubPoints;
  }
  The<ClubManager>().SetSelfClubPoints(clubPoints);
}

void ClubLeagueManager::Reload() {
  members_.SetNull();
  lastResult_ = nullptr;
  currLeague = wire::ClubLeague::None;
  refreshTime_ = leaderBoardRefershTime;
}

}  // namespace game
