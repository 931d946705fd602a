#pragma once

#include "engine/binding.h"
#include "engine/image.h"

namespace game {

using namespace engine;

// Lets the picture of its object run on diagonally inside its rectangle.
class TextureScrolling : public Component {
 public:
  void OnStart() override;
  void OnUpdate() override;
  void OnDisabled() override;

 private:
  float ScrollSpeed = -0.5f;  // widths of the picture in a second
  Vec2 _savedOffset;
  Ref<Image> _image;

 public:
  static constexpr auto scene = Scene(Setting<&TextureScrolling::ScrollSpeed>);
};

}  // namespace game
