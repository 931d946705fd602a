#pragma once

#include <string_view>
#include <utility>
#include <vector>

#include "engine/tween.h"

namespace engine {

// A course of values over a time from 0 to 1. Layouts write an ease, "outBack", or points with
// straight lines between them: "0:0 0.7:1.1 1:1".
class Curve {
 public:
  Curve() = default;
  Curve(Ease ease) : ease_(ease) {}

  float At(float time) const;

 private:
  friend bool ReadValue(std::string_view text, Curve& curve);
  Ease ease_ = Ease::kLinear;
  std::vector<std::pair<float, float>> points_;  // by time; none where the ease holds
};

// By the names that layouts and animations write: "linear", "outBack"; false when there is none.
bool ReadValue(std::string_view text, Ease& ease);

}  // namespace engine
