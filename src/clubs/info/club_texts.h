#pragma once

#include <string>
#include <string_view>

namespace game {

// The server counts what players write about a club in units of 16 bits, of which an emoji takes
// two.
size_t CountUnits(std::string_view text);
// Without the signs that take two.
std::string WithoutPairs(std::string_view text);

// The name of the language that a club speaks, in that language.
std::string LanguageName(const std::string& code);

// A club's name, and why it can't be taken: the tag of a message, or none.
const char* FindNameFault(std::string_view name);

}  // namespace game
