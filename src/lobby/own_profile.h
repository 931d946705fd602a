#pragma once

#include "social/profile_modal_data.h"

namespace game {

class UserData;

// The player's own profile card.
ProfileModalData OwnProfile(const UserData& player);

}  // namespace game
