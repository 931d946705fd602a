#pragma once

#include "engine/binding.h"

namespace game {

using namespace engine;

// Says something about a thing, and goes away by itself.
class TimedTooltip : public Component {
 public:
  // Shown at the same place, it is hidden instead.
  void Toggle(Vec2 world);
  void ShowAt(Vec2 world);
  void Hide();

 private:
  float seconds = 2;
  Vec2 offset;
  int timer_ = 0;

 public:
  static constexpr auto scene =
      Scene(Setting<&TimedTooltip::seconds>, Setting<&TimedTooltip::offset>);
};

}  // namespace game
