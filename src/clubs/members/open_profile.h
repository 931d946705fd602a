#pragma once

#include <string>

namespace game {

// Shows the profile card of another player: at once when it is known, else as soon as the server
// has answered. One of the two ids may be empty.
void OpenProfileOf(const std::string& userId, const std::string& gameCode);

}  // namespace game
