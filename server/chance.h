#pragma once

#include "engine/random.h"

namespace server {

// Everything that the server leaves to chance.
engine::Random& Chance();

}  // namespace server
