#pragma once

#include <functional>
#include <span>
#include <string_view>

#include "rules/moves.h"

namespace rules {

// What every board shows. Used as it is, it shows nothing: a table whose screen is gone goes on
// without one. Seats are told by their numbers, because a room answer makes all players anew.
class BoardView {
 public:
  virtual ~BoardView() = default;

  // --- From the table, as its messages come; the model has changed already ---

  // Lays the whole table out from the model: at every join, start and room check. Whatever was
  // going on is over.
  virtual void Initialize() {}
  // A seat is taken or left while the table still waits. `canStart` is whether the host may start.
  virtual void AddPlayer(int /*index*/, bool /*canStart*/) {}
  virtual void RemovePlayer(int /*index*/, bool /*canStart*/) {}
  // A player left the running game.
  virtual void PlayerQuit(int /*index*/) {}

  // The first turn, the next turn, and a turn that goes on after the table was rebuilt.
  virtual void StartGame(int /*index*/) {}
  virtual void SwitchTurn(int /*index*/, int /*lastIndex*/) {}
  virtual void ReStartTurn(int /*index*/) {}
  // The values of a roll; the player's own dice have been rolling since the tap. When they lie
  // still, the seat calls `GameEngine::RollComplete`.
  virtual void RollDice(int /*index*/, int /*numDices*/, std::span<const int> /*values*/) {}
  // The person plays their own seat again.
  virtual void TurnAutoOffAck(int /*index*/) {}

  virtual void NewEmoji(int /*id*/, int /*index*/) {}
  virtual void NewMessage(std::string_view /*message*/, int /*index*/) {}
  virtual void NewGift(std::string_view /*giftId*/, int /*index*/, int /*targetIndex*/) {}
  virtual void ResetGifts() {}

  // The banner at the end: 0 for a win and 1 for a loss, or for somebody who watches the winner's
  // seat. Runs `done` once, when it has been seen. Missing ranks are empty.
  virtual void ShowGameendAnimation(int /*index*/, bool /*showWinLossToast*/,
                                    std::span<const int32_t> /*ranks*/,
                                    std::function<void()> done) {
    if (done) done();
  }

  // --- From the rules ---

  // The seat may roll (again).
  virtual void EnableDiceRoll(int /*index*/) {}
  virtual void DeActivateDice(int /*index*/) {}
  virtual void EndTurn(int /*index*/) {}

  // The window in which the player can take a roll back.
  virtual bool IsUndoActive() { return false; }
  virtual void EnableUndo(int /*gemCost*/, float /*timeLeft*/, float /*totalTime*/) {}
  virtual void StopUndo() {}
  virtual void UndoDice(int /*index*/, int /*numDices*/) {}
  virtual void UpdateUndoLeft(int /*count*/) {}
};

// The board of Ludo and Vesko.
class GameBoardView : public BoardView {
 public:
  // Makes tokens of seat `index` tappable.
  virtual void ActivateTokens(int /*index*/, const ActiveTokens& /*activeTokens*/) {}
  virtual void EnableToken(int /*playerIndex*/, int /*tokenIndex*/, const Moves& /*moves*/) {}
  virtual void DeActivateTokens(int /*index*/) {}
  // Shows a move that the model has already made, then calls `GameEngine::TokenMoved(index, ...)`.
  // `partner` is the token it carried, if any; `arrowEnd` is -1 without an arrow. The lists hold
  // only during the call.
  virtual void MoveToken(int /*index*/, TokenData& /*token*/, TokenData* /*partner*/,
                         std::span<TokenData* const> /*killed*/, int /*num*/, int /*start*/,
                         std::span<const int> /*path*/, int /*arrowEnd*/) {}
};

// A slide down a snake or a climb up a ladder.
struct Ride {
  int end;
  int start;
  bool operator==(const Ride&) const = default;
};

// The board of Snakes and Ladders.
class SnakeBoardView : public BoardView {
 public:
  // Shows a move along `path`, then sets `TableContext::readQueue`. A square is reached by a ride
  // when `IsRide` says so. The lists hold only during the call.
  virtual void MoveToken(int /*index*/, TokenData& /*token*/, int /*num*/, int /*start*/,
                         std::span<const int> /*path*/, std::span<const Ride> /*snakes*/,
                         std::span<const Ride> /*ladders*/) {}
};

}  // namespace rules
