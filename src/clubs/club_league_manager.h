#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "foundation/singleton.h"
#include "wire/competitions/club_league.h"

namespace wire {
struct ClubLeagueResult;
}

namespace game {

// In which a tier's name is written.
struct ClubLeagueColors {
  Color top, bottom, outline, shadow;
};

// The standings of the group in which the player's club competes this week.
class ClubLeagueManager : public Singleton<ClubLeagueManager> {
 public:
  using Members = wire::List<wire::Box<wire::ClubLeagueData>>;

  int64_t leagueEndTime = 0;  // Unix time
  wire::ClubLeague currLeague = wire::ClubLeague::None;
  float leaderBoardRefershTime = 0;          // seconds that the standings stay fresh
  wire::Box<wire::ClubLeagueData> selfData;  // the player's own club

  const Members& GetMembers() const { return members_; }
  const wire::Box<wire::ClubLeagueLastResult>& GetLastResult() const { return lastResult_; }
  bool HasLastLeagueResult() const { return !lastResult_.IsNull(); }
  const wire::ClubLeagueData* GetSelfData() const { return selfData.get(); }
  const wire::ClubLeagueData* GetLeagueData(std::string_view clubCode) const;
  int GetSelfRank() const { return selfData ? selfData->clubRank : 0; }
  int64_t GetLeagueEndTime() const { return leagueEndTime; }
  void SetLeagueEndTime(int64_t unixTime) { leagueEndTime = unixTime; }
  // Seconds until then; below 0 while the next standings are on their way.
  int32_t GetTimeLeft() const;
  // "2 d 4 h", or that it has ended; empty before it is known.
  std::string GetTimeText(bool isShort) const;
  wire::ClubLeague GetCurrentLeague() const { return currLeague; }
  void SetCurrentLeague(wire::ClubLeague league) { currLeague = league; }
  void SetLeaderBoardRefreshTime(float seconds) { leaderBoardRefershTime = seconds; }

  // Asks for the standings when they are no longer fresh. Whether it did.
  bool FetchData();
  // The answer is still to come.
  bool IsFetching() const;
  void RetryFetchData();
  // The standings have changed, so that the next FetchData asks.
  void ForceRefresh();
  // They have, and somebody wants to know at once.
  void FetchAnew() {
    ForceRefresh();
    FetchData();
  }
  void OnClubLeagueMember(const wire::ClubLeagueMember& answer);
  // How a season has ended for the club. The player collects the prize in the lobby.
  static void ShowResult(const wire::ClubLeagueResult& result);
  void UpdateSelfScore(int clubPoints);
  // Forgets the standings.
  void Reload();

  // --- The tiers ---
  static std::string GetLeagueText(wire::ClubLeague league);
  static std::string GetLeagueBadgePath(wire::ClubLeague league);
  // Grey for an unknown one.
  static ClubLeagueColors GetLeagueTextColor(wire::ClubLeague league);

  void OnLateUpdate() override { refreshTime_ -= World::Current()->Delta(); }

 private:
  void GetLeagueMemberList();
  void TakeMembers(const wire::ClubLeagueMember& answer);

  Members members_;
  wire::Box<wire::ClubLeagueLastResult> lastResult_;
  float refreshTime_ = 0;
  int retryCount_ = 0;
};

}  // namespace game
