#pragma once

#include "wire/competitions/leagues.h"
#include "wire/competitions/rank_reward.h"
#include "wire/record.h"

namespace wire {

// The end of a league season.
struct LeagueResult {
  League oldLeague = League::None;
  League league = League::None;  // of the next season
  int32_t gems = 0;
  int32_t coins = 0;
  int32_t rank = 0;
  int64_t score = 0;
  int32_t titanBadge = 0;  // above 0 when it was earned

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::oldLeague>("OL"),
      Field<&T::league>("CL"),
      Field<&T::gems>("GM"),
      Field<&T::coins>("CO"),
      Field<&T::rank>("RK"),
      Field<&T::score>("ER"),
      Field<&T::titanBadge>("TB"));
};

// The end of a club league season.
struct ClubLeagueResult {
  ClubLeague oldLeague = ClubLeague::None;
  ClubLeague league = ClubLeague::None;  // of the next season
  int32_t gems = 0;                      // -1: nothing to show
  int32_t rank = 0;                      // from 0, or kTookNoPart
  int32_t coins = 0;                     // -1: nothing to show

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::oldLeague>("OL"),
      Field<&T::league>("CL"),
      Field<&T::gems>("GM"),
      Field<&T::rank>("RK"),
      Field<&T::coins>("CO"));
};

// The end of a leaderboard event.
struct LbEventRewardAck {
  int32_t errorCode = 0;  // 2 or 3: the event still runs
  List<Box<RankReward>> rewards;
  int32_t rank = 0;
  float playDuration = 0;  // seconds left, like the next
  float maxDuration = 0;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::errorCode>("EC"),
      Field<&T::rewards>("RW"),
      Field<&T::rank>("RK"),
      Field<&T::playDuration>("PDU"),
      Field<&T::maxDuration>("MDU"));
};

using SeasonResultRecords = Records<LeagueResult, ClubLeagueResult, LbEventRewardAck>;

}  // namespace wire
