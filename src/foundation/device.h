#pragma once

#include <string>

namespace game {

// The phone's own identifier, to which the keys of the game's files are bound.
class Device {
 public:
  static std::string GetDeviceId();
  // Its first four characters; always four.
  static std::string GetDeviceIdPrefix();
};

}  // namespace game
