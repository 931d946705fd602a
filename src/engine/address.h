#pragma once

#include <string>
#include <string_view>

namespace engine {

// Everything but letters, digits and "-._~" becomes "%" and two digits.
std::string PercentEncode(std::string_view text);
// What is no such code stays as it is.
std::string PercentDecode(std::string_view text);

}  // namespace engine
