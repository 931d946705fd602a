#pragma once

#include <string_view>

#include "engine/animator.h"
#include "engine/binding.h"

namespace game {

using namespace engine;

// Rolls a dice by keyboard, to look at its animation: A for any number, S for a six.
class Dice_Trigger : public Component {
 public:
  void OnUpdate() override;

 protected:
  void Roll(std::string_view trigger);

  Ref<Animator> DiceAnim;

 public:
  static constexpr auto scene = Scene(Needs<&Dice_Trigger::DiceAnim>);
};

// The same with a second look of the six on D.
class DiceTrigger : public Dice_Trigger {
 public:
  void OnUpdate() override;
};

}  // namespace game
