#pragma once

#include <string>
#include <string_view>

#include "engine/sprite.h"
#include "engine/values.h"

namespace game {

using namespace engine;

// A seat is told by its colour and its mark, which always change together: every piece of a seat is
// drawn once for each.
constexpr std::string_view kSeatColors[] = {"blue", "red", "green", "yellow"};

inline Sprite SeatSprite(std::string_view piece, int seat, std::string_view variant = {}) {
  std::string path = "Sprites/table/";
  path.append(piece).append("_").append(kSeatColors[seat & 3]).append(variant);
  return FindSprite(path);
}

// A colour of the palette.
inline Color NamedColor(std::string_view name) {
  Color color;
  ReadValue(name, color);
  return color;
}

}  // namespace game
