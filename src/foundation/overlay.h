#pragma once

#include "engine/binding.h"
#include "engine/image.h"

namespace game {

using namespace engine;

// The dimmed background of a template, which can also keep touches from the scene.
class Overlay : public Component {
 public:
  // Opaque black leaves the template's own colour.
  void SetProperty(const Color& color, bool eatTouches);
  void OnTap() {}

 private:
  Ref<Image> mainBackground;
  Ref<Object> touchEater;

 public:
  static constexpr auto scene =
      Scene(Needs<&Overlay::mainBackground>, Needs<&Overlay::touchEater>, Tap<&Overlay::OnTap>);
};

}  // namespace game
