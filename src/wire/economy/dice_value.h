#pragma once

#include <algorithm>
#include <cstdint>

namespace wire {

// How many copies of each face a player owns of one dice, and whether the reward for completing
// the dice has been collected. It travels as one number: ten bits for each face, face 1 on top,
// and the mark above them.
class DiceValue {
 public:
  static constexpr int kFaces = 6;
  static constexpr int kMaxCopies = 1023;

  constexpr explicit DiceValue(int64_t packed = 0) : packed_(uint64_t(packed)) {}
  constexpr int64_t Packed() const { return int64_t(packed_); }

  // Faces count from 1. There are no copies of any other.
  constexpr int Copies(int face) const {
    return IsFace(face) ? int(packed_ >> Shift(face)) & kMaxCopies : 0;
  }
  constexpr int FacesFound() const {
    int found = 0;
    for (int face = 1; face <= kFaces; ++face) found += Copies(face) > 0;
    return found;
  }
  // Full sets of all six faces.
  constexpr int Sets() const {
    int sets = kMaxCopies;
    for (int face = 1; face <= kFaces; ++face) sets = std::min(sets, Copies(face));
    return sets;
  }

  constexpr bool IsComplete() const { return Sets() > 0; }
  constexpr bool IsCollected() const { return packed_ & kCollected; }
  constexpr bool IsReadyToCollect() const { return IsComplete() && !IsCollected(); }

  // Adds copies of a face, or takes some away, as far as the face has room for it.
  constexpr void Add(int face, int copies) {
    if (!IsFace(face)) return;
    uint64_t count = std::clamp<int64_t>(int64_t(Copies(face)) + copies, 0, kMaxCopies);
    packed_ = (packed_ & ~(uint64_t(kMaxCopies) << Shift(face))) | count << Shift(face);
  }
  constexpr void Collect() { packed_ |= kCollected; }

 private:
  static constexpr uint64_t kCollected = uint64_t(1) << 60;
  static constexpr bool IsFace(int face) { return face >= 1 && face <= kFaces; }
  static constexpr int Shift(int face) { return 10 * (kFaces - face); }

  uint64_t packed_;
};

}  // namespace wire
