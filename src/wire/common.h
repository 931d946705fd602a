#pragma once

#include "wire/record.h"

namespace wire {

// What a price, a balance or a reward is counted in.
enum class GameCurrencyType : int32_t {
  None = 0,
  Gold = 1,
  Gem = 2,
  Boost = 3,
  Chest = 4,
  ItemDice = 5,
  ItemToken = 6,
  ItemFrame = 7,
  ItemEmoji = 8,
  Card = 9,
  Miner = 10,
  Shovel = 11,
  Pickaxe = 12,
  ChestAd = 13,
  KillChestBooster = 14,
  GoalChestBooster = 15,
  KillAndGoalChestBooster = 16,
  ClubPoints = 17,
  ClubOffer = 18,
  SpecialEventPrimaryAmmo = 19,
};

// One item of a reward.
struct ChestRewardData {
  Text diceId;
  GameCurrencyType type = GameCurrencyType::None;
  int32_t count = 0;
  int32_t faceId = 0;
  Text specialEventId;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::diceId>("i"),
      Field<&T::type>("t"),
      Field<&T::count>("c"),
      Field<&T::faceId>("f"),
      Field<&T::specialEventId>("sid"));
};

using CommonRecords = Records<ChestRewardData>;

}  // namespace wire
