/*
 * Chooses the running game's board view: snakeBoard for Snakes and Ladders, gameBoard for other
 * types or without a configuration.
 */
#include "rules/table_context.h"

#include "rules/game_ai.h"

namespace rules {

// Defined here because the header only declares the types that its unique_ptr members have to
// delete.
TableContext::TableContext() = default;
TableContext::~TableContext() = default;

BoardView& TableContext::Board() const {
  static BoardView none;
  BoardView* board = gameBoard;
  if (gameConfiguration && gameConfiguration->gameType == GameType::SnakeAndLadder)
    board = snakeBoard;
  return board ? *board : none;
}

}  // namespace rules
