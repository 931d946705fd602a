#pragma once

#include <cstdint>

namespace game {

// What a toast is about.
enum class ToastType : int32_t {
  None = 0,
  Status = 1,  // a friend is online
  GameInvite = 2,
  BuddyRequest = 3,
  TournFinalStart = 4,
  ClubInvite = 5,
};

}  // namespace game
