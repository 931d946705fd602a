#pragma once

#include "engine/binding.h"

namespace game {

using namespace engine;

// Turns its object clockwise as long as it is shown.
class Spinner : public Component {
 public:
  int speed = 60;  // degrees per second
  void Spin();

  void OnUpdate() override { Spin(); }

  static constexpr auto scene = Scene(Setting<&Spinner::speed>);
};

}  // namespace game
