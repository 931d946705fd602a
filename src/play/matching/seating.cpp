/*
 * Maps player indices to screen seats. Reset empties the table and sets its rules; GetSeatFor then
 * returns a player's known seat or takes the first free one that MaySit allows, and Leave frees it
 * again.
 */
#include "play/matching/seating.h"

#include <algorithm>

namespace game {

void Seating::Reset(int population, int selfIndex, bool teamup) {
  seatToPlayer_.fill(-1);
  population_ = std::clamp(population, 0, kSeats);
  selfIndex_ = selfIndex;
  teamup_ = teamup;
}

bool Seating::MaySit(int index, int seat) const {
  if (index == selfIndex_) return seat == 0;
  if (seat == 0) return false;
  // Partners sit two indices apart: with this player at 1, index 3 gives (3 + 2) % 4 = 1 and
  // belongs at seat 2.
  bool isPartner = teamup_ && (index + 2) % kSeats == selfIndex_;
  return teamup_ ? isPartner == (seat == 2) : true;
}

int Seating::GetSeatFor(int index) {
  if (index < 0) return -1;
  if (auto known = std::ranges::find(seatToPlayer_, index); known != seatToPlayer_.end()) {
    return int(known - seatToPlayer_.begin());
  }
  for (int seat = 0; seat < population_; ++seat) {
    if (seatToPlayer_[seat] != -1 || !MaySit(index, seat)) continue;
    seatToPlayer_[seat] = index;
    return seat;
  }
  return -1;
}

int Seating::Leave(int index) {
  auto seat = std::ranges::find(seatToPlayer_, index);
  // An index of -1 would otherwise match an empty seat.
  if (index < 0 || seat == seatToPlayer_.end()) return -1;
  *seat = -1;
  return int(seat - seatToPlayer_.begin());
}

int Seating::Seated() const { return kSeats - int(std::ranges::count(seatToPlayer_, -1)); }

}  // namespace game
