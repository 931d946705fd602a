#pragma once

#include <cmath>

#include "engine/world.h"

namespace game {

// What a countdown loses in this frame. It goes in quarters of a second, as the float of several
// days has no room for a single frame.
inline float CountdownStep() {
  constexpr double kSteps = 4;  // a second
  double now = engine::World::Current()->Now();
  double before = now - engine::World::Current()->Delta();
  return static_cast<float>((std::floor(now * kSteps) - std::floor(before * kSteps)) / kSteps);
}

}  // namespace game
