#pragma once

#include "wire/common.h"
#include "wire/record.h"

namespace wire {

// One reward item.
struct RankReward {
  int64_t count = 0;
  GameCurrencyType type = GameCurrencyType::None;

  static constexpr auto wire = Fields(
      Field<&RankReward::count>("CO"),
      Field<&RankReward::type>("TY"));
};

// The rewards of a band of ranks.
struct EventReward {
  int32_t startRank = 0;  // the last rank of the band, despite its name
  List<Box<RankReward>> rewards;

  static constexpr auto wire = Fields(
      Field<&EventReward::startRank>("RK"),
      Field<&EventReward::rewards>("RW"));
};

using RankRewardRecords = Records<RankReward, EventReward>;

}  // namespace wire
