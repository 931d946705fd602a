/*
 * Reads curves from text and evaluates them. A text is tried as the name of an ease first and as a
 * list of time:value points otherwise; At then uses the points if there are any, and the ease if
 * not.
 */
#include "engine/curve.h"

#include <algorithm>

#include "engine/values.h"

namespace engine {
namespace {

// The position is cast to the enumeration, so both must keep the same order.
constexpr std::string_view kEases[] = {
    "linear",       "inSine",  "outSine",  "inOutSine",  "inQuad",    "outQuad",
    "inOutQuad",    "inCubic", "outCubic", "inOutCubic", "inQuart",   "outQuart",
    "inOutQuart",   "inQuint", "outQuint", "inOutQuint", "inExpo",    "outExpo",
    "inOutExpo",    "inCirc",  "outCirc",  "inOutCirc",  "inElastic", "outElastic",
    "inOutElastic", "inBack",  "outBack",  "inOutBack",  "inBounce",  "outBounce",
    "inOutBounce",  "flash"};

}  // namespace

bool ReadValue(std::string_view text, Ease& ease) {
  auto found = std::ranges::find(kEases, text);
  if (found == std::end(kEases)) return false;
  ease = static_cast<Ease>(found - kEases);
  return true;
}

bool ReadValue(std::string_view text, Curve& curve) {
  // Read into a copy, so that a faulty text leaves the caller's curve as it was.
  Curve read;
  if (!ReadValue(text, read.ease_)) {
    for (std::string_view point : Words(text)) {
      size_t colon = point.find(':');
      std::pair<float, float> value;
      if (colon == point.npos || !ReadValue(point.substr(0, colon), value.first) ||
          !ReadValue(point.substr(colon + 1), value.second)) {
        return false;
      }
      read.points_.push_back(value);
    }
    // At searches by time and needs the points in order.
    if (read.points_.empty() || !std::ranges::is_sorted(read.points_)) return false;
  }
  curve = std::move(read);
  return true;
}

float Curve::At(float time) const {
  if (points_.empty()) return Apply(ease_, std::clamp(time, 0.f, 1.f));
  auto after = std::ranges::find_if(points_, [&](const auto& point) { return point.first > time; });
  // Before the first point its value holds, and after the last one that one's.
  if (after == points_.begin()) return after->second;
  auto before = after - 1;
  if (after == points_.end()) return before->second;
  // Never divides by zero, as after lies later than time and before does not. For "0:0 0.7:1.1
  // 1:1" at 0.85 the part is 0.5 and the value 1.05.
  float part = (time - before->first) / (after->first - before->first);
  return before->second + (after->second - before->second) * part;
}

}  // namespace engine
