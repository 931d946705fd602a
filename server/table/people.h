#pragma once

#include "wire/account/user_payload.h"
#include "wire/table/player_info.h"
#include "wire/table/player_stat.h"

namespace server {

// Players as others at the table see them. Their index is left to fill in.
wire::PlayerInfo SeatOf(const wire::UserPayload& user);
wire::PlayerStat StatOf(const wire::UserPayload& user);

// Somebody who fills an empty seat.
wire::PlayerStat MakeBot();
wire::PlayerInfo SeatOf(const wire::PlayerStat& bot);

}  // namespace server
