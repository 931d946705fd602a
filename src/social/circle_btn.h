#pragma once

#include "engine/binding.h"
#include "engine/image.h"

namespace game {

using namespace engine;

// A round button that shows whether something is on. It stands on the button's background.
class CircleBtn : public Component {
 public:
  void ToggleState(bool active);

 private:
  Ref<Image> icon;
  Sprite activeSprite, inactiveSprite, activeIcon, inactiveIcon;

 public:
  static constexpr auto scene =
      Scene(Needs<&CircleBtn::icon>, Setting<&CircleBtn::activeSprite>,
            Setting<&CircleBtn::inactiveSprite>, Setting<&CircleBtn::activeIcon>,
            Setting<&CircleBtn::inactiveIcon>);
};

}  // namespace game
