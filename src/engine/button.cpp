#include "engine/button.h"

#include "engine/image.h"
#include "engine/object.h"

namespace engine {
namespace {

constexpr float kPressedShade = 0.82f;

}  // namespace

void Button::SetInteractable(bool interactable) {
  interactable_ = interactable;
  if (!interactable) Shade(1);
  auto* image = Owner().Get<Image>();
  if (image && greys) image->SetGrey(!interactable);
}

void Button::Tap() {
  if (!interactable_ || !IsRunning() || !onTap) return;
  // The action may destroy this button or give it another action.
  auto action = onTap;
  action();
}

bool Button::OnPress(const Touch&) {
  if (interactable_) Shade(kPressedShade);
  return true;
}

void Button::OnRelease(const Touch&) { Shade(1); }

bool Button::OnTap(const Touch&) {
  Tap();
  return true;
}

void Button::OnDisabled() { Shade(1); }

void Button::Shade(float shade) {
  if (auto* graphic = Owner().Get<Graphic>()) graphic->SetShade(shade);
}

}  // namespace engine
