#pragma once

#include "engine/image.h"

namespace game {

// The table top below the board: each game has its colour.
class GameBackground : public engine::Image {
 public:
  void OnEnabled() override;
};

}  // namespace game
