#pragma once

#include "wire/account/profile.h"

namespace game {

// Shows the profile card of another player, whom one of the ids tells: at once when it is known,
// else as soon as the server has answered.
void OpenProfileOf(const wire::GetProfile& who);

}  // namespace game
