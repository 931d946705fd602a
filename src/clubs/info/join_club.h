#pragma once

#include "wire/social/club.h"

namespace game {

// Asks to be let into a club. Whether it did: a full club is not asked, nor any without a network.
bool AskToJoin(const wire::ClubData& club);

// What the button for it says.
const char* JoinTag(wire::ClubType type);

}  // namespace game
