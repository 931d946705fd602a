#pragma once

#include "engine/component.h"

namespace game {

using namespace engine;

// Puts the background of the game that is played behind a scene.
class SceneBackground : public Component {
 public:
  void OnCreated() override;
};

}  // namespace game
