#pragma once

#include "wire/common.h"
#include "wire/date_time.h"
#include "wire/economy/stores.h"
#include "wire/message.h"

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

// The definitions of the events asked for.
struct SpecialEvent {
  int32_t errorCode = 0;
  OrderedMap<Text, Box<SpecialEventData>> events;  // by id
  int32_t version = 0;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::errorCode>("ER"),
      Field<&T::events>("EV"),
      Field<&T::version>());
};
using SpecialEventMessage = Message<SpecialEvent>;

// One shot of the cannon.
struct SpecialEventHit {
  int32_t ammoType = 0;  // 0 primary, 1 secondary
  float angle = 0;       // degrees
  Text eventID;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::ammoType>("AM"),
      Field<&T::angle>("AN"),
      Field<&T::eventID>("ID"));
};
using SpecialEventHitMessage = Message<SpecialEventHit>;

// What the player holds after the shot.
struct SpecialEventHitAck {
  int32_t errorCode = 0;
  int64_t points = 0;
  int32_t primaryAmmoCount = 0;
  int32_t secondaryAmmoCount = 0;
  Text eventID;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::errorCode>("ER"),
      Field<&T::points>("PT"),
      Field<&T::primaryAmmoCount>("PAC"),
      Field<&T::secondaryAmmoCount>("SAC"),
      Field<&T::eventID>("ID"));
};
using SpecialEventHitAckMessage = Message<SpecialEventHitAck>;

// Collects a prize of the reward track.
struct SpecialEventReward {
  int32_t rewardType = 0;  // 1 paid track, 2 free track
  Text eventID;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::rewardType>("RT"),
      Field<&T::eventID>("ID"));
};
using SpecialEventRewardMessage = Message<SpecialEventReward>;

// One granted prize.
struct SpecialReward {
  List<Box<ChestRewardData>> chestRewards;
  int64_t coins = 0;
  int32_t gems = 0;
  int64_t booster = 0;  // seconds
  Text diceID;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::chestRewards>("CR"),
      Field<&T::coins>("CO"),
      Field<&T::gems>("GM"),
      Field<&T::booster>("XP"),
      Field<&T::diceID>("DI"));
};

// The prize collected and the levels that come next.
struct SpecialEventRewardAck {
  int32_t rewardsToCollect = 0;      // next level of the free track, from 0
  int32_t paidRewardsToCollect = 0;  // the same of the paid track
  bool rpPurchased = false;
  Text eventID;
  int32_t errorCode = 0;
  Box<SpecialReward> freeReward;
  Box<SpecialReward> paidReward;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::rewardsToCollect>("RC"),
      Field<&T::paidRewardsToCollect>("PRC"),
      Field<&T::rpPurchased>("RPP"),
      Field<&T::eventID>("ID"),
      Field<&T::errorCode>("ER"),
      Field<&T::freeReward>("FR"),
      Field<&T::paidReward>("PR"));
};
using SpecialEventRewardAckMessage = Message<SpecialEventRewardAck>;

// Secondary ammunition earned at the table.
struct SpecialEventAmmo {
  List<OrderedMap<Text, int32_t>> ammo;  // by seat, then by event id

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::ammo>("AM"));
};
using SpecialEventAmmoMessage = Message<SpecialEventAmmo>;

using GetSpecialEventConfigMessage = Message<List<Text>>;  // the event ids

using SpecialEventRecords = Records<
    LevelReward,
    SpecialEventData,
    SpecialEventConfig,
    SpecialEvent,
    SpecialEventMessage,
    SpecialEventHit,
    SpecialEventHitMessage,
    SpecialEventHitAck,
    SpecialEventHitAckMessage,
    SpecialEventReward,
    SpecialEventRewardMessage,
    SpecialReward,
    SpecialEventRewardAck,
    SpecialEventRewardAckMessage,
    SpecialEventAmmo,
    SpecialEventAmmoMessage,
    GetSpecialEventConfigMessage>;

}  // namespace wire
