#pragma once

#include "foundation/widgets/repeating_effect.h"

namespace game {

// Slides a part of a button to its right side.
class ButtonScaleAnim : public RepeatingEffect {
 public:
  void Effect() override;

 private:
  Ref<Object> buttonrect;

 public:
  static constexpr auto scene =
      Scene(Extends<RepeatingEffect>, Needs<&ButtonScaleAnim::buttonrect>);
};

}  // namespace game
