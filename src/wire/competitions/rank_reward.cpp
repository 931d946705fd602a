#include "wire/competitions/rank_reward.h"

#include <algorithm>

#include "wire/formatter.h"

template struct wire::Formatters<wire::RankRewardRecords>;

namespace wire {

namespace {

// The server names the last rank of a band freely; no leaderboard is longer than this.
constexpr int64_t kMaxRanks = 10'000;

}  // namespace

List<List<Box<RankReward>>> ExpandBands(const List<Box<EventReward>>& bands) {
  auto ranks = List<List<Box<RankReward>>>::Empty();
  int64_t previous = 0;
  for (const Box<EventReward>& band : bands) {
    if (!band) continue;
    int64_t covered = std::min(band->startRank - previous, kMaxRanks - int64_t(ranks.size()));
    if (covered > 0) ranks.insert(ranks.end(), covered, band->rewards);
    previous = band->startRank;
  }
  return ranks;
}

}  // namespace wire
