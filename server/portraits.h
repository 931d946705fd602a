#pragma once

#include <string>

#include "engine/random.h"

namespace server {

// A portrait that fits the name: an animal's fits every one.
std::string AnyPortrait(engine::Random& chance, bool isWoman);

}  // namespace server
