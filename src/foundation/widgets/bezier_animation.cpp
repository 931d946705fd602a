/*
 * Moves an object along a cubic Bezier curve, one step a frame, and destroys it at the end. DoAnim
 * resets the progress and starts the routine Animate, which asks GetPointAtTime for each position.
 */
#include "foundation/widgets/bezier_animation.h"

#include "engine/component_type.h"
#include "engine/world.h"

namespace game {
namespace {

const Components<BezierAnimation> components;

}  // namespace

void BezierAnimation::DoAnim(bool animateScale) {
  // Without this, a flight still running would advance t as well.
  StopRoutine(flight_);
  mfRate = 1;
  t = 0;
  flight_ = Run(Animate(animateScale));
}

Routine BezierAnimation::Animate(bool animateScale) {
  while (t < 1 && p0 && p1 && p2 && target) {
    t += mfRate * World::Current()->Delta();
    Owner().SetPosition(GetPointAtTime(t));
    if (animateScale) Owner().SetScale(1 - t * t);
    co_await NextFrame();
  }
  Owner().Destroy();
}

Vec2 BezierAnimation::GetPointAtTime(float time) const {
  // Halfway the weights are 0.125, 0.375, 0.375 and 0.125, which add up to 1.
  float left = 1 - time;
  return p0->Position() * (left * left * left) + p1->Position() * (3 * left * left * time) +
         p2->Position() * (3 * left * time * time) + target->Position() * (time * time * time);
}

void BezierAnimation::OnDisabled() {
  // Hiding stops the routine, and nothing else would take the object away.
  if (flight_) Owner().Destroy();
}

}  // namespace game
