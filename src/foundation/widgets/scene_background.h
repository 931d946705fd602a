#pragma once

#include "engine/component.h"

namespace game {

// Puts the background of the game that is played behind a scene.
class SceneBackground : public engine::Component {
 public:
  void OnCreated() override;
};

}  // namespace game
