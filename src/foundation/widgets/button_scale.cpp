/*
 * Tweens the object to nine tenths of its resting scale on a press and back on release.
 */
#include "foundation/widgets/button_scale.h"

#include "engine/component_type.h"
#include "engine/tween.h"

namespace game {
namespace {

const Components<ButtonScale> components;

constexpr float kSeconds = 0.2f;
constexpr float kReduced = 0.9f;

}  // namespace

void ButtonScale::OnCreated() {
  // Both scales are fixed here, so a press in the middle of a tween does not shrink the object
  // further each time.
  initialScale = Owner().Scale();
  reducedScale = initialScale * kReduced;
}

bool ButtonScale::OnPress(const Touch&) {
  pressed_ = true;
  ScaleTo(Owner(), reducedScale, kSeconds);
  return true;
}

void ButtonScale::OnRelease(const Touch&) {
  pressed_ = false;
  ScaleTo(Owner(), initialScale, kSeconds);
}

bool ButtonScale::OnTap(const Touch&) {
  // With `enable` off the result is still true; only the call is left out.
  if (enable) Tap();
  return true;
}

void ButtonScale::OnDisabled() {
  // It will not hear the release.
  if (pressed_) OnRelease({});
}

}  // namespace game
