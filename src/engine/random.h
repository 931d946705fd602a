#pragma once

#include <cstdint>
#include <memory>

namespace engine {

// The game's chance; the same seed gives the same draws.
class Random {
 public:
  explicit Random(uint64_t seed = 1);
  ~Random();
  void Seed(uint64_t seed);
  // From `low` up to but not including `high`; `low` when there is nothing between them.
  int Int(int low, int high);
  // From 0 up to but not including 1.
  float Unit();
  float Float(float low, float high) { return low + (high - low) * Unit(); }

 private:
  // Out of sight, because nearly every source includes this, and <random> compiles slowly.
  struct Source;
  const std::unique_ptr<Source> source_;
};

}  // namespace engine
