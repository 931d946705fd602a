#pragma once

#include <string_view>

#include "foundation/base_scroll_data.h"

namespace game {

// The lines of the club feed as they stand from the bottom up: offers that the player can claim
// with the newest first, then open requests and invites, then the player's own and claimed offers,
// and above them the conversation.
ScrollEntries InFeedOrder(const ScrollEntries& lines, std::string_view ownGameCode);

}  // namespace game
