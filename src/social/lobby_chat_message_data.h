#pragma once

#include <cstdint>
#include <string>

#include "wire/social/lobby_chat.h"

namespace game {

// One row of a lobby chat.
struct LobbyChatMessageData {
  std::string name;
  std::string message;
  int align = 0;
  wire::LobbyChatType msgType = wire::LobbyChatType::TextMessage;
  int64_t timeDifference = 0;  // local time in ticks
  std::string datetimeString;
  std::string receipientID;
};

}  // namespace game
