#pragma once

#include "server/players.h"

namespace server {

class Server;

// Ends the player's season when its time is over: they get their prize and move to their next
// league. The result waits in the account until they are told.
void EndLeagueSeason(Server& server, Player& player);
// What a login says about the league, besides its result.
void ShowLeague(Server& server, Player& player);

}  // namespace server
