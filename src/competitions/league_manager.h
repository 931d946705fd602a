#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "foundation/singleton.h"
#include "wire/competitions/league.h"
#include "wire/date_time.h"

namespace game {

// What a screen of the league has to show.
enum class PageOneState : int32_t {
  Loading = 0,
  LeagueList = 1,
  WinOneGame = 2,
  Locked = 3,
  Error = 4,
  LeagueResult = 5,
  LastLeagueResult = 6,
};

// The player's weekly league: their own standing, their group, and what the last season brought.
class LeagueManager : public Singleton<LeagueManager> {
 public:
  using Members = wire::List<wire::Box<wire::LeagueData>>;

  // The league as a login describes it.
  void SetSelfData(wire::League league, float timeLeft, int milestone, int rank,
                   const wire::Box<wire::LeagueResult>& result);
  void OnLeagueMember(const wire::LeagueMember& answer);
  void SetMilestone(int milestone);
  // Asks for the standings, once the server can be reached.
  void FetchData();
  void Reload();

  const wire::LeagueSelf* GetSelf() const { return self_.get(); }
  const Members& GetMembers() const { return members_; }
  const wire::LeagueLastResult* GetLastResult() const { return lastResult_.get(); }
  // The end of a season that the player has not seen yet.
  const wire::LeagueResult* GetLeagueResult() const { return leagueResult_.get(); }
  void RemoveLeagueResult() { leagueResult_ = nullptr; }
  // In the lobby, unless the player has seen it by then.
  void ShowResult();
  const wire::LeagueData* GetLeagueData(std::string_view userId) const;
  float GetTimeLeft() const { return self_ ? self_->timeLeft : 0; }
  // The standings are out of date.
  bool ShouldRefresh() const { return refresh_; }
  bool HasLastLeagueResult() const;

  // --- The player's own league; None for whoever is in none ---
  wire::League GetLeague() const;
  const char* GetLeagueText() const;
  std::string GetLeagueBadgeSprite() const;
  // The badge of the league that a row of this zone goes to.
  std::string GetLeagueZone(int zone) const;
  bool CanShowLeague() const;
  // Not far enough, or switched off.
  bool LeagueLocked() const;
  // LeagueList, WinOneGame or Locked.
  PageOneState GetState() const;

  // What a place brings at the end of the season.
  int64_t GetReward(wire::GameCurrencyType type, wire::League league, int rank) const;
  // The track of gifts; none for whoever is in no league.
  const wire::LeagueMilestone* GetMilestones() const;

  void OnLateUpdate() override;

 private:
  wire::Box<wire::LeagueSelf> self_;
  wire::DateTime leagueEndTime_;
  Members members_;
  wire::Box<wire::LeagueLastResult> lastResult_;
  wire::Box<wire::LeagueResult> leagueResult_;  // told once, so it stays until it was seen
  bool refresh_ = false;
};

}  // namespace game
