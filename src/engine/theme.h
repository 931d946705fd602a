#pragma once

#include <string>
#include <string_view>

#include "engine/geometry.h"

namespace engine {

// How letters look. Read from the theme.
struct TextStyle {
  std::string name;
  std::string font = "Quicksand";
  int weight = 400;
  float size = 28;
  Color color;
  // The lower colour of a gradient; the same as `color` when there is none.
  Color lowerColor;
  Color outlineColor{0, 0, 0, 0};
  float outline = 0;
  Color shadowColor{0, 0, 0, 0};
  Vec2 shadow;
  std::string align;  // "left", "centre", "right"; centre when empty
  // Letters shrink to this at most; a longer text loses its end.
  float smallest = 20;
};

// assets/theme.xml: palette, text styles and the looks that layouts name with style="...". A look
// is a set of attributes for an element, with children if it needs them.
namespace theme {

// The plain style when there is none of that name.
const TextStyle& Text(std::string_view name);
bool HasText(std::string_view name);
bool FindColor(std::string_view name, Color& color);

}  // namespace theme

}  // namespace engine
