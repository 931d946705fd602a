#pragma once

#include "rules/game_engine.h"

namespace rules {

// Vesko on its short and its long board: two dice a roll. A double, a capture or a goal owes the
// seat another roll, which comes when no die can be used any more.
class VeskoEngine : public GameEngine {
 public:
  using GameEngine::GameEngine;

  void Initialize() override;

  void RollComplete(int index, int numDices, float timeLeft) override;
  void TokenClicked(int index, int tokenIndex, int num) override;
  void Undo(bool undo) override;
  void ReStartTurn(int index) override;

 protected:
  // One more undo within the same roll needs one left of the allowance, too.
  bool HasUndoLeft(const PlayerData& player) const override {
    return player.undoCount < Data().maxUndoCount;
  }
  // Nobody is owed a six.
  wire::List<int32_t> DrawLocalDices(const PlayerData&) override { return DrawDices(table_); }
  void GiveRoll(PlayerData& player) override { player.rewardState = RewardState::DiceRollTurnEnd; }
  void CheckTurn(int index) override;

 private:
  // The next move, else the owed roll, else the next turn.
  void GoOn(PlayerData& player);
};

}  // namespace rules
