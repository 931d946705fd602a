#pragma once

#include "engine/component.h"

namespace game {

// On the login screen the back key asks whether to quit.
class LoginBackHandler : public engine::Component {
 public:
  void OnUpdate() override;
};

}  // namespace game
