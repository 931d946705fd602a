#pragma once

#include "engine/binding.h"
#include "engine/image.h"

namespace game {

// A round button that shows whether something is on. It stands on the button's background.
class CircleBtn : public engine::Component {
 public:
  void ToggleState(bool active);

 private:
  engine::Ref<engine::Image> icon;
  engine::Sprite activeSprite, inactiveSprite, activeIcon, inactiveIcon;

 public:
  static constexpr auto scene = engine::Scene(
      engine::Needs<&CircleBtn::icon>, engine::Setting<&CircleBtn::activeSprite>,
      engine::Setting<&CircleBtn::inactiveSprite>, engine::Setting<&CircleBtn::activeIcon>,
      engine::Setting<&CircleBtn::inactiveIcon>);
};

}  // namespace game
