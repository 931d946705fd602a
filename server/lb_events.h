#pragma once

#include "server/players.h"

namespace server {

class Server;
class Session;

// What can be joined now or later, and what the player takes part in, with the seconds left.
wire::LbEventConfig LbEventsFor(Server& server, const Player& player);

// Ends the joined event when its time is over. The result waits in the account until the player is
// told.
void EndLbEvent(Server& server, Player& player);
// Pays the prize that the client was just told, which adds it by itself to the balances it knows.
void PayLbEvent(Session& session);

}  // namespace server
