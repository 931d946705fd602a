#pragma once

#include "engine/binding.h"
#include "engine/button.h"
#include "engine/image.h"

namespace game {

using namespace engine;

// Switches the button of its object on and off, with a picture for each state:
//
//   <Button style="green"><add:ButtonToggler enabledState="ui/button_green"
//                                            disableState="ui/button_grey"/></Button>
class ButtonToggler : public Component {
 public:
  void Initialise();
  void Toggle(bool enable);

 private:
  // Without one the picture stays.
  Sprite disableState;
  Sprite enabledState;
  Ref<Button> self;
  Ref<Image> selfImage;

 public:
  static constexpr auto scene =
      Scene(Setting<&ButtonToggler::disableState>, Setting<&ButtonToggler::enabledState>);
};

}  // namespace game
