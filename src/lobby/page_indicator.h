/*
 * Keeps the two looks of a dot, taken from its layout, and moves between them on request. A dot
 * knows nothing of its neighbours: whoever turns the page tells the old dot and the new one.
 */
#pragma once

#include "engine/binding.h"
#include "engine/image.h"

namespace game {

using namespace engine;

// One of the dots that tell which page of several is shown.
class PageIndicator : public Component {
 public:
  void ActiveTransition() { Become(activeColor, activeWidth); }
  void InactiveTransition() { Become(inactiveColor, inactiveWidth); }

 private:
  void Become(const Color& color, float width);

  Ref<Image> bubble;
  Color activeColor, inactiveColor;
  float activeWidth = 0, inactiveWidth = 0;

 public:
  static constexpr auto scene =
      Scene(Needs<&PageIndicator::bubble>, Setting<&PageIndicator::activeColor>,
            Setting<&PageIndicator::inactiveColor>, Setting<&PageIndicator::activeWidth>,
            Setting<&PageIndicator::inactiveWidth>);
};

}  // namespace game
