/*
 * Compares the screen's height over its width with the design's and scales the object once, at its
 * creation.
 */
#include "foundation/scale_adjuster.h"

#include "engine/component_type.h"
#include "engine/world.h"

namespace game {
namespace {

const Components<ScaleAdjuster> components;

constexpr float kTabletRatio = 1.4f;

float ScreenRatio() {
  Vec2 screen = World::Current()->ScreenPixels();
  return screen.y / screen.x;
}

}  // namespace

bool ScaleAdjuster::IsTablet() { return ScreenRatio() < kTabletRatio; }

void ScaleAdjuster::OnCreated() {
  float ratio = ScreenRatio();
  // The design ratio is 1280 / 700, about 1.83. With the default threshold, a screen of 1.4 gets a
  // scale of about 0.77 and one of 1.6 stays as it is.
  if (ratio < GetDesignRatio() && ratio < threshold) Owner().SetScale(ratio / GetDesignRatio());
}

}  // namespace game
