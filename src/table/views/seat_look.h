#pragma once

#include <string>
#include <string_view>

#include "engine/sprite.h"

namespace game {

// A seat is told by its colour and its mark, which always change together: every piece of a seat is
// drawn once for each.
inline engine::Sprite SeatSprite(std::string_view piece, int seat, std::string_view variant = {}) {
  constexpr std::string_view kNames[] = {"blue", "red", "green", "yellow"};
  std::string path = "Sprites/table/";
  return engine::FindSprite(path.append(piece).append("_").append(kNames[seat & 3]).append(variant));
}

}  // namespace game
