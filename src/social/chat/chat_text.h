#pragma once

#include <string>
#include <string_view>

#include "engine/characters.h"

namespace game {

using namespace engine;

// What another player wrote, as one line that fits a bubble. Their application decides what it
// sends.
inline std::string ShownLine(std::string_view text) {
  constexpr size_t kLongest = 120;
  std::string line(characters::First(text, kLongest));
  for (char& letter : line) {
    if (static_cast<unsigned char>(letter) < ' ') letter = ' ';
  }
  return line;
}

}  // namespace game
