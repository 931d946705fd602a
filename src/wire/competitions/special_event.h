#pragma once

#include "wire/account/special_event.h"
#include "wire/common.h"
#include "wire/message.h"

namespace wire {

// The definitions of the events asked for.
struct SpecialEvent {
  int32_t errorCode = 0;
  OrderedMap<Text, Box<SpecialEventData>> events;  // by id
  int32_t version = 0;

  static constexpr auto wire = Fields(
      Field<&SpecialEvent::errorCode>("ER"),
      Field<&SpecialEvent::events>("EV"),
      Field<&SpecialEvent::version>());
};
using SpecialEventMessage = Message<SpecialEvent>;

// One shot of the cannon.
struct SpecialEventHit {
  int32_t ammoType = 0;  // 0 primary, 1 secondary
  float angle = 0;       // degrees
  Text eventID;

  static constexpr auto wire = Fields(
      Field<&SpecialEventHit::ammoType>("AM"),
      Field<&SpecialEventHit::angle>("AN"),
      Field<&SpecialEventHit::eventID>("ID"));
};
using SpecialEventHitMessage = Message<SpecialEventHit>;

// What the player holds after the shot.
struct SpecialEventHitAck {
  int32_t errorCode = 0;
  int64_t points = 0;
  int32_t primaryAmmoCount = 0;
  int32_t secondaryAmmoCount = 0;
  Text eventID;

  static constexpr auto wire = Fields(
      Field<&SpecialEventHitAck::errorCode>("ER"),
      Field<&SpecialEventHitAck::points>("PT"),
      Field<&SpecialEventHitAck::primaryAmmoCount>("PAC"),
      Field<&SpecialEventHitAck::secondaryAmmoCount>("SAC"),
      Field<&SpecialEventHitAck::eventID>("ID"));
};
using SpecialEventHitAckMessage = Message<SpecialEventHitAck>;

// Collects a prize of the reward track.
struct SpecialEventReward {
  int32_t rewardType = 0;  // 1 paid track, 2 free track
  Text eventID;

  static constexpr auto wire = Fields(
      Field<&SpecialEventReward::rewardType>("RT"),
      Field<&SpecialEventReward::eventID>("ID"));
};
using SpecialEventRewardMessage = Message<SpecialEventReward>;

// One granted prize.
struct SpecialReward {
  List<Box<ChestRewardData>> chestRewards;
  int64_t coins = 0;
  int32_t gems = 0;
  int64_t booster = 0;  // seconds
  Text diceID;

  static constexpr auto wire = Fields(
      Field<&SpecialReward::chestRewards>("CR"),
      Field<&SpecialReward::coins>("CO"),
      Field<&SpecialReward::gems>("GM"),
      Field<&SpecialReward::booster>("XP"),
      Field<&SpecialReward::diceID>("DI"));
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

  static constexpr auto wire = Fields(
      Field<&SpecialEventRewardAck::rewardsToCollect>("RC"),
      Field<&SpecialEventRewardAck::paidRewardsToCollect>("PRC"),
      Field<&SpecialEventRewardAck::rpPurchased>("RPP"),
      Field<&SpecialEventRewardAck::eventID>("ID"),
      Field<&SpecialEventRewardAck::errorCode>("ER"),
      Field<&SpecialEventRewardAck::freeReward>("FR"),
      Field<&SpecialEventRewardAck::paidReward>("PR"));
};
using SpecialEventRewardAckMessage = Message<SpecialEventRewardAck>;

// Secondary ammunition earned at the table.
struct SpecialEventAmmo {
  List<OrderedMap<Text, int32_t>> ammo;  // by seat, then by event id

  static constexpr auto wire = Fields(
      Field<&SpecialEventAmmo::ammo>("AM"));
};
using SpecialEventAmmoMessage = Message<SpecialEventAmmo>;

using GetSpecialEventConfigMessage = Message<List<Text>>;  // the event ids

using SpecialEventRecords = Records<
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
