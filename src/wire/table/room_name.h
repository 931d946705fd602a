#pragma once

#include <string_view>

#include "wire/table/game_enums.h"

namespace wire {

// Locale tag of the room's name, as on the tabs where it is chosen.
constexpr std::string_view RoomNameTag(RoomType room) {
  switch (room) {
    case RoomType::Classic:
      return "CLASSIC";
    case RoomType::Quick:
      return "QUICK";
    case RoomType::Master:
      return "MASTER";
    case RoomType::Arrow:
      return "ARROW";
    case RoomType::VeskoLong:
      return "LONG";
    case RoomType::QuickArrow:
      return "QUICKARROW";
    case RoomType::QuickClassic:
      return "QUICKCLASSIC";
    default:
      return "";
  }
}

}  // namespace wire
