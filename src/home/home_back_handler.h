#pragma once

#include "engine/component.h"

namespace game {

using namespace engine;

// Hands the back key to the open modal, or else to the lobby.
class HomeBackHandler : public Component {
 public:
  void OnUpdate() override;
};

}  // namespace game
