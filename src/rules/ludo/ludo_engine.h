#pragma once

#include "rules/game_engine.h"
#include "rules/ludo/ludo_rules.h"

namespace rules {

// Ludo in all its rooms: one die, a six rolls again at once, as does a capture, a goal or an arrow.
class LudoEngine : public GameEngine {
 public:
  using GameEngine::GameEngine;

  void Initialize() override;

  void RollComplete(int index, int numDices, float timeLeft) override;
  void TokenClicked(int index, int tokenIndex, int num) override;
  void Undo(bool undo) override;
  bool MoveToken(int index, int tokenIndex, int num, int start) override;
  void ReStartTurn(int index) override;

  int CanMove(const TokenData& token, int num, bool hasKilled) const override;
  bool CanKill(const TokenData& token, int pathEnd, int partnerIndex) const override;
  bool CanBeKilled(const TokenData& token, int pathEnd, int partnerIndex) const override;
  bool IsSafe(const TokenData& token, int pathEnd, int partnerIndex) const override;

  int GetFirstSquareForIndex(int index) const override { return ludo::FirstSquare[index]; }
  int GetLastSquareForIndex(int index) const override { return ludo::LastSquare[index]; }
  int GetGoalSquareForIndex(int index) const override { return ludo::GoalSquare[index]; }
  int GetTotalSquare() const override { return ludo::TotalSquare; }
  int GetLastSquareToGoal() const override { return ludo::LastSquareToGoal; }
  int GetGoalEnd() const override { return ludo::GoalEnd; }
  bool IsColumnOpen(bool hasKilled) const override {
    return ludo::IsColumnOpen(roomType_, hasKilled);
  }
  int LandedOnArrow(int index, int position) const override {
    return ludo::ArrowEnd(index, position);
  }

 protected:
  void GiveRoll(PlayerData& player) override { player.SetState(PlayerState::DiceRoll); }
  void CheckTurn(int index) override;

 private:
  void EnableDice(PlayerData& player);
  // Whether a received move repeats one that was forced and made here already.
  bool IsAlreadyPlayed(const rules::TokenMove& move);
  // Where an arrow takes a token that lands on the square, or -1.
  int FollowArrow(const PlayerData& mover, int square) const;

  std::vector<rules::TokenMove> playedMoves_;  // of other devices, since the last roll
};

}  // namespace rules
