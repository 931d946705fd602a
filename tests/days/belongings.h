#pragma once

#include <string>

#include "wire/account/user_payload.h"

namespace game {

// Where what the game shows of the player differs from what the server has written down: all that
// they own, are and have chosen. Empty when there is nothing. Times left are not looked at.
std::string WrongBelongings(const wire::UserPayload& account);

}  // namespace game
