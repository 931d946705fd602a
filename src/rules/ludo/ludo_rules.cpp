/*
 * The movement rules of Ludo as functions over one token and the table's tokens. `CanMove` decides
 * whether a number can be played and where it ends, `GetPath` lists the squares on the way, and
 * `Land` is the one function here that changes tokens. `NextSquare` is the single step under both
 * `CanMove` and `GetPath`, which keeps the checked move and the shown path the same.
 */
#include "rules/ludo/ludo_rules.h"

#include <algorithm>

namespace rules::ludo {
namespace {

bool IsInColumn(const TokenData& token, int square) {
  return square >= GoalSquare[token.playerIndex];
}

// No token can be captured there.
bool IsSheltered(const TokenData& token, int square) {
  return IsSafeSquare(square) || IsInColumn(token, square);
}

int NextSquare(int seat, int square, bool columnOpen) {
  // With the column closed the token walks past its last square and goes round the track again.
  if (square == LastSquare[seat] && columnOpen) return GoalSquare[seat];
  if (square == GoalSquare[seat] + LastSquareToGoal - 2) return GoalEnd;
  return square == TotalSquare ? 1 : square + 1;
}

bool IsFriend(const TokenData& token, const TokenData& other, int partnerIndex) {
  // Without teams `partnerIndex` is the token's own seat, and the second test adds nothing.
  return other.playerIndex == token.playerIndex || other.playerIndex == partnerIndex;
}

// Other pieces of the token's side on the square.
bool IsProtected(const TokenData& token, int square, int partnerIndex, TableTokens table) {
  return std::ranges::any_of(table, [&](const TokenData* other) {
    return other->position == square && other != &token && other->IsActive() &&
           IsFriend(token, *other, partnerIndex);
  });
}

// A pair of any seat closes its square to single tokens, and to everyone's way past.
bool IsBlocked(int square, TableTokens table) {
  return !IsSafeSquare(square) && std::ranges::any_of(table, [&](const TokenData* token) {
    return token->position == square && token->doubled;
  });
}

}  // namespace

bool IsSafeSquare(int square) {
  // The entry squares and the squares eight steps after them.
  int step = square % 13;
  // On the track, 14 and 22 are safe as they leave 1 and 9, while 20 leaves 7. Home at 0 and
  // numbers above `TotalSquare` do not count.
  return square > 0 && square <= TotalSquare && (step == 1 || step == 9);
}

int ArrowEnd(int seat, int square) {
  // The seat's own arrow into its column is tested first. The others lead one square on, for
  // example from 18 to 19.
  if (square == LastSquare[seat] - 2) return GoalSquare[seat];
  return square > 0 && square < TotalSquare && square % 13 == 5 ? square + 1 : -1;
}

bool HasArrows(RoomType room) { return room == RoomType::Arrow || room == RoomType::QuickArrow; }

bool IsColumnOpen(RoomType room, bool hasKilled) {
  return hasKilled || (room != RoomType::QuickArrow && room != RoomType::QuickClassic);
}

int CanMove(const TokenData& token, int num, RoomType room, bool hasKilled, TableTokens table) {
  if (token.state == TokenState::Goal || !token.IsActive() || num < 1) return -1;
  // Only a six brings a token out, and it then stands on the entry square without further steps.
  if (token.state == TokenState::Home) return num == 6 ? FirstSquare[token.playerIndex] : -1;
  // A pair moves half the number, so odd ones are not playable: a 4 takes it two squares.
  if (token.doubled && num % 2 != 0) return -1;

  bool columnOpen = IsColumnOpen(room, hasKilled);
  int square = token.position;
  for (int steps = token.doubled ? num / 2 : num; steps > 0; --steps) {
    // The goal needs an exact number; steps left over make the move impossible.
    if (square == GoalEnd) return -1;
    square = NextSquare(token.playerIndex, square, columnOpen);
    if (room != RoomType::Master || square > TotalSquare || !IsBlocked(square, table)) continue;
    // Only a pair may end its move on a blocked square. For a pair with a 4, a block on the first
    // square stops it, one on the second does not.
    if (steps > 1 || !token.doubled) return -1;
  }
  return square;
}

// Checks nothing itself: the number must have passed `CanMove` with the same room and `hasKilled`.
Path GetPath(const TokenData& token, int num, RoomType room, bool hasKilled) {
  if (token.state == TokenState::Home) return {FirstSquare[token.playerIndex]};
  bool columnOpen = IsColumnOpen(room, hasKilled);
  Path path;
  int square = token.position;
  for (int steps = token.doubled ? num / 2 : num; steps > 0; --steps) {
    square = NextSquare(token.playerIndex, square, columnOpen);
    path.push_back(square);
  }
  return path;
}

bool IsSafe(const TokenData& token, int pathEnd, int partnerIndex, TableTokens table) {
  return IsSheltered(token, pathEnd) || IsProtected(token, pathEnd, partnerIndex, table);
}

bool CanKill(const TokenData& token, int pathEnd, int partnerIndex, TableTokens table) {
  if (IsSheltered(token, pathEnd)) return false;
  return std::ranges::count_if(table, [&](const TokenData* other) {
           return other->position == pathEnd && other->IsActive() &&
                  !IsFriend(token, *other, partnerIndex);
         }) == 1;
}

bool CanBeKilled(const TokenData& token, int pathEnd, int partnerIndex, RoomType room,
                 TableTokens table) {
  if (IsSafe(token, pathEnd, partnerIndex, table)) return false;
  // A pair falls only to another pair, which moves half of what it rolls.
  int reach = token.doubled ? 3 : 6;
  return std::ranges::any_of(table, [&](const TokenData* other) {
    if (IsFriend(token, *other, partnerIndex) || other->state != TokenState::Out ||
        other->position > TotalSquare || (token.doubled && !other->doubled))
      return false;
    // Counts forward around the track: an opponent on `TotalSquare - 1` is 3 steps from square 2.
    int distance = (pathEnd - other->position + TotalSquare) % TotalSquare;
    if (distance == 0 || distance > reach) return false;
    // Half of the roll is what a pair moves, so a distance of 3 is tested as a 6.
    return CanMove(*other, token.doubled ? 2 * distance : distance, room, true, table) != -1;
  });
}

TokenList Land(TokenData& token, int square, int partnerIndex, RoomType room, TableTokens table) {
  TokenList captured;
  // The position is set first because the new state decides the rest: a token that reached the
  // goal captures nothing.
  token.SetPosition(square, GoalEnd);
  if (token.state != TokenState::Out) return captured;
  if (IsSheltered(token, square)) {
    // Pairs do not last on sheltered squares, where tokens stand singly.
    if (token.partner) token.RemovePartner();
    return captured;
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
      mate = other;
    }
  }
  // Only two single tokens of the same seat pair up, and only in this room; a team partner's token
  // is a friend but does not join.
  if (room == RoomType::Master && mate && !token.doubled) token.SetPartner(*mate);
  if (opponents != 1) return captured;

  captured.push_back(opponent);
  // The partner is listed while the link can still be read, before `RemovePartner` below.
  if (opponent->partner) captured.push_back(opponent->partner);
  opponent->SetPosition(0, GoalEnd);
  opponent->RemovePartner();
  return captured;
}

}  // namespace rules::ludo
