/*
 * Walks tokens square by square over one of two boards and judges the squares they end on. CanMove
 * and GetPath both step with NextSquare, so a move and its path follow the same way. IsSafe,
 * FindVictim and CanBeKilled combine shelter and friendship with the positions of the whole table.
 * None of them changes a token; carrying out a move or capture is up to the caller.
 */
#include "rules/vesko/vesko_rules.h"

#include <algorithm>

namespace rules::vesko {
namespace {

bool IsFriend(const TokenData& token, const TokenData& other, int partnerIndex) {
  return other.playerIndex == token.playerIndex || other.playerIndex == partnerIndex;
}

// No token can be captured there: safe squares, the home column and the goal.
bool IsSheltered(const TokenData& token, int square, const Board& board) {
  // Home columns are numbered above the track and the goal above them all, so one comparison
  // covers both.
  return board.IsSafeSquare(square) || square >= board.goalSquare[token.playerIndex];
}

int NextSquare(const Board& board, int seat, int square, bool columnOpen) {
  // On the short board seat 1 goes from 6 to 45 when its column is open; otherwise it walks on to
  // 7 and round again.
  if (square == board.lastSquare[seat] && columnOpen) return board.goalSquare[seat];
  // The column has one square less than lastSquareToGoal: for seat 1 these are 45 to 48, and the
  // next step is the goal, 99.
  if (square == board.goalSquare[seat] + board.lastSquareToGoal - 2) return board.goalEnd;
  return square == board.totalSquare ? 1 : square + 1;
}

}  // namespace

bool Board::IsSafeSquare(int square) const {
  // On the short board these are 1, 6, 11 and so on to 36. The upper bound keeps out column
  // squares such as 41, which leave the same remainder.
  return square > 0 && square <= totalSquare && square % safeEvery == 1;
}

int CanMove(const TokenData& token, int num, RoomType room, bool hasKilled) {
  const Board& board = BoardOf(room);
  int seat = token.playerIndex;
  if (num < 1) return -1;
  // The six is used up by entering; the token stands on its first square and goes no further.
  if (token.state == TokenState::Home) return num == 6 ? board.firstSquare[seat] : -1;

  bool columnOpen = IsColumnOpen(room, hasKilled);
  int square = token.position;
  for (; num > 0; --num) {
    // Checked before each step, so the goal needs an exact number: on the short board seat 0 gets
    // from 43 to 99 with a 2, and a 3 is refused. A token already there cannot move.
    if (square == board.goalEnd) return -1;
    square = NextSquare(board, seat, square, columnOpen);
  }
  return square;
}

Path GetPath(const TokenData& token, int num, RoomType room, bool hasKilled) {
  const Board& board = BoardOf(room);
  int seat = token.playerIndex;
  // Does not check the move, so CanMove must have allowed it first; a number too high would walk
  // past the goal.
  if (token.state == TokenState::Home) return {board.firstSquare[seat]};

  bool columnOpen = IsColumnOpen(room, hasKilled);
  Path path;
  int square = token.position;
  for (; num > 0; --num) {
    square = NextSquare(board, seat, square, columnOpen);
    path.push_back(square);
  }
  return path;
}

bool IsSafe(const TokenData& token, int pathEnd, int partnerIndex, RoomType room,
            TableTokens table) {
  return IsSheltered(token, pathEnd, BoardOf(room)) ||
         std::ranges::any_of(table, [&](const TokenData* other) {
           // The token itself is left out, or it would count as its own protection.
           return other->position == pathEnd && other != &token &&
                  IsFriend(token, *other, partnerIndex);
         });
}

TokenData* FindVictim(const TokenData& token, int pathEnd, int partnerIndex, RoomType room,
                      TableTokens table) {
  if (IsSheltered(token, pathEnd, BoardOf(room))) return nullptr;
  TokenData* victim = nullptr;
  for (TokenData* other : table) {
    if (other->position != pathEnd || IsFriend(token, *other, partnerIndex)) continue;
    // A second opponent on the square protects both, even if the two belong to different seats.
    if (victim) return nullptr;
    victim = other;
  }
  return victim;
}

bool CanBeKilled(const TokenData& token, int pathEnd, int partnerIndex, RoomType room,
                 TableTokens table) {
  if (IsSafe(token, pathEnd, partnerIndex, room, table)) return false;
  int total = BoardOf(room).totalSquare;
  return std::ranges::any_of(table, [&](const TokenData* other) {
    if (IsFriend(token, *other, partnerIndex) || other->state != TokenState::Out ||
        other->position > total)
      return false;
    // Adding the total lets the count run over the end of the track: from 38 to 3 on the short
    // board it is (3 - 38 + 40) % 40 = 5.
    int distance = (pathEnd - other->position + total) % total;
    return distance >= 1 && distance <= 6 && CanMove(*other, distance, room, true) != -1;
  });
}

}  // namespace rules::vesko
