#pragma once

#include "wire/competitions/big_bet.h"

namespace server {

class Clock;

using BigBetRooms = wire::List<wire::Box<wire::BigBetInfo>>;

// The rooms with a high stake.
BigBetRooms BigBets();
// How long they stay open, and when the others open.
void SetTimes(const Clock& clock, BigBetRooms& rooms);
BigBetRooms BigBets(const Clock& clock);

}  // namespace server
