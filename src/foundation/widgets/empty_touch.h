#pragma once

#include "engine/graphic.h"

namespace game {

using namespace engine;

// Catches taps on an area that shows nothing.
class EmptyTouch : public TouchArea {};

}  // namespace game
