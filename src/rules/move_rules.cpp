/*
 * Works out where tokens may go and whom they capture, with the board and room options taken from
 * `RoomRules` and no state kept between calls. `CanMove` and `GetPath` both step through
 * `NextSquare`, so the square that is checked and the squares that are passed agree. `IsSafe`,
 * `CanKill` and `CanBeKilled` judge a square without changing a token; `Land` is what changes
 * them. Ask `CanMove` first, since `GetPath` and `Land` do not test whether the move is legal.
 */
#include "rules/move_rules.h"

#include <algorithm>

namespace rules {
namespace {

// Bots ask the first three for every square that they think of, hence `inline`.

// No token can be captured there: safe squares, the home column and the goal.
inline bool IsSheltered(const TokenData& token, int square, const BoardShape& board) {
  // Comparing with the token's own column is enough, because it enters no other and the track is
  // numbered below it. Seat 1 of Ludo is sheltered from 58 up.
  return square >= board.GoalSquare[token.playerIndex] || board.IsSafeSquare(square);
}

inline int NextSquare(const BoardShape& board, int seat, int square, bool columnOpen) {
  if (square > board.TotalSquare) {
    // Seat 0 of Ludo has the column squares 53 to 57: 53 + 6 - 2 is 57, and the step from there
    // jumps to 99.
    bool isLast = square == board.GoalSquare[seat] + board.LastSquareToGoal - 2;
    return isLast ? board.GoalEnd : square + 1;
  }
  // Seat 0 of Ludo goes from 51 to 53 when the column is open. When it is closed, 51 leads to 52
  // and then to 1, for another lap.
  if (square == board.LastSquare[seat] && columnOpen) return board.GoalSquare[seat];
  return square == board.TotalSquare ? 1 : square + 1;
}

inline bool IsFriend(const TokenData& token, const TokenData& other, int partnerIndex) {
  return other.playerIndex == token.playerIndex || other.playerIndex == partnerIndex;
}

// A pair of any seat closes its square to single tokens, and to everyone's way past.
bool IsBlocked(int square, const BoardShape& board, TableTokens table) {
  return square <= board.TotalSquare && !board.IsSafeSquare(square) &&
         std::ranges::any_of(table, [&](const TokenData* token) {
           return token->position == square && token->doubled;
         });
}

// What becomes of a token on which another one lands.
TokenList Capture(TokenData& token, const RoomRules& room) {
  // The carried token has to enter the list before `RemovePartner` drops the link to it.
  TokenList captured = {&token};
  if (token.partner) captured.push_back(token.partner);
  token.SetPosition(0, room.board.GoalEnd);
  token.RemovePartner();
  return captured;
}

}  // namespace

int ArrowEnd(int seat, int square, const RoomRules& room) {
  if (!room.Has(Arrows)) return -1;
  const BoardShape& board = room.board;
  // A seat's own arrow starts two squares before its turn-off: 49 leads to 53 for seat 0. The
  // others, on 5, 18, 31 and 44, carry any seat one square on.
  if (square == board.LastSquare[seat] - 2) return board.GoalSquare[seat];
  return square > 0 && square < board.TotalSquare && square % 13 == 5 ? square + 1 : -1;
}

int CanMove(const TokenData& token, int num, const RoomRules& room, bool hasKilled,
            TableTokens table) {
  const BoardShape& board = room.board;
  int seat = token.playerIndex;
  if (token.state == TokenState::Goal || !token.IsActive() || num < 1) return -1;
  // Needs no test for blocks: first squares are safe, and `IsBlocked` is false on those.
  if (token.state == TokenState::Home) return num == 6 ? board.FirstSquare[seat] : -1;
  if (token.doubled && num % 2 != 0) return -1;

  bool columnOpen = room.IsColumnOpen(hasKilled), hasBlocks = room.Has(Pairs);
  int square = token.position;
  for (int steps = token.doubled ? num / 2 : num; steps > 0; --steps) {
    // The goal takes an exact count. From 57 in Ludo a 1 gives 99, while a 2 still has a step left
    // there and is refused.
    if (square == board.GoalEnd) return -1;
    square = NextSquare(board, seat, square, columnOpen);
    if (!hasBlocks || !IsBlocked(square, board, table)) continue;
    // A pair may end its move on a blocked square, which is what lets one pair capture another.
    if (steps > 1 || !token.doubled) return -1;
  }
  return square;
}

// `num` has to be a single die here, as `Path` holds six squares.
Path GetPath(const TokenData& token, int num, const RoomRules& room, bool hasKilled) {
  int seat = token.playerIndex;
  if (token.state == TokenState::Home) return {room.board.FirstSquare[seat]};
  bool columnOpen = room.IsColumnOpen(hasKilled);
  Path path;
  int square = token.position;
  for (int steps = token.doubled ? num / 2 : num; steps > 0; --steps) {
    square = NextSquare(room.board, seat, square, columnOpen);
    path.push_back(square);
  }
  return path;
}

bool IsSafe(const TokenData& token, int pathEnd, int partnerIndex, const RoomRules& room,
            TableTokens table) {
  return IsSheltered(token, pathEnd, room.board) ||
         std::ranges::any_of(table, [&](const TokenData* other) {
           return other->position == pathEnd && other != &token && other->IsActive() &&
                  IsFriend(token, *other, partnerIndex);
         });
}

bool CanKill(const TokenData& token, int pathEnd, int partnerIndex, const RoomRules& room,
             TableTokens table) {
  if (IsSheltered(token, pathEnd, room.board)) return false;
  // Exactly one, as in `Land`: two opponents on a square protect each other.
  return std::ranges::count_if(table, [&](const TokenData* other) {
           return other->position == pathEnd && other->IsActive() &&
                  !IsFriend(token, *other, partnerIndex);
         }) == 1;
}

bool CanBeKilled(const TokenData& token, int pathEnd, int partnerIndex, const RoomRules& room,
                 TableTokens table) {
  if (IsSafe(token, pathEnd, partnerIndex, room, table)) return false;
  int total = room.board.TotalSquare;
  // A pair falls only to another pair, which moves half of what it rolls.
  int reach = token.doubled ? 3 : 6;
  return std::ranges::any_of(table, [&](const TokenData* other) {
    if (IsFriend(token, *other, partnerIndex) || other->state != TokenState::Out ||
        other->position > total || (token.doubled && !other->doubled))
      return false;
    // Counts across the end of the track: an opponent on 50 is (2 - 50 + 52) % 52 = 4 squares
    // behind square 2 in Ludo.
    int distance = (pathEnd - other->position + total) % total;
    if (distance == 0 || distance > reach) return false;
    // `CanMove` rules out opponents whose way a pair blocks. An attacking pair needs twice the
    // distance, so 3 squares take a 6.
    return CanMove(*other, token.doubled ? 2 * distance : distance, room, true, table) != -1;
  });
}

TokenList Land(TokenData& token, int square, int partnerIndex, const RoomRules& room,
               TableTokens table) {
  // Comes first because the state is read right after it: a token that is no longer on the track
  // neither pairs nor captures.
  token.SetPosition(square, room.board.GoalEnd);
  if (token.state != TokenState::Out) return {};
  if (IsSheltered(token, square, room.board)) {
    if (token.partner) token.RemovePartner();
    return {};
  }

  TokenData* opponent = nullptr;
  TokenData* mate = nullptr;
  int opponents = 0;
  for (TokenData* other : table) {
    if (other->position != square || other == &token || !other->IsActive()) continue;
    if (!IsFriend(token, *other, partnerIndex)) {
      opponent = other;
      ++opponents;
    } else if (other->playerIndex == token.playerIndex && !other->doubled && !mate) {
      // Tokens of the partner's seat are spared but never paired with; only a single token of the
      // same seat is.
      mate = other;
    }
  }
  if (room.Has(Pairs) && mate && !token.doubled) token.SetPartner(*mate);
  // Several protect each other.
  return opponents == 1 ? Capture(*opponent, room) : TokenList{};
}

}  // namespace rules
