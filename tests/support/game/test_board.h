#pragma once

#include <functional>
#include <random>
#include <vector>

#include "rules/game_ai.h"
#include "table/table.h"

namespace game {

// A board that shows nothing, in the time that a real one takes, and a player who taps something
// legal. It serves all three games.
class TestBoard : public rules::GameBoardView, public rules::SnakeBoardView {
 public:
  explicit TestBoard(Table& table, uint32_t seed = 1) : table_(table), random_(seed) {}

  int undoEvery = 0;   // takes back one roll in so many
  bool plays = true;   // whether the player does anything
  bool races = false;  // with one pawn, as long as it can move: who does wins often

  // What the table asked for, for tests that look.
  std::vector<std::string> log;
  bool keepLog = false;

  // --- From the table ---
  void Initialize() override;
  void StartGame(int index) override;
  void SwitchTurn(int index, int) override;
  void ReStartTurn(int index) override;
  void RollDice(int index, int numDices, std::span<const int>) override;
  void NewMessage(std::string_view message, int index) override;
  void NewEmoji(int id, int index) override;
  void PlayerQuit(int index) override;
  void ShowGameendAnimation(int, bool, std::span<const int32_t>,
                            std::function<void()> done) override;

  // --- From the rules ---
  void EnableDiceRoll(int index) override;
  void EndTurn(int) override;
  void DeActivateTokens(int) override;
  void DeActivateDice(int) override;
  bool IsUndoActive() override;
  void StopUndo() override;
  void EnableUndo(int, float, float totalTime) override;
  void ActivateTokens(int, const rules::ActiveTokens& active) override;
  void EnableToken(int, int tokenIndex, const rules::Moves& moves) override;
  void MoveToken(int index, rules::TokenData& token, rules::TokenData*,
                 std::span<rules::TokenData* const>, int, int, std::span<const int> path,
                 int) override;
  void MoveToken(int index, rules::TokenData& token, int, int, std::span<const int> path,
                 std::span<const rules::Ride>, std::span<const rules::Ride>) override;

 private:
  void Log(std::string what);
  int Chance(int among);

  // Everything that was going on is over.
  void Stop();
  void Later(float seconds, std::function<void()> step);
  // The clock stands still meanwhile.
  void Show(float seconds, std::function<void()> done);
  void RunClock();
  void Tap(std::function<void()> step);

  float TimeLeft() const;
  void StartTurn(int index, float time, bool canRoll = true);
  void TapDice(int index);
  void TapOneOf(const rules::ActiveTokens& active);

  Table& table_;
  std::mt19937 random_;
  int shown_ = 0;   // changes when everything stops
  int taps_ = 0;    // changes when a tap would no longer hit
  int racer_ = -1;  // the pawn that was tapped last
  bool undoWindow_ = false;
  double turnEnds_ = 0;
};

}  // namespace game
