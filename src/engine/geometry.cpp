/*
 * Measures vectors and builds transforms that scale first, then turn, then move.
 */
#include "engine/geometry.h"

#include <cmath>

namespace engine {

float Vec2::Length() const { return std::hypot(x, y); }

Affine Affine::From(Vec2 position, float degrees, Vec2 scale) {
  float radians = degrees * 0.017453292519943295f;
  // Zero degrees skips the trigonometry, leaving plain scale and position.
  float sine = degrees == 0 ? 0 : std::sin(radians);
  float cosine = degrees == 0 ? 1 : std::cos(radians);
  return {cosine * scale.x, sine * scale.x, -sine * scale.y,
          cosine * scale.y, position.x,     position.y};
}

}  // namespace engine
