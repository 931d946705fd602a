#pragma once

#include <algorithm>
#include <vector>

#include "wire/account/user_payload.h"
#include "wire/competitions/rank_reward.h"

namespace server {

class Clock;
struct Player;

// Rows with the best score first, and their ranks.
template <class Row>
wire::List<wire::Box<Row>> Ranked(std::vector<Row> rows) {
  std::ranges::stable_sort(rows, std::greater(), &Row::score);
  for (size_t i = 0; i < rows.size(); ++i) rows[i].rank = static_cast<int32_t>(i) + 1;
  return wire::List<wire::Box<Row>>(std::vector<wire::Box<Row>>(rows.begin(), rows.end()));
}

// What a place brings; nothing beyond the last band.
wire::List<wire::Box<wire::RankReward>> PrizeOf(
    const wire::List<wire::Box<wire::EventReward>>& bands, int rank);
// So many times; -1 takes it back.
void Credit(const Clock& clock, Player& player,
            const wire::List<wire::Box<wire::RankReward>>& prize, int times = 1);

}  // namespace server
