/*
 * Turns the square numbers of the rules into places on a cross, a ring or rows that run to and
 * fro. The constructor takes the board's measures from the rules, and the other methods work from
 * these alone. For the cross and the ring only the first arm and corner are laid out, and quarter
 * turns carry them to the rest, so the viewing seat changes where a square lies but not its kind
 * or owner.
 */
#include "play/board/board_geometry.h"

#include "rules/room_rules.h"

namespace game {
namespace {

// About the board's centre.
Vec2 TurnClockwise(Vec2 place, int quarters) {
  for (; quarters > 0; --quarters) place = {place.y, -place.x};
  return place;
}

}  // namespace

BoardGeometry::BoardGeometry(wire::GameType game, wire::RoomType room, int viewingSeat)
    : viewer_(viewingSeat) {
  const rules::BoardShape& board = rules::RulesOf(game, room).board;
  track_ = board.TotalSquare;
  goal_ = board.GoalEnd;
  if (game == wire::GameType::SnakeAndLadder) {
    form_ = Form::kRows;
    across_ = 10;
    // column_ and safeStep_ stay 0 here, so CellCount is the track alone.
    return;
  }
  column_ = board.LastSquareToGoal - 1;
  safeStep_ = board.SafeStep;
  if (game == wire::GameType::Vesko) form_ = Form::kRing;
  across_ = form_ == Form::kRing ? track_ / Corners + 1 : 2 * column_ + 5;
}

BoardGeometry::Kind BoardGeometry::KindOf(int square) const {
  if (square == goal_) return Kind::kGoal;
  if (form_ == Form::kRows) return Kind::kPlain;
  if (square > track_) return Kind::kColumn;
  int step = (square - 1) % (track_ / Corners);
  return step == 0 ? Kind::kEntry : step == safeStep_ ? Kind::kSafe : Kind::kPlain;
}

int BoardGeometry::SeatOf(int square) const {
  // Home columns are numbered on from the track, seat by seat: with a track of 52 and columns of
  // 5, square 58 gives (58 - 52 - 1) / 5 = seat 1.
  if (KindOf(square) == Kind::kColumn) return (square - track_ - 1) / column_;
  if (KindOf(square) == Kind::kEntry) return (square - 1) / (track_ / Corners);
  return -1;
}

Vec2 BoardGeometry::Place(int square) const {
  if (form_ == Form::kRows) {
    // Odd rows run backwards: square 10 ends row 0 at x 4.5, and 11 lies right above it.
    int row = (square - 1) / across_, step = (square - 1) % across_;
    float middle = (float(across_) - 1) / 2;
    return {float(row % 2 == 0 ? step : across_ - 1 - step) - middle, float(row) - middle};
  }
  if (square == goal_) return {};
  if (square > track_) {
    int seat = (square - track_ - 1) / column_, step = (square - track_ - 1) % column_;
    return TurnClockwise({0, float(step + 1 - across_ / 2)}, CornerOf(seat));
  }
  int arm = track_ / Corners;
  return TurnClockwise(PlaceInFirstArm((square - 1) % arm), CornerOf((square - 1) / arm));
}

// From the entry of the lower left corner on.
Vec2 BoardGeometry::PlaceInFirstArm(int step) const {
  // On a cross with columns of 5 and arms of 13, edge is 7: steps 0 to 4 climb from (-1, -6), 5 to
  // 10 go left to (-7, -1), and 11 and 12 climb to (-7, 1). The next arm starts beside that, at
  // (-6, 1).
  int edge = across_ / 2;
  if (form_ == Form::kRing) return {float(-edge), float(step - edge)};
  if (step < column_) return {-1, float(step + 1 - edge)};
  if (step <= 2 * column_) return {float(column_ - 2 - step), -1};
  return {float(-edge), float(step - 2 * column_ - 1)};
}

Vec2 BoardGeometry::HomeCentre(int corner) const {
  float outwards = form_ == Form::kRing ? float(across_ / 2) / 2 : float(across_ - 6) / 2;
  return TurnClockwise({-outwards, -outwards}, corner);
}

float BoardGeometry::HomeSize() const { return float(form_ == Form::kRing ? column_ : 6); }

Vec2 BoardGeometry::HomeSlot(int seat, int token) const {
  // Two rows of two, above the middle where the board's lip takes room.
  float apart = HomeSize() * (form_ == Form::kRing ? 0.144f : 0.1764f);
  Vec2 slot{token % 2 == 0 ? -apart : apart, token < 2 ? apart : -apart};
  return HomeCentre(CornerOf(seat)) + slot;
}

}  // namespace game
