#pragma once

#include <vector>

#include "engine/binding.h"
#include "engine/tween.h"

namespace game {

using namespace engine;

// The row of page buttons at the lower edge. A raised tab glides to the button of the current page,
// whose picture and name grow on it.
class Dock : public Component {
 public:
  // Counts from the left.
  void GlideTo(int button);

  void OnCreated() override;

 private:
  struct Heights {
    float icon = 0, text = 0;
  };
  // Between two buttons while the tab glides.
  void Place(float at);

  std::vector<Ref<Object>> buttons;  // each with the children "icon" and "text"
  Ref<Object> highlight;
  int first = 0;               // where the tab stands at the beginning
  std::vector<Heights> rest_;  // of the buttons that are not raised
  float at_ = 0;
  Tween glide_;

 public:
  static constexpr auto scene =
      Scene(Needs<&Dock::buttons>, Needs<&Dock::highlight>, Setting<&Dock::first>);
};

}  // namespace game
