#pragma once

#include <string_view>

#include "account/user_manager.h"
#include "net/network.h"

namespace game {

// Tells the server what the player has changed about themselves, and what the game shows already.
// An account that is on its way from the server knows nothing of it, and is fetched once more.
template <class Change>
void SendProfileChange(std::string_view code, const Change& change) {
  Network::Send("us", code, change);
  if (auto& users = The<UserManager>(); users.account) users.Renew();
}

}  // namespace game
