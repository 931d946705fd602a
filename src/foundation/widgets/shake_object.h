#pragma once

#include "engine/binding.h"

namespace game {

using namespace engine;

// Makes its object tremble around the place where it started.
class ShakeObject : public Component {
 public:
  float power = 0.7f;

  void OnStart() override;
  void OnUpdate() override;

 private:
  Vec2 startPosition;

 public:
  static constexpr auto scene = Scene(Setting<&ShakeObject::power>);
};

}  // namespace game
