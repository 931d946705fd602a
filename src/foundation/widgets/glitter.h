#pragma once

#include "engine/component.h"
#include "engine/tween.h"

namespace game {

using namespace engine;

// Lets the picture of its object fade in and out, each in a time of its own.
class Glitter : public Component {
 public:
  void OnEnabled() override;
  void OnDisabled() override { loop_.Kill(); }

 private:
  Tween loop_;
};

}  // namespace game
