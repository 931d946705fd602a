#pragma once

#include "engine/component.h"

namespace game {

using namespace engine;

// On the login screen the back key asks whether to quit.
class LoginBackHandler : public Component {
 public:
  void OnUpdate() override;
};

}  // namespace game
