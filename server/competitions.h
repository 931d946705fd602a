#pragma once

#include "wire/account/user_payload.h"
#include "wire/competitions/big_bet.h"

namespace server {

class Clock;

using BigBetRooms = wire::List<wire::Box<wire::BigBetInfo>>;

// The rooms with a high stake.
BigBetRooms BigBets();
// How long they stay open, and when the others open.
void SetTimes(const Clock& clock, BigBetRooms& rooms);
BigBetRooms BigBets(const Clock& clock);

// When tournaments can be entered: all day but for a pause.
void SetTournamentTimes(const Clock& clock, wire::UserPayload& user);

}  // namespace server
