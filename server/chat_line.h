#pragma once

#include <string>
#include <string_view>

#include "engine/characters.h"

namespace server {

// What somebody writes to others, without what no client lets people type.
inline std::string ChatLine(std::string_view text) {
  constexpr size_t kLongest = 500;
  return std::string(engine::characters::First(text, kLongest));
}

}  // namespace server
