#pragma once

#include <cstdint>

namespace game {

// What the input dialog asks for.
enum class InputModalType : int32_t {
  None = 0,
  PrivateGameJoin = 1,
  TeamJoin = 2,
  ChangeName = 3,
  ReferralCode = 4,
  PrivateGameJoinSnakeLadder = 5,
};

}  // namespace game
