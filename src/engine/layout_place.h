#pragma once

#include <optional>
#include <string_view>

#include "engine/layout_element.h"

namespace engine {

// Collects the attributes of one element that say where it stands, and works its place out.
class LayoutPlace {
 public:
  enum Result { kTaken, kNotMine, kBadValue };
  Result Take(std::string_view name, std::string_view value);

  // Along one side of the parent. `low` is the distance from the left or bottom edge.
  struct Axis {
    std::optional<float> low, high, size, anchorMin, anchorMax, pivot;
    float shift = 0;
    bool fits = false;  // its content gives the size later
    // Holds where no pivot is given, and does not shift the rectangle.
    std::optional<float> usualPivot;

    bool IsStretched() const;
    // Nothing said yet how large it is.
    bool IsOpen() const { return !size && !fits && !IsStretched(); }
    // Reaches from its edge, or from both, to the other.
    void Fill();
  };
  Axis x, y;

  LayoutElement::Place Resolve() const;

 private:
  Vec2 scale_{1, 1};
  float rotation_ = 0;
};

}  // namespace engine
