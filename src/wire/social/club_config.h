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

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::badgeID>("id"),
      Field<&T::border>("br"),
      Field<&T::flagName>("fn"),
      Field<&T::baseColor>("co"),
      Field<&T::iconName>("in"));
};

// The document of all club badges.
struct ClubBadgeConfig {
  int32_t version = 0;
  List<Text> showOrder;
  List<Box<Badge>> flagBadges;
  List<Box<Badge>> iconBadges;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::version>(),
      Field<&T::showOrder>("order"),
      Field<&T::flagBadges>(),
      Field<&T::iconBadges>());
};
using ClubBadgeConfigMessage = Message<ClubBadgeConfig>;

// A place's reward in the club league.
struct ClubReward {
  int32_t coins = 0;
  int32_t gems = 0;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::coins>(),
      Field<&T::gems>());
};

// The document of the club league. Keys of the maps are numbers written as text.
struct ClubLeagueConfig {
  int32_t version = 0;
  OrderedMap<Text, List<int32_t>> clubPoints;                  // by bet
  OrderedMap<Text, int32_t> minClubPoints;                     // by league
  OrderedMap<Text, List<Box<ClubReward>>> clubPromoteRewards;  // by league

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::version>(),
      Field<&T::clubPoints>(),
      Field<&T::minClubPoints>(),
      Field<&T::clubPromoteRewards>());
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
