#pragma once

#include "rules/fixed_list.h"
#include "rules/token_data.h"

namespace rules {

// A die value and the square that it takes a token to.
struct Move {
  int num = 0;
  int end = 0;
  bool operator==(const Move&) const = default;
};

// The legal moves of one token: each die value once, in the order rolled.
using Moves = FixedList<Move, 6>;

// One token that can move, with its moves.
struct MovableToken {
  int tokenIndex = 0;
  Moves moves;
  bool operator==(const MovableToken&) const = default;
};

// The tokens of one seat that can move, by token index.
using ActiveTokens = FixedList<MovableToken, 4>;

// Tokens of a whole table.
using TokenList = FixedList<TokenData*, 16>;

// The squares that one die takes a token through.
using Path = FixedList<int, 6>;

}  // namespace rules
