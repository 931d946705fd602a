#pragma once

#include <string_view>

#include "server/players.h"

namespace server {

class Server;

// Who leads the club, and keeps what belongs to it. None when there is no such club.
Player* LeaderOf(Server& server, std::string_view code);

}  // namespace server
