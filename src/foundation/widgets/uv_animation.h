#pragma once

#include "engine/binding.h"

namespace game {

using namespace engine;

// Lets the picture of its object run on sideways inside its rectangle.
class UVAnimation : public Component {
 public:
  void OnUpdate() override;

 private:
  float scrollX = -0.3f;  // widths of the picture in a second

 public:
  static constexpr auto scene = Scene(Setting<&UVAnimation::scrollX>);
};

}  // namespace game
