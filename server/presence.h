#pragma once

namespace server {

class Server;
struct Player;

// Gives gems to both when the one has invited the other. Once for each newcomer; false after that.
bool RewardInvitation(Player* inviter, Player& newcomer);

// Tells the player's buddies whether they are there, and what they play.
void ShowPresence(Server& server, Player& player);

}  // namespace server
