#pragma once

#include <string>

#include "engine/binding.h"
#include "engine/image.h"

namespace game {

using namespace engine;

// One of the dots that tell which page of several is shown. That page's dot is a longer one.
class PageIndicator : public Component {
 public:
  void ActiveTransition() { Become("lobby/dot_on", activeColor, activeWidth); }
  void InactiveTransition() { Become("lobby/dot", inactiveColor, inactiveWidth); }

 private:
  void Become(const std::string& shape, const Color& color, float width);

  Ref<Image> bubble;
  Color activeColor, inactiveColor;
  float activeWidth = 34, inactiveWidth = 12;

 public:
  static constexpr auto scene =
      Scene(Needs<&PageIndicator::bubble>, Setting<&PageIndicator::activeColor>,
            Setting<&PageIndicator::inactiveColor>, Setting<&PageIndicator::activeWidth>,
            Setting<&PageIndicator::inactiveWidth>);
};

}  // namespace game
