#pragma once

#include "wire/common.h"
#include "wire/competitions/leagues.h"
#include "wire/competitions/rank_reward.h"
#include "wire/competitions/season_results.h"
#include "wire/message.h"

namespace wire {

// One row of the standings.
struct LeagueData {
  Text userId;
  Text name;
  Text avatarId;
  int64_t score = 0;
  int32_t rank = 0;
  int32_t xp = 0;
  int32_t movement = 0;  // 1 promotion, -1 demotion; set by the client

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::userId>("UI"),
      Field<&T::name>("NM"),
      Field<&T::avatarId>("AV"),
      Field<&T::score>("ER"),
      Field<&T::rank>("RK"),
      Field<&T::xp>("XP"),
      Field<&T::movement>());
};

// The player's own standing.
struct LeagueSelf {
  int64_t coins = 0;  // score of the season
  int32_t rank = 0;   // 0: not ranked
  League league = League::None;
  float timeLeft = 0;     // seconds until the season ends
  int32_t milestone = 0;  // gifts already claimed

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::coins>("CO"),
      Field<&T::rank>("RK"),
      Field<&T::league>("LG"),
      Field<&T::timeLeft>("TTL"),
      Field<&T::milestone>("LM"));
};

// The player's previous season.
struct LeagueLastResult {
  int64_t score = 0;
  int32_t rank = 0;
  League league = League::None;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::score>("ER"),
      Field<&T::rank>("RK"),
      Field<&T::league>("LG"));
};

// The standings of the player's group.
struct LeagueMember {
  List<Box<LeagueData>> members;
  Box<LeagueSelf> self;
  Box<LeagueResult> result;  // present once after a season
  Box<LeagueLastResult> lastResult;
  int32_t error = 0;  // 1: leagues are off for the player

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::members>("LG"),
      Field<&T::self>("MY"),
      Field<&T::result>("LR"),
      Field<&T::lastResult>("LLR"),
      Field<&T::error>("ER"));
};
using LeagueMemberMessage = Message<LeagueMember>;

// Answers the claim of a milestone gift.
struct LeagueMilestoneAck {
  int32_t leagueMilestone = 0;  // gifts claimed
  League league = League::None;
  int64_t count = 0;
  GameCurrencyType currencyType = GameCurrencyType::None;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::leagueMilestone>("LM"),
      Field<&T::league>("LG"),
      Field<&T::count>("CO"),
      Field<&T::currencyType>("CT"));
};
using LeagueMilestoneAckMessage = Message<LeagueMilestoneAck>;
using LeagueMilestoneMessage = Message<LeagueMilestoneAck>;

// The gift track of one league.
struct LeagueMilestone {
  List<int64_t> points;                            // ascending thresholds
  OrderedMap<Text, List<Box<RankReward>>> reward;  // by threshold, written as text

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::points>(),
      Field<&T::reward>());
};

// The league document. Maps are keyed by the league's number, written as text.
struct LeagueConfig {
  int32_t version = 0;
  int32_t size = 0;  // players in a group
  OrderedMap<Text, Box<LeagueMilestone>> milestone;
  OrderedMap<Text, List<Box<EventReward>>> leagueRewards;
  // By league, then by rank - 1. The client expands it from leagueRewards; it does not travel.
  OrderedMap<Text, List<List<Box<RankReward>>>> leagueRankReward;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::version>(),
      Field<&T::size>(),
      Field<&T::milestone>(),
      Field<&T::leagueRewards>("rewards"));
};
using LeagueConfigMessage = Message<LeagueConfig>;

using LeagueRecords = Records<
    LeagueData,
    LeagueSelf,
    LeagueLastResult,
    LeagueMember,
    LeagueMemberMessage,
    LeagueMilestoneAck,
    LeagueMilestoneAckMessage,
    LeagueMilestoneMessage,
    LeagueMilestone,
    LeagueConfig,
    LeagueConfigMessage>;

}  // namespace wire
