/*
 * Tells the general bot when a Ludo seat is due a six and what its moves add up to.
 */
#include "rules/ludo/ludo_ai.h"

#include <numeric>

namespace rules {

bool LudoAI::OwesSix(const PlayerData& player, const wire::List<int32_t>& /*dices*/) const {
  return HasWaitedForSix(player);
}

int LudoAI::CombinedRoll(const PlayerData& /*player*/, const Moves& moves) const {
  // Moves by 6 and 3 give 9, while a single move combines nothing.
  if (moves.size() < 2) return 0;
  return std::accumulate(moves.begin(), moves.end(), 0,
                         [](int sum, const Move& move) { return sum + move.num; });
}

}  // namespace rules
