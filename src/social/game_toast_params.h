#pragma once

#include <cstdint>
#include <string>

#include "foundation/button_action.h"
#include "social/toast_type.h"
#include "wire/table/game_enums.h"

namespace game {

// One toast. Button names and the message are tags.
struct GameToastParams {
  ButtonAction greenBtnAction = {};
  ButtonAction redBtnAction = {};
  // A button without a name is not shown.
  std::string redBtnName = {};
  std::string greenBtnName = {};
  float autoHideTime = 5;
  int64_t betAmount = 0;  // of the game offered
  std::string playerName = {};
  std::string message = {};
  ToastType type = ToastType::None;
  // Toasts with the same id are shown once; one without an id never is.
  std::string uniqueId = {};
  std::string avatarId = {};
  wire::RoomType roomType = wire::RoomType::None;
  wire::GameType gameType = wire::GameType::Ludo;
  int32_t badgeId = -1;  // -1 is no badge
};

}  // namespace game
