/*
 * Adds to the repeating base an object to move, the two ends of its path and the time it takes,
 * all set from the scene.
 */
#pragma once

#include "foundation/widgets/repeating_effect.h"

namespace game {

// Lets a glare slide over its object.
class SlideShine : public RepeatingEffect {
 public:
  void Effect() override;

 private:
  Ref<Object> glare;
  // In seconds.
  float SlideDuration = 0;
  float StartPosX = -300;
  float EndPosX = 200;

 public:
  static constexpr auto scene = Scene(
      Extends<RepeatingEffect>, Needs<&SlideShine::glare>, Setting<&SlideShine::SlideDuration>,
      Setting<&SlideShine::StartPosX>, Setting<&SlideShine::EndPosX>);
};

}  // namespace game
