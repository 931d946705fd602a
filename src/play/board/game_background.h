#pragma once

#include "engine/image.h"

namespace game {

using namespace engine;

// The table top below the board: each game has its colour.
class GameBackground : public Image {
 public:
  void OnEnabled() override;
};

}  // namespace game
