#pragma once

#include <cstdint>
#include <string>

#include "wire/account/player_progress.h"
#include "wire/date_time.h"
#include "wire/types.h"

namespace game {

// The player as the server described them at the last login.
class UserData {
 public:
  std::string id;
  std::string fbid;
  bool banned = false;
  int banLevel = 0;  // 3 is for ever
  wire::DateTime banTimeLeft;
  int updateApp = 0;  // 2 is a required update
  wire::OrderedMap<wire::Text, int32_t> experimentData;
  wire::Box<wire::ChestData> chestData;
};

}  // namespace game
