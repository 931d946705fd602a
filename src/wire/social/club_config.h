#pragma once

#include "wire/message.h"

namespace wire {

// A club badge, made of layers. Empty texts leave their layer out.
struct Badge {
  int32_t badgeID = 0;
  Text border;
  Text flagName;
  Text baseColor;
  Text iconName;

  static constexpr auto wire = Fields(
      Field<&Badge::badgeID>("id"),
      Field<&Badge::border>("br"),
      Field<&Badge::flagName>("fn"),
      Field<&Badge::baseColor>("co"),
      Field<&Badge::iconName>("in"));
};

// The document of all club badges.
struct ClubBadgeConfig {
  int32_t version = 0;
  List<Text> showOrder;
  List<Box<Badge>> flagBadges;
  List<Box<Badge>> iconBadges;

  static constexpr auto wire = Fields(
      Field<&ClubBadgeConfig::version>(),
      Field<&ClubBadgeConfig::showOrder>("order"),
      Field<&ClubBadgeConfig::flagBadges>(),
      Field<&ClubBadgeConfig::iconBadges>());
};
using ClubBadgeConfigMessage = Message<ClubBadgeConfig>;

// A place's reward in the club league.
struct ClubReward {
  int32_t coins = 0;
  int32_t gems = 0;

  static constexpr auto wire = Fields(
      Field<&ClubReward::coins>(),
      Field<&ClubReward::gems>());
};

// The document of the club league. Keys of the maps are numbers written as text.
struct ClubLeagueConfig {
  int32_t version = 0;
  OrderedMap<Text, List<int32_t>> clubPoints;                  // by bet
  OrderedMap<Text, int32_t> minClubPoints;                     // by league
  OrderedMap<Text, List<Box<ClubReward>>> clubPromoteRewards;  // by league

  static constexpr auto wire = Fields(
      Field<&ClubLeagueConfig::version>(),
      Field<&ClubLeagueConfig::clubPoints>(),
      Field<&ClubLeagueConfig::minClubPoints>(),
      Field<&ClubLeagueConfig::clubPromoteRewards>());
};
using ClubLeagueConfigMessage = Message<ClubLeagueConfig>;

using ClubConfigRecords = Records<
    Badge,
    ClubBadgeConfig,
    ClubBadgeConfigMessage,
    ClubReward,
    ClubLeagueConfig,
    ClubLeagueConfigMessage>;

}  // namespace wire
