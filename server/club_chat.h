#pragma once

#include "server/players.h"

namespace server {

class Server;

// Adds a line to the feed of a club, and shows it to the members who are there.
void PostToClub(Server& server, const wire::Text& club, const Player& writer,
                wire::ClubChatMessage line);
// What happened to a member: a mark such as "JO", and perhaps who brought it about.
void TellClub(Server& server, const wire::Text& club, const Player& member,
              const std::string& event);
// Somebody gave what the other had asked the club for.
void CountDonation(Server& server, const Player& donor, const Player& receiver,
                   wire::ChatMessageType wish, int amount);

}  // namespace server
