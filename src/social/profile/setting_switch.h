#pragma once

#include <functional>

#include "engine/binding.h"
#include "engine/image.h"
#include "engine/label.h"
#include "social/circle_btn.h"

namespace game {

using namespace engine;

// A switch of the settings. Its knob slides from one side to the other, and the state stands where
// it leaves room.
class SettingSwitch : public Component {
 public:
  void Show(bool on);
  // The same, with a slide.
  void Slide(bool on, std::function<void()> done);

 private:
  void ShowState(bool on);
  void ShowKnob(bool on);

  Ref<Image> track;
  Ref<CircleBtn> knob;
  Ref<Label> state;
  // From the middle to the right, while it is on.
  float buttonXPos = 36, toggleTextXPos = -28;
  float slideSeconds = 0.5f;

 public:
  static constexpr auto scene =
      Scene(Needs<&SettingSwitch::track>, Needs<&SettingSwitch::knob>, Needs<&SettingSwitch::state>,
            Setting<&SettingSwitch::buttonXPos>, Setting<&SettingSwitch::toggleTextXPos>,
            Setting<&SettingSwitch::slideSeconds>);
};

}  // namespace game
