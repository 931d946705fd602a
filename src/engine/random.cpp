/*
 * Draws all numbers from one 64-bit Mersenne Twister, so the order of calls decides what each one
 * gets.
 */
#include "engine/random.h"

#include <random>

namespace engine {

struct Random::Source : std::mt19937_64 {
  using std::mt19937_64::mersenne_twister_engine;
};

Random::Random(uint64_t seed) : source_(std::make_unique<Source>(seed)) {}
Random::~Random() = default;

void Random::Seed(uint64_t seed) { source_->seed(seed); }

int Random::Int(int low, int high) {
  // Uses up no draw.
  if (high <= low) return low;
  return low + static_cast<int>((*source_)() % static_cast<uint64_t>(int64_t{high} - low));
}

// Keeps 24 bits, which a float holds exactly; more could round up to 1.
float Random::Unit() { return static_cast<float>((*source_)() >> 40) * 0x1p-24f; }

}  // namespace engine
