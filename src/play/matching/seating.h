#pragma once

#include <array>

namespace game {

// Who is shown at which of the screen's four seats: this player at seat 0, a partner opposite at
// seat 2, and all others in the order in which they came.
class Seating {
 public:
  static constexpr int kSeats = 4;

  // An empty table for so many players.
  void Reset(int population, int selfIndex, bool teamup);
  // Whether the table has this seat.
  bool CanShow(int seat) const { return seat < population_; }
  // The seat of a player, who takes one if need be; -1 when there is none left.
  int GetSeatFor(int index);
  // The seat that this player leaves; -1 for somebody who has none.
  int Leave(int index);
  // -1 for an empty seat.
  int PlayerAt(int seat) const { return seatToPlayer_[seat]; }
  int Seated() const;

 private:
  bool MaySit(int index, int seat) const;

  std::array<int, kSeats> seatToPlayer_{-1, -1, -1, -1};
  int population_ = kSeats;
  int selfIndex_ = -1;
  bool teamup_ = false;
};

}  // namespace game
