/*
 * Shows presses and runs the action of a button. A press sinks and darkens it; release, disabling
 * and loss of interactability undo that through ShowPressed. Touches and code both reach onTap
 * through Tap, which checks the state.
 */
#include "engine/button.h"

#include "engine/image.h"
#include "engine/label.h"
#include "engine/object.h"

namespace engine {
namespace {

constexpr float kPressedShade = 0.88f;
constexpr float kPressedDepth = 5;

// Goes down the whole tree, so pictures and labels of nested objects change too, whatever state
// they had before.
void ShowGrey(Object& object, bool grey) {
  if (auto* image = object.Get<Image>()) image->SetGrey(grey);
  if (auto* label = object.Get<Label>()) label->SetGrey(grey);
  for (size_t i = 0; i < object.ChildCount(); ++i) ShowGrey(object.Child(i), grey);
}

}  // namespace

void Button::SetInteractable(bool interactable) {
  interactable_ = interactable;
  // The pressed look ends at once, without waiting for the release.
  if (!interactable) ShowPressed(false);
  if (greys) ShowGrey(Owner(), !interactable);
}

void Button::Tap() {
  if (!interactable_ || !IsRunning() || !onTap) return;
  // The action may destroy this button or give it another action.
  auto action = onTap;
  action();
}

bool Button::OnPress(const Touch&) {
  if (interactable_) ShowPressed(true);
  return true;
}

void Button::OnRelease(const Touch&) { ShowPressed(false); }

bool Button::OnTap(const Touch&) {
  Tap();
  return true;
}

void Button::OnDisabled() { ShowPressed(false); }

void Button::ShowPressed(bool pressed) {
  Owner().Sink(pressed ? kPressedDepth : 0);
  if (auto* graphic = Owner().Get<Graphic>()) graphic->SetShade(pressed ? kPressedShade : 1);
}

}  // namespace engine
