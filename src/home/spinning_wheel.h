#pragma once

#include "engine/component.h"
#include "engine/tween.h"

namespace game {

using namespace engine;

// Turns its object now and then, like a wheel that somebody has given a push.
class SpinningWheel : public Component {
 public:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void Turn();
  Tween turn_;
};

}  // namespace game
