#pragma once

#include <string>

#include "wire/social/club_chat.h"

namespace game {

// A line that the player writes to the club.
wire::ClubChatMessage NewClubLine(wire::ChatMessageType type, const std::string& text);
// False when it can't go out: outside a club, or while the last one is still on its way.
bool PostToClub(const wire::ClubChatMessage& line);

}  // namespace game
