#pragma once

#include "engine/graphic.h"

namespace game {

// Catches taps on an area that shows nothing.
class EmptyTouch : public engine::TouchArea {};

}  // namespace game
