#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <variant>

namespace game {

// The text form of the settings file:
//
//   sound : True : System.Boolean ; name : Ann\: the 1st : System.String
namespace prefs_text {

using Value = std::variant<std::string, int32_t, bool, float, int64_t>;
using Table = std::map<std::string, Value, std::less<>>;

std::string Write(const Table& table);
// Leaves out entries that are damaged or of an unknown type.
Table Read(std::string_view text);

// A value as it stands in the file, before escaping.
std::string ToText(const Value& value);

}  // namespace prefs_text

}  // namespace game
