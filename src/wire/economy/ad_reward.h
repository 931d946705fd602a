#pragma once

#include "wire/common.h"
#include "wire/message.h"

namespace wire {

// The reward of one watched ad.
struct AdReward {
  GameCurrencyType type = GameCurrencyType::None;
  int32_t value = 0;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::type>("TY"),
      Field<&T::value>("VL"));
};

// The ladder of rewarded ads.
struct AdRewardConfig {
  int32_t version = 0;
  List<Box<AdReward>> elements;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::version>("VS"),
      Field<&T::elements>("EL"));
};
using AdRewardConfigMessage = Message<AdRewardConfig>;

// Claims the next step of the ladder.
struct GetAdReward {
  int32_t adNumber = 0;  // ads already rewarded

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::adNumber>("AN"));
};
using GetAdRewardMessage = Message<GetAdReward>;

// The reward of the claimed step.
struct AdRewardAck {
  int32_t adNumber = 0;  // ads rewarded
  Box<AdReward> adReward;
  List<Box<ChestRewardData>> chestRewardData;
  int32_t timeLeft = 0;  // seconds until the ladder starts again
  int32_t errorCode = 0;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::adNumber>("AN"),
      Field<&T::adReward>("AR"),
      Field<&T::chestRewardData>("CR"),
      Field<&T::timeLeft>("TL"),
      Field<&T::errorCode>("ER"));
};
using AdRewardAckMessage = Message<AdRewardAck>;

// Claims the reward for an ad after a lost game.
struct GetGameEndAdReward {
  int32_t betAmount = 0;
  Text roomSummary;  // as the end of the game carried it

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::betAmount>("BA"),
      Field<&T::roomSummary>("RS"));
};
using GetGameEndAdRewardMessage = Message<GetGameEndAdReward>;

// The reward after a lost game.
struct GameEndAdRewardAck {
  int32_t value = 0;
  Text type;  // "gems" or "coins"
  int32_t errorCode = 0;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::value>("VL"),
      Field<&T::type>("TY"),
      Field<&T::errorCode>("ER"));
};
using GameEndAdRewardAckMessage = Message<GameEndAdRewardAck>;

using AdRewardRecords = Records<
    AdReward,
    AdRewardConfig,
    AdRewardConfigMessage,
    GetAdReward,
    GetAdRewardMessage,
    AdRewardAck,
    AdRewardAckMessage,
    GetGameEndAdReward,
    GetGameEndAdRewardMessage,
    GameEndAdRewardAck,
    GameEndAdRewardAckMessage>;

}  // namespace wire
