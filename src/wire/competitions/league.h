#pragma once

#include "wire/account/season_results.h"
#include "wire/common.h"
#include "wire/competitions/leagues.h"
#include "wire/competitions/rank_reward.h"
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

  static constexpr auto wire = Fields(
      Field<&LeagueData::userId>("UI"),
      Field<&LeagueData::name>("NM"),
      Field<&LeagueData::avatarId>("AV"),
      Field<&LeagueData::score>("ER"),
      Field<&LeagueData::rank>("RK"),
      Field<&LeagueData::xp>("XP"),
      Field<&LeagueData::movement>());
};

// The player's own standing.
struct LeagueSelf {
  int64_t coins = 0;  // score of the season
  int32_t rank = 0;   // 0: not ranked
  League league = League::None;
  float timeLeft = 0;     // seconds until the season ends
  int32_t milestone = 0;  // gifts already claimed

  static constexpr auto wire = Fields(
      Field<&LeagueSelf::coins>("CO"),
      Field<&LeagueSelf::rank>("RK"),
      Field<&LeagueSelf::league>("LG"),
      Field<&LeagueSelf::timeLeft>("TTL"),
      Field<&LeagueSelf::milestone>("LM"));
};

// The player's previous season.
struct LeagueLastResult {
  int64_t score = 0;
  int32_t rank = 0;
  League league = League::None;

  static constexpr auto wire = Fields(
      Field<&LeagueLastResult::score>("ER"),
      Field<&LeagueLastResult::rank>("RK"),
      Field<&LeagueLastResult::league>("LG"));
};

// The standings of the player's group.
struct LeagueMember {
  List<Box<LeagueData>> members;
  Box<LeagueSelf> self;
  Box<LeagueResult> result;  // present once after a season
  Box<LeagueLastResult> lastResult;
  int32_t error = 0;  // 1: leagues are off for the player

  static constexpr auto wire = Fields(
      Field<&LeagueMember::members>("LG"),
      Field<&LeagueMember::self>("MY"),
      Field<&LeagueMember::result>("LR"),
      Field<&LeagueMember::lastResult>("LLR"),
      Field<&LeagueMember::error>("ER"));
};
using LeagueMemberMessage = Message<LeagueMember>;

// Answers the claim of a milestone gift.
struct LeagueMilestoneAck {
  int32_t leagueMilestone = 0;  // gifts claimed
  League league = League::None;
  int64_t count = 0;
  GameCurrencyType currencyType = GameCurrencyType::None;

  static constexpr auto wire = Fields(
      Field<&LeagueMilestoneAck::leagueMilestone>("LM"),
      Field<&LeagueMilestoneAck::league>("LG"),
      Field<&LeagueMilestoneAck::count>("CO"),
      Field<&LeagueMilestoneAck::currencyType>("CT"));
};
using LeagueMilestoneAckMessage = Message<LeagueMilestoneAck>;
using LeagueMilestoneMessage = Message<LeagueMilestoneAck>;

// The gift track of one league.
struct LeagueMilestone {
  List<int64_t> points;                            // ascending thresholds
  OrderedMap<Text, List<Box<RankReward>>> reward;  // by threshold, written as text

  static constexpr auto wire = Fields(
      Field<&LeagueMilestone::points>(),
      Field<&LeagueMilestone::reward>());
};

// The league document. Maps are keyed by the league's number, written as text.
struct LeagueConfig {
  int32_t version = 0;
  int32_t size = 0;  // players in a group
  OrderedMap<Text, Box<LeagueMilestone>> milestone;
  OrderedMap<Text, List<Box<EventReward>>> leagueRewards;
  // By league, then by rank - 1. The client expands it from leagueRewards; it does not travel.
  OrderedMap<Text, List<List<Box<RankReward>>>> leagueRankReward;

  static constexpr auto wire = Fields(
      Field<&LeagueConfig::version>(),
      Field<&LeagueConfig::size>(),
      Field<&LeagueConfig::milestone>(),
      Field<&LeagueConfig::leagueRewards>("rewards"));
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
