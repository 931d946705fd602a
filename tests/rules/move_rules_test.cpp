/*
 * Checks the move rules without a running table: the tests build tokens with TokenAt, take a
 * room's rules and hand both to CanMove, GetPath, IsSafe, CanKill and CanBeKilled. One test walks
 * a token of each seat around the boards in Rooms that have home columns to see that the board
 * numbers fit together. The others compare single moves and single squares on the Vesko boards
 * with worked cases.
 */
#include "rules/move_rules.h"

#include <gtest/gtest.h>

#include <set>
#include <vector>

namespace rules {
namespace {

const RoomRules& Vesko(RoomType room) { return RulesOf(GameType::Vesko, room); }

// SetPosition also derives the token's state from the square, which needs to know where this
// board's goal is.
TokenData TokenAt(int seat, int square, const RoomRules& room) {
  TokenData token{.playerIndex = seat};
  token.SetPosition(square, room.board.GoalEnd);
  return token;
}

TEST(Boards, EverySeatWalksOnceAroundAndHome) {
  for (const RoomRules& room : Rooms) {
    if (room.game == GameType::SnakeAndLadder) continue;
    const BoardShape& board = room.board;
    std::set<int> columns;
    for (int seat = 0; seat < 4; ++seat) {
      TokenData token = TokenAt(seat, board.FirstSquare[seat], room);
      std::set<int> seen;
      int safe = 0;
      // Walks one square at a time until SetPosition reports the goal. A square met twice would
      // mean an endless walk, so the ASSERT stops there.
      while (token.state != TokenState::Goal) {
        ASSERT_TRUE(seen.insert(token.position).second) << "seat " << seat << " walks in circles";
        safe += board.IsSafeSquare(token.position);
        if (token.position > board.TotalSquare) {
          EXPECT_TRUE(columns.insert(token.position).second) << "two seats share a column square";
        }
        // A capture is assumed, so that closed columns open, and the empty token list means that
        // nothing blocks the way.
        token.SetPosition(CanMove(token, 1, room, true, {}), board.GoalEnd);
      }
      // Counts the track squares of this seat, across the end of the numbering if need be. Seat 3
      // in Ludo enters on 40 and leaves after 38: 38 - 40 + 1 = -1, and with 52 squares that makes
      // 51.
      int around = board.LastSquare[seat] - board.FirstSquare[seat] + 1;
      if (around <= 0) around += board.TotalSquare;
      // The goal ends the loop before it is inserted, hence the - 1.
      EXPECT_EQ(seen.size(), around + board.LastSquareToGoal - 1);
      EXPECT_EQ(safe, 8);
    }
  }
}

// The Classic track has 40 squares, so seat 1 goes from 39 over 40 to 2. Seat 0 turns off after 36
// into 41 to 44, which makes 36 by 5 the goal and 36 by 6 too far.
TEST(VeskoMoves, EndWhereTheRulesSay) {
  const RoomRules &Classic = Vesko(RoomType::Classic), &Quick = Vesko(RoomType::Quick),
                  &Long = Vesko(RoomType::VeskoLong);
  struct {
    const char* what;
    const RoomRules& room;
    int seat, from, num;
    bool hasKilled;
    int end;
  } cases[] = {
      {"home with less than a six", Classic, 0, 0, 5, false, -1},
      {"home with a six", Classic, 2, 0, 6, false, 21},
      {"home with dice that sum to six and more", Classic, 2, 0, 12, false, -1},
      {"the goal", Classic, 0, 99, 1, true, -1},
      {"exactly into the goal", Classic, 0, 36, 5, false, 99},
      {"past the goal", Classic, 0, 36, 6, false, -1},
      {"past the goal from the column", Classic, 0, 44, 2, false, -1},
      {"into the column", Classic, 0, 36, 2, false, 42},
      {"around the corner of the track", Classic, 1, 39, 3, false, 2},
      {"closed column", Quick, 0, 36, 3, false, 39},
      {"column opened by a capture", Quick, 0, 36, 3, true, 43},
      {"past the entry of another seat", Quick, 0, 16, 3, true, 19},
      {"long: exactly into the goal", Long, 2, 31, 10, true, 199},
      {"long: past the goal", Long, 2, 31, 11, true, -1},
      {"long: closed column", Long, 2, 31, 10, false, 41},
      {"long: column square 99 is no goal", Long, 2, 99, 4, true, 103},
      {"unknown room plays as Classic", Vesko(RoomType::Arrow), 0, 36, 2, false, 42},
  };
  for (const auto& c : cases) {
    TokenData token = TokenAt(c.seat, c.from, c.room);
    EXPECT_EQ(CanMove(token, c.num, c.room, c.hasKilled, {}), c.end) << c.what;
    // GetPath is asked for allowed moves of a single die; sums such as 10 are left to CanMove.
    if (c.end != -1 && c.num <= 6) {
      EXPECT_EQ(GetPath(token, c.num, c.room, c.hasKilled).back(), c.end) << c.what;
    }
  }
  Path path = GetPath(TokenAt(1, 39, Classic), 3, Classic, false);
  EXPECT_EQ(path, (Path{40, 1, 2}));
}

// Seat 0 plays with seat 2 as partner where `partner` is 2.
TEST(VeskoDanger, CountsEveryTokenOnTheSquare) {
  struct Piece {
    int seat, square;
  };
  // Each case asks about a token of seat 0 that would end on `end` but still stands on `from`. An
  // opponent on 2 threatens 8, six squares ahead, and one on 1 does not. The three answers are
  // independent: a square can be safe and offer a capture.
  struct {
    const char* what;
    int from, end, partner;
    std::vector<Piece> others;
    bool safe, kill, threatened;
  } cases[] = {
      {"empty square", 2, 5, 0, {}, false, false, false},
      {"one opponent", 2, 5, 0, {{1, 5}}, false, true, false},
      {"two opponents of one seat", 2, 5, 0, {{1, 5}, {1, 5}}, false, false, false},
      {"two opponents of two seats", 2, 5, 0, {{1, 5}, {3, 5}}, false, false, false},
      {"one opponent beside a token of the player's", 2, 5, 0, {{1, 5}, {0, 5}}, true, true, false},
      {"the partner's token", 2, 5, 2, {{2, 5}}, true, false, false},
      {"the same seat without teams", 2, 5, 0, {{2, 5}}, false, true, false},
      {"one opponent on a safe square", 2, 6, 0, {{1, 6}}, true, false, false},
      {"an opponent six behind", 2, 8, 0, {{1, 2}}, false, false, true},
      {"an opponent seven behind", 2, 8, 0, {{1, 1}}, false, false, false},
      {"an opponent behind, protected", 2, 8, 0, {{1, 2}, {0, 8}}, true, false, false},
      {"an opponent behind across the corner", 1, 3, 0, {{1, 38}}, false, false, true},
      {"an opponent behind that cannot move so far", 22, 32, 0, {{3, 26}}, false, false, false},
      {"an opponent behind that would turn away", 22, 30, 0, {{3, 26}}, false, false, true},
      {"where the token stands alone", 8, 8, 0, {{1, 2}}, false, false, true},
      {"where the token stands in company", 8, 8, 0, {{1, 2}, {0, 8}}, true, false, false},
      {"the player's own column", 36, 42, 0, {{1, 40}}, true, false, false},
  };
  for (const auto& c : cases) {
    const RoomRules& room = Vesko(RoomType::Classic);
    TokenData token = TokenAt(0, c.from, room);
    std::vector<TokenData> others;
    for (const Piece& piece : c.others) others.push_back(TokenAt(piece.seat, piece.square, room));
    std::vector<TokenData*> table = {&token};
    // Pointers are taken only now that `others` is complete, because a growing vector would move
    // its tokens.
    for (TokenData& other : others) table.push_back(&other);
    EXPECT_EQ(IsSafe(token, c.end, c.partner, room, table), c.safe) << c.what;
    EXPECT_EQ(CanKill(token, c.end, c.partner, room, table), c.kill) << c.what;
    EXPECT_EQ(CanBeKilled(token, c.end, c.partner, room, table), c.threatened) << c.what;
  }
}

}  // namespace
}  // namespace rules
