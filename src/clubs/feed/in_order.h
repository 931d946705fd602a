#pragma once

#include <string>

namespace game {

// For a sentence that begins with a member's name: whatever its script, the words stay in the order
// of the player's language.
std::string InOrder(const std::string& sentence);

}  // namespace game
