/*
 * Sets the scale once, at the start.
 */
#include "home/scaler.h"

#include "engine/component_type.h"
#include "engine/world.h"

namespace game {
namespace {

const Components<Scaler> components;

}  // namespace

void Scaler::OnStart() {
  Vec2 screen = World::Current()->ScreenPixels();
  float ratio = screen.y / screen.x;
  // A ratio of 1.6 gives 0.6, and 1.8 gives 0.7.
  if (ratio < 2) Owner().SetScale((ratio - 1.6f) * 0.5f + 0.6f);
}

}  // namespace game
