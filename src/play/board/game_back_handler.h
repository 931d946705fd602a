#pragma once

#include "engine/component.h"

namespace game {

using namespace engine;

// What the phone's back key does at the table: it closes what lies on top, and else asks whether to
// leave. In a tournament it never asks.
class GameBackHandler : public Component {
 public:
  void OnUpdate() override;
};

}  // namespace game
