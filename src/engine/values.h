#pragma once

#include <charconv>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/geometry.h"
#include "engine/template.h"

namespace engine {

// Reading of the values that layouts, themes and animations write as text. Each gives false, and
// leaves the value alone, when the text does not fit. Lists are separated by "|".
bool ReadValue(std::string_view text, bool& value);
bool ReadValue(std::string_view text, std::string& value);
// "20 30", or one number for both.
bool ReadValue(std::string_view text, Vec2& value);
// "#RRGGBB", "#RRGGBBAA", or a colour of the theme, alone or with its alpha: "night 0.5".
bool ReadValue(std::string_view text, Color& value);
bool ReadValue(std::string_view text, std::vector<std::string>& value);

template <class Number>
requires std::is_arithmetic_v<Number>
bool ReadValue(std::string_view text, Number& value) {
  Number read{};
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), read);
  if (error != std::errc() || end != text.data() + text.size()) return false;
  value = read;
  return true;
}

template <class Enum>
requires std::is_enum_v<Enum>
bool ReadValue(std::string_view text, Enum& value) {
  std::underlying_type_t<Enum> number{};
  if (!ReadValue(text, number)) return false;
  value = static_cast<Enum>(number);
  return true;
}

}  // namespace engine
