#pragma once

#include "rules/game_engine.h"
#include "rules/snake/snake_rules.h"

namespace rules {

// Snakes and Ladders: one token per seat, which moves by itself after the roll. The server hands
// out the turns and ends the game.
class SnakeEngine : public GameEngine {
 public:
  using GameEngine::GameEngine;

  void RollComplete(int index, int numDices, float timeLeft) override;
  void TokenClicked(int index, int tokenIndex, int num) override;
  void TokenMoved(int index, int tokenIndex) override;
  // What the server says next is read again, whatever the player had yet to do.
  void TimeUp(int /*index*/) override { table_.readQueue = true; }
  void Undo(bool undo) override;
  // Accepts every received move without moving: each client does that when it sees the roll.
  bool MoveToken(int index, int tokenIndex, int num, int start) override;
  void ReStartTurn(int index) override;

  // The number of steps, not an end square.
  int CanMove(const TokenData& token, int num, bool hasKilled) const override;
  bool CanKill(const TokenData&, int, int) const override { return false; }
  bool CanBeKilled(const TokenData&, int, int) const override { return false; }
  bool IsSafe(const TokenData&, int, int) const override { return true; }

  void MoveAllTokenToHome(PlayerData& /*player*/) override {}
  void SetOfflineranks(int /*playerIndex*/) override {}

 protected:
  BoardView& View() const override { return SnakeBoard(); }
  void GiveRoll(PlayerData& player) override { player.SetState(PlayerState::DiceRoll); }
  void CheckTurn(int index) override;
  void SwitchTurn() override {}

 private:
  SnakeBoardView& SnakeBoard() const;
  // Moves the seat's token by everything it rolled.
  void Travel(PlayerData& player);
};

}  // namespace rules
