#pragma once

#include "engine/component.h"

namespace game {

using namespace engine;

// A tile of the home page's carousel.
class LobbyTile : public Component {
 public:
  // Runs again whenever the carousel is shown. A locked one names the level that opens it.
  virtual void Initialize(bool isLocked) = 0;
};

}  // namespace game
