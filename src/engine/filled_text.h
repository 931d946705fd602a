#pragma once

#include <string>
#include <string_view>

namespace engine {

// A text of the game with a name or a number in every place that is marked for it: "NAME has won".
//
// Arabic has one form of a word for 3 to 10 things and another for most other numbers. Its texts
// have both right behind the place of the number, as "N [few|many]".
std::string FillIn(std::string_view text, std::string_view place, std::string_view with);

}  // namespace engine
