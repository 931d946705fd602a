/*
 * Stands in for a drawn board: what would be animated becomes a wait, after which
 * table_.gameEngine hears that it is over. StartTurn sets the clock and may tap the dice; TapDice,
 * TapOneOf and the two MoveToken functions carry the turn on from there. Delayed steps are not
 * cancelled. They copy shown_, taps_ or turnEnds_ when they are scheduled, and do nothing if that
 * number has changed since.
 */
#include "tests/support/game/test_board.h"

#include <algorithm>

namespace game {

void TestBoard::Initialize() {
  Stop();
  Log("Initialize");
}

void TestBoard::StartGame(int index) { StartTurn(index, table_.gameData->timeLeft); }

void TestBoard::SwitchTurn(int index, int) { StartTurn(index, table_.gameData->timeLeft); }

// When the player has already rolled, the clock starts again but no tap on the dice follows.
void TestBoard::ReStartTurn(int index) {
  StartTurn(
      index, table_.gameData->timeLeft,
      table_.gameData->GetPlayer(index) && table_.gameData->GetPlayer(index)->rolledDices.empty());
}

void TestBoard::RollDice(int index, int numDices, std::span<const int>) {
  // TimeLeft() is read once the dice lie still. Show has put off a running turn's end by the same
  // 0.7 s, so 10 s left at the throw are still 10 s then.
  Show(0.7f,
       [this, index, numDices] { table_.gameEngine->RollComplete(index, numDices, TimeLeft()); });
}

void TestBoard::NewMessage(std::string_view message, int index) {
  Log("says " + std::to_string(index) + " " + std::string(message));
}

void TestBoard::NewEmoji(int id, int index) {
  Log("emoji " + std::to_string(index) + " " + std::to_string(id));
}

void TestBoard::PlayerQuit(int index) { Log("quit " + std::to_string(index)); }

void TestBoard::ShowGameendAnimation(int, bool, std::span<const int32_t>,
                                     std::function<void()> done) {
  // Stop comes before done, or the steps that done schedules would be dropped along with the old
  // ones.
  Stop();
  if (done) done();
}

void TestBoard::EnableDiceRoll(int index) { StartTurn(index, table_.gameData->turnTime); }

void TestBoard::EndTurn(int) { Stop(); }

// Pawns and dice share taps_, so this drops a waiting tap on the dice, too.
void TestBoard::DeActivateTokens(int) { ++taps_; }

void TestBoard::DeActivateDice(int) { ++taps_; }

bool TestBoard::IsUndoActive() { return undoWindow_; }

void TestBoard::StopUndo() { undoWindow_ = false; }

void TestBoard::EnableUndo(int, float, float totalTime) {
  undoWindow_ = true;
  // With undoEvery at 4, about one window in four is taken back, halfway through; the others run
  // out after totalTime. Zero is ruled out first because Chance can't divide by it.
  bool takesBack = undoEvery > 0 && Chance(undoEvery) == 0;
  Later(takesBack ? totalTime / 2 : totalTime, [this, takesBack] {
    if (std::exchange(undoWindow_, false)) table_.gameEngine->Undo(takesBack);
  });
}

void TestBoard::ActivateTokens(int, const rules::ActiveTokens& active) { TapOneOf(active); }

void TestBoard::EnableToken(int, int tokenIndex, const rules::Moves& moves) {
  TapOneOf({{tokenIndex, moves}});
}

void TestBoard::MoveToken(int index, rules::TokenData& token, rules::TokenData*,
                          std::span<rules::TokenData* const>, int, int, std::span<const int> path,
                          int) {
  Show(0.15f * static_cast<float>(path.size()),
       [this, index, id = token.index] { table_.gameEngine->TokenMoved(index, id); });
}

void TestBoard::MoveToken(int index, rules::TokenData& token, int, int, std::span<const int> path,
                          std::span<const rules::Ride>, std::span<const rules::Ride>) {
  Show(0.15f * static_cast<float>(path.size()), [this, index, id = token.index] {
    table_.readQueue = true;
    table_.gameEngine->TokenMoved(index, id);
  });
}

void TestBoard::Log(std::string what) {
  if (keepLog) log.push_back(std::move(what));
}

// Gives 0 to among - 1, so among must be above zero. The same seed and the same calls give the
// same choices.
int TestBoard::Chance(int among) {
  return static_cast<int>(random_() % static_cast<uint32_t>(among));
}

void TestBoard::Stop() {
  ++shown_;
  ++taps_;
  undoWindow_ = false;
}

void TestBoard::Later(float seconds, std::function<void()> step) {
  table_.RunInGame(seconds, [this, shown = shown_, step = std::move(step)] {
    if (shown == shown_) step();
  });
}

void TestBoard::Show(float seconds, std::function<void()> done) {
  if (TimeLeft() > 0) {
    // With the end at 110 and 0.6 s to show, the end moves to 110.6. The clock set for 110 then
    // finds a different end and stays silent, which is why a new one has to run.
    turnEnds_ += seconds;
    RunClock();
  }
  Later(seconds, std::move(done));
}

void TestBoard::RunClock() {
  table_.RunInTurn(TimeLeft(), [this, ends = turnEnds_] {
    if (ends == turnEnds_) table_.gameEngine->TimeUp(table_.gameData->activeIndex);
  });
}

void TestBoard::Tap(std::function<void()> step) {
  if (!plays) return;
  // Counting up here makes an older waiting tap stale, so only the newest one hits.
  Later(0.5f, [this, taps = ++taps_, step = std::move(step)] {
    if (taps == taps_) step();
  });
}

float TestBoard::TimeLeft() const {
  return static_cast<float>(turnEnds_ - World::Current()->Now());
}

void TestBoard::StartTurn(int index, float time, bool canRoll) {
  turnEnds_ = World::Current()->Now() + time;
  const rules::PlayerData* player = table_.gameData->GetPlayer(index);
  if (!player) return;
  // A turn without time gets no clock, so no TimeUp comes from it.
  if (time > 0) RunClock();
  if (player->playerType == rules::PlayerType::Bot && table_.gameAI) table_.gameAI->RollDice(index);
  if (canRoll && player->EnableRoll()) Tap([this, index] { TapDice(index); });
}

void TestBoard::TapDice(int index) {
  int numDices = table_.gameConfiguration->GetNumDices();
  auto rolled = table_.gameEngine->DiceClicked(index, numDices);
  if (!rolled.empty()) RollDice(index, numDices, rolled);
}

void TestBoard::TapOneOf(const rules::ActiveTokens& active) {
  if (active.empty()) return;
  // racer_ is the pawn of the last tap, however it was chosen. If it can't move now, chance picks
  // another, which becomes the racer.
  auto racer = std::ranges::find(active, racer_, &rules::MovableToken::tokenIndex);
  const rules::MovableToken& token =
      races && racer != active.end() ? *racer : active[Chance(static_cast<int>(active.size()))];
  racer_ = token.tokenIndex;
  const rules::Move& move = token.moves[Chance(static_cast<int>(token.moves.size()))];
  // The numbers are copied because active is only borrowed for this call, and the tap comes half a
  // second later.
  Tap([this, id = token.tokenIndex, num = move.num] {
    table_.gameEngine->TokenClicked(table_.gameData->activeIndex, id, num);
  });
}

}  // namespace game
