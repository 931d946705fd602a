#pragma once

#include <string_view>

#include "wire/table/room_name.h"

namespace wire {

// Locale tag of what is played: the room's name, or the game's where there is but one room.
constexpr std::string_view GameNameTag(GameType game, RoomType room) {
  return game == GameType::SnakeAndLadder ? "SNAKES_LADDERS" : RoomNameTag(room);
}

}  // namespace wire
