#pragma once

#include "wire/account/user_payload.h"
#include "wire/common.h"

namespace server {

class Clock;
struct Player;

// How many films they have seen, and until when that counts.
void RenewAds(const Clock& clock, Player& player);

// Gives the player what is in a chest, and says what that was.
wire::List<wire::Box<wire::ChestRewardData>> FillChest(wire::UserPayload& user);

// Adds one item of a chest or a prize to what the player has.
void Give(wire::UserPayload& user, const wire::ChestRewardData& reward);

}  // namespace server
