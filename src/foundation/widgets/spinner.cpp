/*
 * Turns the object by its speed times the frame's time, so the pace does not depend on the frame
 * rate.
 */
#include "foundation/widgets/spinner.h"

#include <cmath>

#include "engine/component_type.h"
#include "engine/world.h"

namespace game {
namespace {

const Components<Spinner> components;

}  // namespace

void Spinner::Spin() {
  float turned = float(speed) * World::Current()->Delta();
  // The remainder keeps the angle from growing without end.
  Owner().SetRotation(std::fmod(Owner().Rotation() - turned, 360.0f));
}

}  // namespace game
