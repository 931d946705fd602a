#pragma once

#include "engine/component.h"

namespace game {

// Hands the back key to the open modal, or else to the lobby.
class HomeBackHandler : public engine::Component {
 public:
  void OnUpdate() override;
};

}  // namespace game
