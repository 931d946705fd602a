#pragma once

#include <span>

#include "rules/moves.h"
#include "rules/player_data.h"

// The rules of Ludo as plain functions over tokens: the shape of the board, legal moves, captures.
// A token's squares: 0 is home, 1 to 52 the track, then the seat's home column and the goal.
namespace rules::ludo {

constexpr int TotalSquare = 52;
constexpr int LastSquareToGoal = 6;
constexpr int GoalEnd = 99;

// By seat: where tokens enter the track, where they leave it, the first square of the home column.
constexpr int FirstSquare[] = {1, 14, 27, 40};
constexpr int LastSquare[] = {51, 12, 25, 38};
constexpr int GoalSquare[] = {53, 58, 63, 68};

// The tokens of the whole table.
using TableTokens = std::span<TokenData* const>;

bool IsSafeSquare(int square);
// The end of the arrow that starts on the square for this seat, or -1.
int ArrowEnd(int seat, int square);
bool HasArrows(RoomType room);
// Whether the seat's tokens turn into their home column. Two rooms ask for a capture first.
bool IsColumnOpen(RoomType room, bool hasKilled);

// The square that `num` takes the token to, or -1 when the move is not allowed.
int CanMove(const TokenData& token, int num, RoomType room, bool hasKilled, TableTokens table);
// The squares that an allowed move passes, the last one included.
Path GetPath(const TokenData& token, int num, RoomType room, bool hasKilled);

// Whether a token of any seat is a friend: of the token's own seat or of `partnerIndex`.
bool IsSafe(const TokenData& token, int pathEnd, int partnerIndex, TableTokens table);
bool CanKill(const TokenData& token, int pathEnd, int partnerIndex, TableTokens table);
bool CanBeKilled(const TokenData& token, int pathEnd, int partnerIndex, RoomType room,
                 TableTokens table);

// Puts the token on a square: pairs form and split, opponents are sent home. The result is the
// captured tokens.
TokenList Land(TokenData& token, int square, int partnerIndex, RoomType room, TableTokens table);

}  // namespace rules::ludo
