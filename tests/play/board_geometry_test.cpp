/*
 * Checks the layout of the boards against itself, against the view from other seats and against
 * the rules. A geometry is built from game, room and viewing seat, and turns square numbers
 * counted from 1 into places around the middle of the board. The tests share one table of boards:
 * one walks all of them, one picks them by index, and one leaves out the last.
 */
#include "play/board/board_geometry.h"

#include <gtest/gtest.h>

#include <set>
#include <span>
#include <utility>

#include "rules/room_rules.h"

namespace {

using game::BoardGeometry;
using wire::GameType;
using wire::RoomType;
using Kind = BoardGeometry::Kind;

struct Board {
  const char* name;
  GameType game;
  RoomType room;
};
// The order matters: cases below refer to boards by index, and the comparison with the rules takes
// the first three, which have columns and seats.
constexpr Board kBoards[] = {{"Ludo", GameType::Ludo, RoomType::Classic},
                             {"Vesko", GameType::Vesko, RoomType::Classic},
                             {"long Vesko", GameType::Vesko, RoomType::VeskoLong},
                             {"Snakes and Ladders", GameType::SnakeAndLadder, RoomType::Classic}};

// A pawn never jumps over cells, and no two squares share one.
TEST(BoardGeometry, EveryPathIsOneChainOfNeighbours) {
  for (const Board& board : kBoards) {
    SCOPED_TRACE(board.name);
    BoardGeometry geometry(board.game, board.room, 0);
    std::set<std::pair<float, float>> taken;
    for (int square = 1; square <= geometry.CellCount(); ++square) {
      SCOPED_TRACE(square);
      game::Vec2 place = geometry.Place(square);
      float edge = float(geometry.CellsAcross()) / 2;
      EXPECT_TRUE(taken.insert({place.x, place.y}).second);
      EXPECT_LT(std::max(std::abs(place.x), std::abs(place.y)), edge);
      // A new chain begins at square 1 and wherever a column belongs to another seat than the
      // square before it, so no neighbour is required there.
      bool starts = square == 1 || (geometry.KindOf(square) == Kind::kColumn &&
                                    geometry.SeatOf(square) != geometry.SeatOf(square - 1));
      // Round the inner corners of the cross the way goes diagonally.
      if (!starts) {
        // A diagonal step is about 1.41 long and passes, while skipping a cell gives at least 2.
        EXPECT_LE((place - geometry.Place(square - 1)).Length(), 1.5f);
      }
    }
  }
}

// What the viewing seat sees is what seat 0 sees of its own squares.
TEST(BoardGeometry, TurnsToTheViewingSeat) {
  struct Case {
    Board board;
    int seat, cell, square;
  };
  // On the Ludo board each seat shifts the round of 52 by 13: cell 40 for seat 2 is 40 + 26 - 52 =
  // 14. Columns turn separately, by 5 per seat among 20 squares: cell 68 for seat 1 is 68 + 5 - 20
  // = 53. The number 99 stays as it is.
  const Case cases[] = {
      {kBoards[0], 2, 1, 27},  {kBoards[0], 2, 40, 14},  {kBoards[0], 2, 53, 63},
      {kBoards[0], 2, 63, 53}, {kBoards[0], 2, 99, 99},  {kBoards[0], 1, 53, 58},
      {kBoards[0], 1, 68, 53}, {kBoards[0], 1, 52, 13},  {kBoards[0], 1, 40, 1},
      {kBoards[1], 2, 1, 21},  {kBoards[1], 2, 25, 5},   {kBoards[1], 2, 41, 49},
      {kBoards[2], 3, 1, 61},  {kBoards[2], 3, 81, 108}, {kBoards[2], 3, 90, 81},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(std::string(c.board.name) + " cell " + std::to_string(c.cell));
    BoardGeometry own(c.board.game, c.board.room, 0), turned(c.board.game, c.board.room, c.seat);
    EXPECT_EQ(turned.Place(c.square), own.Place(c.cell));
  }
}

TEST(BoardGeometry, MarksTheSquaresThatTheRulesKnow) {
  for (const Board& board : std::span(kBoards).first(3)) {
    SCOPED_TRACE(board.name);
    BoardGeometry geometry(board.game, board.room, 0);
    const rules::BoardShape& shape = rules::RulesOf(board.game, board.room).board;
    for (int square = 1; square <= shape.TotalSquare; ++square) {
      // Holds in both directions: a safe square that looks plain fails, and so does a marked one
      // that isn't safe.
      EXPECT_EQ(shape.IsSafeSquare(square), geometry.KindOf(square) != Kind::kPlain) << square;
    }
    for (int seat = 0; seat < 4; ++seat) {
      int column = shape.GoalSquare[seat];
      EXPECT_EQ(geometry.SeatOf(shape.FirstSquare[seat]), seat);
      EXPECT_EQ(geometry.SeatOf(column), seat);
      // A pawn turns into its column from the square where its round ends.
      EXPECT_EQ((geometry.Place(column) - geometry.Place(shape.LastSquare[seat])).Length(), 1);
    }
  }
}

}  // namespace
