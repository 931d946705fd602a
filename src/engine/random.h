#pragma once

#include <random>

namespace engine {

// The game's chance; the same seed gives the same draws.
class Random {
 public:
  explicit Random(uint64_t seed = 1) : source_(seed) {}
  void Seed(uint64_t seed) { source_.seed(seed); }
  // From `low` up to but not including `high`; `low` when there is nothing between them.
  int Int(int low, int high) {
    if (high <= low) return low;
    return low + static_cast<int>(source_() % static_cast<uint64_t>(int64_t{high} - low));
  }
  // From 0 up to but not including 1.
  float Unit() { return static_cast<float>(source_() >> 40) * 0x1p-24f; }
  float Float(float low, float high) { return low + (high - low) * Unit(); }

 private:
  std::mt19937_64 source_;
};

}  // namespace engine
