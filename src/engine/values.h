#pragma once

#include <charconv>
#include <cstdlib>
#include <limits>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/geometry.h"
#include "engine/template.h"

namespace engine {

// Reading of the values that layouts, themes and animations write as text. Each gives false, and
// leaves the value alone, when the text does not fit.
bool ReadValue(std::string_view text, bool& value);
bool ReadValue(std::string_view text, std::string& value);
// "20 30", or one number for both.
bool ReadValue(std::string_view text, Vec2& value);
// "#RRGGBB", "#RRGGBBAA", or a colour of the theme, alone or with its alpha: "night 0.5".
bool ReadValue(std::string_view text, Color& value);

template <class Number>
requires std::is_arithmetic_v<Number>
bool ReadValue(std::string_view text, Number& value) {
  Number read{};
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), read);
  if (error != std::errc() || end != text.data() + text.size()) return false;
  if constexpr (std::is_floating_point_v<Number>) {
    // Neither infinite nor no number at all.
    if (!(std::abs(read) <= std::numeric_limits<Number>::max())) return false;
  }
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

// Separated by "|".
template <class T>
bool ReadValue(std::string_view text, std::vector<T>& value) {
  std::vector<T> read;
  while (!text.empty()) {
    size_t bar = text.find('|');
    T element{};
    if (!ReadValue(text.substr(0, bar), element)) return false;
    read.push_back(std::move(element));
    text.remove_prefix(bar == text.npos ? text.size() : bar + 1);
  }
  value = std::move(read);
  return true;
}

// What stands between blanks and line breaks.
std::vector<std::string_view> Words(std::string_view text);

}  // namespace engine
