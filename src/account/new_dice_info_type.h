#pragma once

#include <cstdint>

namespace game {

// The kinds of collected dice, as their screens and lists tell them apart.
enum class NewDiceInfoType : int32_t { Basic = 0, Craft = 1, Request = 2, Special = 3 };

}  // namespace game
