#pragma once

#include "engine/geometry.h"
#include "wire/table/game_enums.h"

namespace game {

using namespace engine;

// Where the squares of a board lie, as one seat sees them. Squares have the numbers of the rules;
// places count in cells from the board's centre, y up. On the boards with four corners the viewing
// seat has corner 0 at the lower left, and the seats after it follow clockwise.
class BoardGeometry {
 public:
  static constexpr int Corners = 4;
  enum class Kind { kPlain, kSafe, kEntry, kColumn, kGoal };

  BoardGeometry() = default;
  BoardGeometry(wire::GameType game, wire::RoomType room, int viewingSeat);

  bool operator==(const BoardGeometry&) const = default;

  int CellsAcross() const { return across_; }
  // The track runs around the inner corners, and the home columns end in one large middle.
  bool IsCross() const { return form_ == Form::kCross; }
  int CornerOf(int seat) const { return (seat - viewer_ + Corners) % Corners; }
  int SeatAt(int corner) const { return (corner + viewer_) % Corners; }

  // Squares that have a cell are numbered from 1 to this; the goal is apart on four corners.
  int CellCount() const { return track_ + Corners * column_; }
  Kind KindOf(int square) const;
  // Whose entry or home column the square is; -1 for the others.
  int SeatOf(int square) const;
  Vec2 Place(int square) const;

  // The large field of a corner, where its pawns wait.
  Vec2 HomeCentre(int corner) const;
  float HomeSize() const;
  Vec2 HomeSlot(int seat, int token) const;

 private:
  enum class Form { kCross, kRing, kRows };
  Vec2 PlaceInFirstArm(int step) const;

  Form form_ = Form::kCross;
  int viewer_ = 0;
  int across_ = 0;
  int track_ = 0;   // squares around the board
  int column_ = 0;  // squares of a home column
  int goal_ = 0;
  int safeStep_ = 0;  // from a seat's entry to the next safe square
};

}  // namespace game
