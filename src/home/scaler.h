#pragma once

#include "engine/component.h"

namespace game {

using namespace engine;

// Makes its object smaller on screens that are less than twice as high as wide.
class Scaler : public Component {
 public:
  void OnStart() override;
};

}  // namespace game
