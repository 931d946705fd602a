#pragma once

#include <cstdint>

namespace game {

// What the list of friends is opened for: the action of its rows.
enum class FriendListType : int32_t {
  NoAction = 0,
  Challenge = 1,
  SendSpin = 2,
  GameInvite = 3,
  SendDice = 4,
  ClubInvite = 5,
  MagicRoll = 6,
  LobbyChat = 7,
};

}  // namespace game
