#pragma once

#include <span>

#include "rules/moves.h"

namespace rules {

// What the rules tell every board to show. Used as it is, it shows nothing: a table whose screen is
// gone goes on without one.
class BoardView {
 public:
  virtual ~BoardView() = default;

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
