#pragma once

#include "rules/game_engine.h"
#include "rules/vesko/vesko_rules.h"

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
  bool MoveToken(int index, int tokenIndex, int num, int start) override;
  void ReStartTurn(int index) override;

  int CanMove(const TokenData& token, int num, bool hasKilled) const override;
  bool CanKill(const TokenData& token, int pathEnd, int partnerIndex) const override {
    return FindVictim(token, pathEnd, partnerIndex);
  }
  bool CanBeKilled(const TokenData& token, int pathEnd, int partnerIndex) const override;
  bool IsSafe(const TokenData& token, int pathEnd, int partnerIndex) const override;

  int GetFirstSquareForIndex(int index) const override { return Shape().firstSquare[index]; }
  int GetLastSquareForIndex(int index) const override { return Shape().lastSquare[index]; }
  int GetGoalSquareForIndex(int index) const override { return Shape().goalSquare[index]; }
  int GetTotalSquare() const override { return Shape().totalSquare; }
  int GetLastSquareToGoal() const override { return Shape().lastSquareToGoal; }
  int GetGoalEnd() const override { return Shape().goalEnd; }
  bool IsColumnOpen(bool hasKilled) const override {
    return vesko::IsColumnOpen(roomType_, hasKilled);
  }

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
  const vesko::Board& Shape() const { return vesko::BoardOf(roomType_); }
  TokenData* FindVictim(const TokenData& token, int pathEnd, int partnerIndex) const;
  // The next move, else the owed roll, else the next turn.
  void GoOn(PlayerData& player);
};

}  // namespace rules
