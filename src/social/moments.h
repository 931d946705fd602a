#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "foundation/moment.h"

namespace wire {
enum class GameMode : int32_t;
}

namespace game {

// What people do that leads to a game.

// The player wants to play against a friend, by their social-network id. The rest goes along with
// the request.
using RequestData = std::map<std::string, std::vector<std::string>>;
inline constinit Moment<const std::string&, const RequestData&> friendChallenged;
// The player wants to know how this mode is played with friends.
inline constinit Moment<wire::GameMode> helpWanted;

}  // namespace game
