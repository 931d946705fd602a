#pragma once

#include <string>
#include <string_view>

namespace server {

// What members of a club say, in its language or else in English.
std::string AnyPhrase(std::string_view languageCode);
// What they say to somebody who has just written.
std::string AnyAnswer(std::string_view languageCode);

}  // namespace server
