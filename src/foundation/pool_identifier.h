#pragma once

#include "engine/component.h"

namespace game {

class Pool;

// Tells which pool an object goes back to.
class PoolIdentifier : public engine::Component {
 public:
  engine::Ref<Pool> myPool;
};

}  // namespace game
