/*
 * Plays the part of the board for a table in tests: it draws nothing, waits about as long as moves
 * and rolls would take, and taps legal choices drawn from a seeded generator. Requests from the
 * table and the rules plan a step in game time, and that step reports back to the game engine.
 * Steps cannot be taken off the schedule, so each remembers a counter from when it was planned and
 * does nothing if the counter has moved on.
 */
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

  // 0 is never, 1 is each time, 5 is about one window in five.
  int undoEvery = 0;  // takes back one roll in so many
  bool plays = true;  // whether the player does anything

  // What the table asked for, for tests that look.
  std::vector<std::string> log;
  bool keepLog = false;

  // --- From the table ---
  void Initialize() override {
    Stop();
    Log("Initialize");
  }
  void StartGame(int index) override { StartTurn(index, table_.gameData->timeLeft); }
  void SwitchTurn(int index, int) override { StartTurn(index, table_.gameData->timeLeft); }
  // A turn taken up again may still have rolled dice to use, and then no new tap on the dice is
  // planned.
  void ReStartTurn(int index) override {
    StartTurn(index, table_.gameData->timeLeft,
              table_.gameData->GetPlayer(index) &&
                  table_.gameData->GetPlayer(index)->rolledDices.empty());
  }
  void RollDice(int index, int numDices, std::span<const int>) override {
    Later(0.7f, [this, index, numDices] {
      // The time left is read when the roll ends, not when it begins.
      table_.gameEngine->RollComplete(index, numDices, TimeLeft());
    });
  }
  void NewMessage(std::string_view message, int index) override {
    Log("says " + std::to_string(index) + " " + std::string(message));
  }
  void NewEmoji(int id, int index) override {
    Log("emoji " + std::to_string(index) + " " + std::to_string(id));
  }
  void PlayerQuit(int index) override { Log("quit " + std::to_string(index)); }
  void ShowGameendAnimation(int, bool, std::span<const int32_t>,
                            std::function<void()> done) override {
    // Stops before done is called: done may plan new steps, and a later stop would cancel those
    // too.
    Stop();
    if (done) done();
  }

  // --- From the rules ---
  void EnableDiceRoll(int index) override { StartTurn(index, table_.gameData->turnTime); }
  void EndTurn(int) override { Stop(); }
  void DeActivateTokens(int) override { ++taps_; }
  void DeActivateDice(int) override { ++taps_; }
  bool IsUndoActive() override { return undoWindow_; }
  void StopUndo() override { undoWindow_ = false; }
  void EnableUndo(int, float, float totalTime) override {
    undoWindow_ = true;
    // The test for more than 0 comes first, as Chance divides by its argument.
    bool takesBack = undoEvery > 0 && Chance(undoEvery) == 0;
    Later(takesBack ? totalTime / 2 : totalTime, [this, takesBack] {
      // The window is closed in the same step that reads it, so it is shut by the time the engine
      // handles the undo. After StopUndo nothing is reported.
      if (std::exchange(undoWindow_, false)) table_.gameEngine->Undo(takesBack);
    });
  }
  void ActivateTokens(int, const rules::ActiveTokens& active) override { TapOneOf(active); }
  void EnableToken(int, int tokenIndex, const rules::Moves& moves) override {
    TapOneOf({{tokenIndex, moves}});
  }
  void MoveToken(int index, rules::TokenData& token, rules::TokenData*,
                 std::span<rules::TokenData* const>, int, int, std::span<const int> path,
                 int) override {
    // A path of four squares takes 0.6 seconds. The index is copied, since the reference to the
    // token may not be valid by then.
    Later(0.15f * static_cast<float>(path.size()),
          [this, index, id = token.index] { table_.gameEngine->TokenMoved(index, id); });
  }
  void MoveToken(int index, rules::TokenData& token, int, int, std::span<const int> path,
                 std::span<const rules::Ride>, std::span<const rules::Ride>) override {
    Later(0.15f * static_cast<float>(path.size()), [this, index, id = token.index] {
      // On this board the queue is opened again before the engine hears that the move is over.
      table_.readQueue = true;
      table_.gameEngine->TokenMoved(index, id);
    });
  }

 private:
  void Log(std::string what) {
    if (keepLog) log.push_back(std::move(what));
  }
  int Chance(int among) { return static_cast<int>(random_() % static_cast<uint32_t>(among)); }

  // Everything that was going on is over.
  void Stop() {
    ++shown_;
    ++taps_;
    undoWindow_ = false;
  }
  void Later(float seconds, std::function<void()> step) {
    table_.RunInGame(seconds, [this, shown = shown_, step = std::move(step)] {
      if (shown == shown_) step();
    });
  }
  // A tap has to pass two checks: Later drops it when everything has stopped, and the number here
  // drops it when a newer tap was planned or the dice or tokens were switched off.
  void Tap(std::function<void()> step) {
    if (!plays) return;
    Later(0.5f, [this, taps = ++taps_, step = std::move(step)] {
      if (taps == taps_) step();
    });
  }

  float TimeLeft() const { return static_cast<float>(turnEnds_ - World::Current()->Now()); }
  void StartTurn(int index, float time, bool canRoll = true) {
    turnEnds_ = World::Current()->Now() + time;
    const rules::PlayerData* player = table_.gameData->GetPlayer(index);
    if (!player) return;
    if (time > 0) {
      table_.RunInTurn(time, [this, index, ends = turnEnds_] {
        // Comparing doubles exactly works here, as both are copies of one value unless a later
        // turn has set a new end. An old time limit therefore cannot end the turn that follows.
        if (ends == turnEnds_) table_.gameEngine->TimeUp(index);
      });
    }
    // A bot's roll is left to the AI.
    if (player->playerType == rules::PlayerType::Bot && table_.gameAI)
      table_.gameAI->RollDice(index);
    // canRoll is tested first, so EnableRoll is not even called while rolled dice are waiting.
    if (canRoll && player->EnableRoll()) Tap([this, index] { TapDice(index); });
  }
  void TapDice(int index) {
    int numDices = table_.gameConfiguration->GetNumDices();
    auto rolled = table_.gameEngine->DiceClicked(index, numDices);
    // With no values returned there is no roll to show.
    if (!rolled.empty()) RollDice(index, numDices, rolled);
  }
  void TapOneOf(const rules::ActiveTokens& active) {
    if (active.empty()) return;
    const rules::MovableToken& token = active[Chance(static_cast<int>(active.size()))];
    // The token has to bring at least one move, for Chance cannot choose among none.
    const rules::Move& move = token.moves[Chance(static_cast<int>(token.moves.size()))];
    // Copies the two numbers, as the list of tokens may be gone half a second later.
    Tap([this, id = token.tokenIndex, num = move.num] {
      table_.gameEngine->TokenClicked(table_.gameData->activeIndex, id, num);
    });
  }

  // Not owned: the table has to outlive the board.
  Table& table_;
  std::mt19937 random_;
  int shown_ = 0;  // changes when everything stops
  int taps_ = 0;   // changes when a tap would no longer hit
  bool undoWindow_ = false;
  double turnEnds_ = 0;
};

}  // namespace game
