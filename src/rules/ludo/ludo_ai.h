/*
 * Adapts the general bot to Ludo through three overrides: one die, when a six is due, and combined
 * moves.
 */
#pragma once

#include "rules/game_ai.h"

namespace rules {

// The bot of Ludo tables.
class LudoAI : public GameAI {
 public:
  using GameAI::GameAI;

 protected:
  int NumDices() const override { return 1; }
  bool OwesSix(const PlayerData& player, const wire::List<int32_t>& dices) const override;
  int CombinedRoll(const PlayerData& player, const Moves& moves) const override;
};

}  // namespace rules
