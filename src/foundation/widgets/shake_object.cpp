/*
 * Puts the object at a new random offset on each update, at most `power` away from its recorded
 * start.
 */
#include "foundation/widgets/shake_object.h"

#include <cmath>
#include <numbers>

#include "engine/component_type.h"
#include "engine/world.h"

namespace game {
namespace {

const Components<ShakeObject> components;

// Evenly spread over the circle.
Vec2 InsideUnitCircle(Random& random) {
  float angle = random.Float(0, 2 * std::numbers::pi_v<float>);
  // The root keeps the points from crowding at the centre: a quarter of them fall within half the
  // radius, as the root of 0.25 is 0.5.
  return Vec2{std::cos(angle), std::sin(angle)} * std::sqrt(random.Unit());
}

}  // namespace

void ShakeObject::OnStart() { startPosition = Owner().LocalPosition(); }

void ShakeObject::OnUpdate() {
  Owner().SetLocalPosition(startPosition + InsideUnitCircle(World::Current()->random) * power);
}

}  // namespace game
