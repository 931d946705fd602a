#pragma once

#include <string>

#include "social/friend_list_type.h"

namespace game {

// Lets the player choose friends to play with; who is not logged in with friends is asked to.
void OpenFriendPicker(FriendListType type, const std::string& heading);

}  // namespace game
