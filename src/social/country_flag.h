#pragma once

#include <string>

#include "engine/sprite.h"

namespace game {

// The flag of a country by its code, and the globe for everywhere else.
engine::Sprite CountryFlag(const std::string& code);

}  // namespace game
