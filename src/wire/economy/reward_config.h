#pragma once

#include "wire/message.h"

namespace wire {

// One segment of the spin wheel.
struct SpinElement {
  int32_t type = 0;  // 2 gems, anything else coins
  int32_t value = 0;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::type>("TY"),
      Field<&T::value>("VL"));
};

// The document of the spin wheel.
struct SpinConfig {
  int32_t version = 0;
  List<SpinElement> elements;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::version>("VS"),
      Field<&T::elements>("EL"));
};
using SpinConfigMessage = Message<SpinConfig>;

// One outcome of a magic roll.
struct MagicRollReward {
  Text tag;            // locale tag
  int32_t reward = 0;  // gems

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::tag>("TG"),
      Field<&T::reward>("VL"));
};

// The document of the magic roll.
struct MagicRollConfig {
  int32_t version = 0;
  OrderedMap<int32_t, Box<MagicRollReward>> rewards;  // by outcome, from 1
  int32_t startLevel = 0;
  int32_t endLevel = 0;
  int32_t minCap = 0;
  int32_t maxCap = 0;
  OrderedMap<int32_t, int32_t> capacity;  // by player level

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::version>("VS"),
      Field<&T::rewards>("RW"),
      Field<&T::startLevel>("SL"),
      Field<&T::endLevel>("EL"),
      Field<&T::minCap>("MIN"),
      Field<&T::maxCap>("MAX"),
      Field<&T::capacity>("CAP"));
};
using MagicRollConfigMessage = Message<MagicRollConfig>;

// A gift that can be sent at the table.
struct Gift {
  Text file;
  Text name;
  int32_t cost = 0;
  int32_t costType = 0;  // 1 coins, anything else gems
  Text sprite;
  int32_t order = 0;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::file>(),
      Field<&T::name>(),
      Field<&T::cost>(),
      Field<&T::costType>(),
      Field<&T::sprite>(),
      Field<&T::order>());
};

// The document of the gifts.
struct GiftConfig {
  int32_t version = 0;
  OrderedMap<Text, Box<Gift>> gifts;  // by id

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::version>(),
      Field<&T::gifts>());
};
using GiftConfigMessage = Message<GiftConfig>;

// The range of a reward.
struct RewardBounds {
  int32_t minReward = 0;
  int32_t maxReward = 0;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::minReward>("MN"),
      Field<&T::maxReward>("MX"));
};

// The rewards of a bet.
struct GameEndRewards {
  List<Box<RewardBounds>> rewards;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::rewards>("RW"));
};

// The game-end rewards of a range of balances.
struct CoinsCategory {
  int64_t minCoinsLeft = 0;
  int64_t maxCoinsLeft = 0;
  OrderedMap<Text, Box<GameEndRewards>> bet;
  bool surpriseReward = false;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::minCoinsLeft>("MNC"),
      Field<&T::maxCoinsLeft>("MXC"),
      Field<&T::bet>("BET"),
      Field<&T::surpriseReward>("SR"));
};

// The document of the ad offer after a game, and of the preselected bet.
struct GameEndAdRewardConfig {
  int32_t version = 0;
  List<Box<CoinsCategory>> coinsLeft;
  int32_t surpriseProbability = 0;
  int32_t minRewardNoAd = 0;  // below these coins the reward comes without an ad
  int32_t maxSurpriseReward = 0;
  int32_t maxBetAmountPercent = 0;  // share of the player's coins

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::version>(),
      Field<&T::coinsLeft>("CL"),
      Field<&T::surpriseProbability>("SRP"),
      Field<&T::minRewardNoAd>("MRNA"),
      Field<&T::maxSurpriseReward>("MSR"),
      Field<&T::maxBetAmountPercent>("MBAP"));
};
using GameEndAdRewardConfigMessage = Message<GameEndAdRewardConfig>;

using RewardConfigRecords = Records<
    SpinElement,
    SpinConfig,
    SpinConfigMessage,
    MagicRollReward,
    MagicRollConfig,
    MagicRollConfigMessage,
    Gift,
    GiftConfig,
    GiftConfigMessage,
    RewardBounds,
    GameEndRewards,
    CoinsCategory,
    GameEndAdRewardConfig,
    GameEndAdRewardConfigMessage>;

}  // namespace wire
