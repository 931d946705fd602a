/*
 * Adapts the shared bot to rolls of two dice, with its own rules for owed sixes and for adding
 * dice up.
 */
#pragma once

#include "rules/game_ai.h"

namespace rules {

// The bot of Vesko tables.
class VeskoAI : public GameAI {
 public:
  using GameAI::GameAI;

 protected:
  int NumDices() const override { return 2; }
  bool OwesSix(const PlayerData& player, const wire::List<int32_t>& dices) const override;
  // Needs at least one move, as it reads the last; 0 means the sum equals that move's number.
  int CombinedRoll(const PlayerData& player, const Moves& moves) const override;
};

}  // namespace rules
