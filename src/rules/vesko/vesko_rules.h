#pragma once

#include <span>

#include "rules/moves.h"
#include "rules/records.h"

// The rules of Vesko as plain functions over tokens: the two boards, legal moves, captures.
// A token's squares: 0 is home, then come the track, the seats' home columns and the goal.
namespace rules::vesko {

// One of the two boards. Lists by seat: where tokens enter the track, where they leave it, the
// first square of the home column.
struct Board {
  int totalSquare;
  int lastSquareToGoal;
  int goalEnd;
  int safeEvery;  // the first square is safe, and each that lies this many steps on
  int firstSquare[4];
  int lastSquare[4];
  int goalSquare[4];

  bool IsSafeSquare(int square) const;
};

inline constexpr Board ShortBoard = {
    .totalSquare = 40,
    .lastSquareToGoal = 5,
    .goalEnd = 99,
    .safeEvery = 5,
    .firstSquare = {1, 11, 21, 31},
    .lastSquare = {36, 6, 16, 26},
    .goalSquare = {41, 45, 49, 53},
};

inline constexpr Board LongBoard = {
    .totalSquare = 80,
    .lastSquareToGoal = 10,
    .goalEnd = 199,
    .safeEvery = 10,
    .firstSquare = {1, 21, 41, 61},
    .lastSquare = {71, 11, 31, 51},
    .goalSquare = {81, 90, 99, 108},
};

// Rooms that Vesko does not know are played as `Classic`.
constexpr const Board& BoardOf(RoomType room) {
  return room == RoomType::VeskoLong ? LongBoard : ShortBoard;
}

// Whether the seat's tokens turn into their home column. Two rooms ask for a capture first.
constexpr bool IsColumnOpen(RoomType room, bool hasKilled) {
  return hasKilled || (room != RoomType::Quick && room != RoomType::VeskoLong);
}

// The tokens of the whole table.
using TableTokens = std::span<TokenData* const>;

// The square that `num` takes the token to, or -1 when the move is not allowed. `num` can be the
// sum of several dice.
int CanMove(const TokenData& token, int num, RoomType room, bool hasKilled);
// The squares that an allowed move of one die passes, the last one included.
Path GetPath(const TokenData& token, int num, RoomType room, bool hasKilled);

// A token of any seat is a friend if it is of the token's own seat or of `partnerIndex`.
bool IsSafe(const TokenData& token, int pathEnd, int partnerIndex, RoomType room,
            TableTokens table);
// The opponent that a token landing there sends home, or none: two of them protect each other.
TokenData* FindVictim(const TokenData& token, int pathEnd, int partnerIndex, RoomType room,
                      TableTokens table);
// Whether an opponent stands so near behind the square that one die could take it there.
bool CanBeKilled(const TokenData& token, int pathEnd, int partnerIndex, RoomType room,
                 TableTokens table);

}  // namespace rules::vesko
