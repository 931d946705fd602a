#pragma once

#include <string_view>

namespace game {

// What the input dialog takes. Each gives the tag of what is wrong, or nothing.

// The code of a table.
std::string_view FindCodeError(std::string_view text);
// A player's name: words of letters.
std::string_view FindNameError(std::string_view text);
// Another player's code.
std::string_view FindReferralError(std::string_view text, std::string_view ownCode);

}  // namespace game
