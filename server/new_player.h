#pragma once

#include "wire/account/user_payload.h"

namespace server {

// The player of that number, from 1, at the first login. They have enough of everything to see the
// whole game at once.
wire::UserPayload NewPlayer(int number);

}  // namespace server
