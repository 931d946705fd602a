#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/geometry.h"

namespace engine {

// What one tag says about a part of a text, in bytes.
struct TextSpan {
  enum Kind { kBold, kItalic, kColor, kSize } kind = kBold;
  size_t begin = 0;
  size_t end = 0;
  Color color;
  float size = 0;
};

struct MarkedText {
  std::string text;
  std::vector<TextSpan> spans;
};

// Reads <b>, <i>, <color=#RRGGBB> and <size=N>. Broken markup gives none.
std::optional<MarkedText> ReadMarkup(std::string_view text);

}  // namespace engine
