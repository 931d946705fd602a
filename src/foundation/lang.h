#pragma once

#include <cstdint>

namespace game {

// The languages of the interface; stored as numbers. Hindi is only recognised in what players
// write, and Null is "not chosen yet".
enum class Lang : int32_t {
  English = 0,
  Urdu = 1,
  Arabic = 2,
  Dutch = 3,
  Portguese = 4,
  Spanish = 5,
  Bengali = 6,
  Hindi = 7,
  Indonesian = 8,
  Null = 9,
};

}  // namespace game
