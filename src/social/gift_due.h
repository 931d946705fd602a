#pragma once

#include <string>

#include "social/friend_list_type.h"

namespace game {

// Whether a friend can be given what the list is for: spins and magic rolls once a day, all else at
// any time.
bool IsGiftDue(FriendListType gift, const std::string& fbid);

}  // namespace game
