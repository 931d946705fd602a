#pragma once

#include <boost/container/static_vector.hpp>

#include "rules/token_data.h"

namespace rules {

// A die value and the square that it takes a token to.
struct Move {
  int num;
  int end;
  bool operator==(const Move&) const = default;
};

// The legal moves of one token: each die value once, in the order rolled.
using Moves = boost::container::static_vector<Move, 6>;

// One token that can move, with its moves.
struct MovableToken {
  int tokenIndex;
  Moves moves;
  bool operator==(const MovableToken&) const = default;
};

// The tokens of one seat that can move, by token index.
using ActiveTokens = boost::container::static_vector<MovableToken, 4>;

// Tokens of a whole table.
using TokenList = boost::container::static_vector<TokenData*, 16>;

// The squares that one die takes a token through.
using Path = boost::container::static_vector<int, 6>;

}  // namespace rules
