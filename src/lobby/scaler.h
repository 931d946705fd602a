#pragma once

#include "engine/component.h"

namespace game {

// Makes its object smaller on screens that are less than twice as high as wide.
class Scaler : public engine::Component {
 public:
  void OnStart() override;
};

}  // namespace game
