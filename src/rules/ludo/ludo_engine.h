#pragma once

#include "rules/game_engine.h"

namespace rules {

// Ludo in all its rooms: one die, a six rolls again at once, as does a capture, a goal or an arrow.
class LudoEngine : public GameEngine {
 public:
  using GameEngine::GameEngine;

  void Initialize() override;

  void RollComplete(int index, int numDices, float timeLeft) override;
  void TokenClicked(int index, int tokenIndex, int num) override;
  void Undo(bool undo) override;
  // A received move can repeat one that was forced and made here already.
  bool MoveToken(int index, int tokenIndex, int num, int start) override;
  void ReStartTurn(int index) override;

 protected:
  void GiveRoll(PlayerData& player) override { player.SetState(PlayerState::DiceRoll); }
  void CheckTurn(int index) override;

 private:
  void EnableDice(PlayerData& player);

  std::vector<rules::TokenMove> playedMoves_;  // of other devices, since the last roll
};

}  // namespace rules
