/*
 * Sets a button's enabled and interactable states together and swaps its picture to match.
 */
#include "foundation/widgets/button_toggler.h"

#include "engine/component_type.h"

namespace game {
namespace {

const Components<ButtonToggler> components;

}  // namespace

void ButtonToggler::Initialise() {
  self = Owner().Get<Button>();
  selfImage = Owner().Get<Image>();
}

void ButtonToggler::Toggle(bool enable) {
  // Looks the parts up at the first use, so nobody has to call Initialise before.
  if (!self) Initialise();
  if (self) {
    self->SetEnabled(enable);
    self->SetInteractable(enable);  // shows it
  }
  const Sprite& state = enable ? enabledState : disableState;
  if (selfImage && state) selfImage->SetSprite(state);
}

}  // namespace game
