/*
 * Swaps icon and background between active and inactive sprites; without an image on its own
 * object, only the icon changes.
 */
#include "social/circle_btn.h"

#include "engine/component_type.h"

namespace game {
namespace {

const Components<CircleBtn> components;

}  // namespace

void CircleBtn::ToggleState(bool active) {
  if (auto* background = Owner().Get<Image>()) {
    background->SetSprite(active ? activeSprite : inactiveSprite);
  }
  icon->SetSprite(active ? activeIcon : inactiveIcon);
}

}  // namespace game
