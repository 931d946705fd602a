#pragma once

#include "foundation/moment.h"

namespace wire {
struct UserPayload;
}

namespace game {

// What the login tells all folders above it.

// The server has described the player, who is now CurrentUser(): after a login, and after every
// break of the connection.
inline constinit Moment<const wire::UserPayload&> playerFetched;
// The first of them of a login.
inline constinit Moment<> playerArrived;
// The player has done what may have changed the standings of their club.
inline constinit Moment<> clubPointsChanged;
// The player leaves; all that is theirs is forgotten.
inline constinit Moment<> loggedOut;

}  // namespace game
