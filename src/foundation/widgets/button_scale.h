#pragma once

#include "engine/binding.h"
#include "engine/button.h"

namespace game {

using namespace engine;

// A button that shrinks under the finger. While `enable` is off it still does so, but a tap does
// nothing; switched off as a component it does not move either.
class ButtonScale : public Button {
 public:
  bool enable = true;
  void ToggleEnable(bool on) { enable = on; }

  // Takes the object's scale as the one to rest in. Call it again after changing that.
  void OnCreated() override;
  bool OnPress(const Touch& touch) override;
  void OnRelease(const Touch& touch) override;
  bool OnTap(const Touch& touch) override;
  void OnDisabled() override;

 private:
  Vec2 initialScale{1, 1};
  Vec2 reducedScale{1, 1};
  bool pressed_ = false;

 public:
  static constexpr auto scene = Scene(Setting<&ButtonScale::enable>);
};

}  // namespace game
