#pragma once

#include <algorithm>
#include <array>

#include "wire/types.h"

namespace game {

// A line of the result of a final. Without a rank the player still plays.
struct FinalRow {
  int seat = -1;
  int rank = 0;
};

// The four seats of a final in the order of the result. Seats with a rank have the line of that
// rank, the others the lines that are left.
inline std::array<FinalRow, 4> FinalRows(const wire::List<int32_t>& ranks) {
  std::array<FinalRow, 4> rows;
  auto rankOf = [&](int seat) { return seat < std::ssize(ranks) ? ranks[seat] : 0; };
  auto put = [&](FinalRow& row, int seat) { row = {seat, std::clamp(rankOf(seat), 0, 4)}; };
  std::array<bool, 4> placed{};
  for (int seat = 0; seat < 4; ++seat) {
    int rank = rankOf(seat);
    if (rank < 1 || rank > 4 || rows[rank - 1].seat != -1) continue;
    put(rows[rank - 1], seat);
    placed[seat] = true;
  }
  for (int seat = 0; seat < 4; ++seat) {
    if (placed[seat]) continue;
    put(*std::ranges::find(rows, -1, &FinalRow::seat), seat);
  }
  return rows;
}

}  // namespace game
