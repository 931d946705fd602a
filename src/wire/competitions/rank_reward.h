#pragma once

#include "wire/common.h"
#include "wire/record.h"

namespace wire {

// One reward item.
struct RankReward {
  int64_t count = 0;
  GameCurrencyType type = GameCurrencyType::None;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::count>("CO"),
      Field<&T::type>("TY"));
};

// The rewards of a band of ranks.
struct EventReward {
  int32_t startRank = 0;  // the last rank of the band, despite its name
  List<Box<RankReward>> rewards;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::startRank>("RK"),
      Field<&T::rewards>("RW"));
};

// What each rank receives, the first rank in front. A band reaches from the previous band's last
// rank to its own, so one that does not get beyond the previous covers nobody.
List<List<Box<RankReward>>> ExpandBands(const List<Box<EventReward>>& bands);

using RankRewardRecords = Records<RankReward, EventReward>;

}  // namespace wire
