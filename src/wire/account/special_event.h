#pragma once

#include "wire/account/stores.h"
#include "wire/common.h"
#include "wire/date_time.h"

namespace wire {

// A reward on the track of a special event.
struct LevelReward {
  int64_t count = 0;
  GameCurrencyType type = GameCurrencyType::None;
  Text id;  // of a dice

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::count>("CO"),
      Field<&T::type>("TY"),
      Field<&T::id>("ID"));
};

// One special event.
struct SpecialEventData {
  Text bundleID;
  int32_t type = 0;
  List<Box<LevelReward>> freeRewards;
  List<Box<LevelReward>> paidRewards;
  List<int64_t> levelHP;      // points that complete each level, counted from the start
  int32_t primaryAmmoHP = 0;  // damage of a perfect hit, like the next
  int32_t secondaryAmmoHP = 0;
  float startTimeDuration = 0;  // seconds until it starts, then 0
  float endTimeDuration = 0;    // seconds until it ends, then 0
  StoreOption rpPkgId;          // unlocks the paid rewards
  List<StoreOption> ammoPkgIds;
  bool showTeaser = false;
  DateTime startTime;  // both moments are set on arrival
  DateTime endTime;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::bundleID>("BID"),
      Field<&T::type>("TY"),
      Field<&T::freeRewards>("FRW"),
      Field<&T::paidRewards>("PRW"),
      Field<&T::levelHP>("LVLHP"),
      Field<&T::primaryAmmoHP>("PAHP"),
      Field<&T::secondaryAmmoHP>("SAHP"),
      Field<&T::startTimeDuration>("ST"),
      Field<&T::endTimeDuration>("ET"),
      Field<&T::rpPkgId>("RPPKID"),
      Field<&T::ammoPkgIds>("AMPKID"),
      Field<&T::showTeaser>("STE"),
      Field<&T::startTime>(),
      Field<&T::endTime>());
};

// All special events that run or are announced, by id.
struct SpecialEventConfig {
  OrderedMap<Text, Box<SpecialEventData>> events;
  int32_t version = 0;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::events>(),
      Field<&T::version>());
};

using SpecialEventConfigRecords = Records<LevelReward, SpecialEventData, SpecialEventConfig>;

}  // namespace wire
