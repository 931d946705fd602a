#pragma once

#include "engine/component.h"

namespace game {

using namespace engine;

class Pool;

// Tells which pool an object goes back to.
class PoolIdentifier : public Component {
 public:
  Ref<Pool> myPool;
};

}  // namespace game
