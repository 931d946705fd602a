#pragma once

#include "server/players.h"

namespace server {

class Server;

// What can be joined now or later, and what the player takes part in, with the seconds left.
wire::LbEventConfig LbEventsFor(Server& server, const Player& player);

// Ends the joined event when its time is over. The prize is left to credit. None while the event
// runs, or without one.
wire::Box<wire::LbEventRewardAck> EndLbEvent(Server& server, Player& player);

}  // namespace server
