#pragma once

#include "engine/component.h"

namespace game {

using namespace engine;

// Shows 60 frames a second for as long as it is visible.
class FPSBoost : public Component {
 public:
  void OnEnabled() override;
  void OnUpdate() override;
  void OnDisabled() override;
};

}  // namespace game
