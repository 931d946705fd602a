#pragma once

namespace server {

class Server;
struct Player;

// Tells the player's buddies whether they are there, and what they play.
void ShowPresence(Server& server, Player& player);

}  // namespace server
