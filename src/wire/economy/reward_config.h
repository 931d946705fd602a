#pragma once

#include "wire/message.h"

namespace wire {

// One segment of the spin wheel.
struct SpinElement {
  int32_t type = 0;  // 2 gems, anything else coins
  int32_t value = 0;

  static constexpr auto wire = Fields(
      Field<&SpinElement::type>("TY"),
      Field<&SpinElement::value>("VL"));
};

// The document of the spin wheel.
struct SpinConfig {
  int32_t version = 0;
  List<SpinElement> elements;

  static constexpr auto wire = Fields(
      Field<&SpinConfig::version>("VS"),
      Field<&SpinConfig::elements>("EL"));
};
using SpinConfigMessage = Message<SpinConfig>;

// One outcome of a magic roll.
struct MagicRollReward {
  Text tag;            // locale tag
  int32_t reward = 0;  // gems

  static constexpr auto wire = Fields(
      Field<&MagicRollReward::tag>("TG"),
      Field<&MagicRollReward::reward>("VL"));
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

  static constexpr auto wire = Fields(
      Field<&MagicRollConfig::version>("VS"),
      Field<&MagicRollConfig::rewards>("RW"),
      Field<&MagicRollConfig::startLevel>("SL"),
      Field<&MagicRollConfig::endLevel>("EL"),
      Field<&MagicRollConfig::minCap>("MIN"),
      Field<&MagicRollConfig::maxCap>("MAX"),
      Field<&MagicRollConfig::capacity>("CAP"));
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

  static constexpr auto wire = Fields(
      Field<&Gift::file>(),
      Field<&Gift::name>(),
      Field<&Gift::cost>(),
      Field<&Gift::costType>(),
      Field<&Gift::sprite>(),
      Field<&Gift::order>());
};

// The document of the gifts.
struct GiftConfig {
  int32_t version = 0;
  OrderedMap<Text, Box<Gift>> gifts;  // by id

  static constexpr auto wire = Fields(
      Field<&GiftConfig::version>(),
      Field<&GiftConfig::gifts>());
};
using GiftConfigMessage = Message<GiftConfig>;

// The range of a reward.
struct RewardBounds {
  int32_t minReward = 0;
  int32_t maxReward = 0;

  static constexpr auto wire = Fields(
      Field<&RewardBounds::minReward>("MN"),
      Field<&RewardBounds::maxReward>("MX"));
};

// The rewards of a bet.
struct GameEndRewards {
  List<Box<RewardBounds>> rewards;

  static constexpr auto wire = Fields(
      Field<&GameEndRewards::rewards>("RW"));
};

// The game-end rewards of a range of balances.
struct CoinsCategory {
  int64_t minCoinsLeft = 0;
  int64_t maxCoinsLeft = 0;
  OrderedMap<Text, Box<GameEndRewards>> bet;
  bool surpriseReward = false;

  static constexpr auto wire = Fields(
      Field<&CoinsCategory::minCoinsLeft>("MNC"),
      Field<&CoinsCategory::maxCoinsLeft>("MXC"),
      Field<&CoinsCategory::bet>("BET"),
      Field<&CoinsCategory::surpriseReward>("SR"));
};

// The document of the ad offer after a game, and of the preselected bet.
struct GameEndAdRewardConfig {
  int32_t version = 0;
  List<Box<CoinsCategory>> coinsLeft;
  int32_t surpriseProbability = 0;
  int32_t minRewardNoAd = 0;  // below these coins the reward comes without an ad
  int32_t maxSurpriseReward = 0;
  int32_t maxBetAmountPercent = 0;  // share of the player's coins

  static constexpr auto wire = Fields(
      Field<&GameEndAdRewardConfig::version>(),
      Field<&GameEndAdRewardConfig::coinsLeft>("CL"),
      Field<&GameEndAdRewardConfig::surpriseProbability>("SRP"),
      Field<&GameEndAdRewardConfig::minRewardNoAd>("MRNA"),
      Field<&GameEndAdRewardConfig::maxSurpriseReward>("MSR"),
      Field<&GameEndAdRewardConfig::maxBetAmountPercent>("MBAP"));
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
