#pragma once

#include "engine/random.h"

namespace server {

// Everything that the server leaves to chance.
inline engine::Random& Chance() {
  static engine::Random chance(std::random_device{}());
  return chance;
}

}  // namespace server
