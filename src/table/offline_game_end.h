#pragma once

#include <array>
#include <cstdint>
#include <string>

namespace game {

// The result of a game that was played on this device alone.
struct OfflineGameEnd {
  int32_t playerCount = 0;
  std::array<int32_t, 4> ranks{};            // by seat; 0 is none
  std::array<std::string, 4> playerNames{};  // the same
  bool teamup = false;
  std::string heading = {};
};

}  // namespace game
