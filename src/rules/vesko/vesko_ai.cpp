#include "rules/vesko/vesko_ai.h"

#include <algorithm>

namespace rules {

bool VeskoAI::OwesSix(const PlayerData& player, const wire::List<int32_t>& dices) const {
  return player.lastOutOfHomeDice >= 6 && !HasSix(dices);
}

int VeskoAI::CombinedRoll(const PlayerData& player, const Moves& moves) const {
  // Two equal dice are one move of the token, but both count here.
  int sum = 0;
  for (int num : player.rolledDices) {
    if (std::ranges::find(moves, num, &Move::num) != moves.end()) sum += num;
  }
  return sum == moves.back().num ? 0 : sum;
}

}  // namespace rules
