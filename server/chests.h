#pragma once

#include "wire/account/user_payload.h"
#include "wire/common.h"

namespace server {

// Adds one item of a chest or a prize to what the player has.
void Give(wire::UserPayload& user, const wire::ChestRewardData& reward);

// One face of any dice.
wire::ChestRewardData AnyDiceFace();

}  // namespace server
