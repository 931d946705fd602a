#pragma once

#include <string>

#include "wire/social/club_chat.h"

namespace game {

// A line that the player writes to the club.
wire::ClubChatMessage NewClubLine(wire::ChatMessageType type, const std::string& text);
// Nothing happens outside a club.
void PostToClub(const wire::ClubChatMessage& line);

}  // namespace game
