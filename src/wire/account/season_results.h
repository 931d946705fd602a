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

  static constexpr auto wire = Fields(
      Field<&LeagueResult::oldLeague>("OL"),
      Field<&LeagueResult::league>("CL"),
      Field<&LeagueResult::gems>("GM"),
      Field<&LeagueResult::coins>("CO"),
      Field<&LeagueResult::rank>("RK"),
      Field<&LeagueResult::score>("ER"),
      Field<&LeagueResult::titanBadge>("TB"));
};

// The end of a club league season.
struct ClubLeagueResult {
  ClubLeague oldLeague = ClubLeague::None;
  ClubLeague league = ClubLeague::None;  // of the next season
  int32_t gems = 0;                      // -1: nothing to show
  int32_t rank = 0;                      // from 0; 100 or more when the club did not take part
  int32_t coins = 0;                     // -1: nothing to show

  static constexpr auto wire = Fields(
      Field<&ClubLeagueResult::oldLeague>("OL"),
      Field<&ClubLeagueResult::league>("CL"),
      Field<&ClubLeagueResult::gems>("GM"),
      Field<&ClubLeagueResult::rank>("RK"),
      Field<&ClubLeagueResult::coins>("CO"));
};

// The end of a leaderboard event.
struct LbEventRewardAck {
  int32_t errorCode = 0;  // 2 or 3: the event still runs
  List<Box<RankReward>> rewards;
  int32_t rank = 0;
  float playDuration = 0;  // seconds left, like the next
  float maxDuration = 0;

  static constexpr auto wire = Fields(
      Field<&LbEventRewardAck::errorCode>("EC"),
      Field<&LbEventRewardAck::rewards>("RW"),
      Field<&LbEventRewardAck::rank>("RK"),
      Field<&LbEventRewardAck::playDuration>("PDU"),
      Field<&LbEventRewardAck::maxDuration>("MDU"));
};

using SeasonResultRecords = Records<LeagueResult, ClubLeagueResult, LbEventRewardAck>;

}  // namespace wire
