/*
 * Parses attribute text such as width, inset or anchor and turns it into the anchors, pivot,
 * offset and size of a rectangle. Take stores one attribute at a time in the axis or axes that it
 * concerns, and a later one overwrites what an earlier one set there. Resolve computes both axes
 * by the same rule at the end, so a caller can fill gaps in x and y between the two steps.
 */
#include "engine/layout_place.h"

#include <array>

#include "engine/values.h"

namespace engine {
namespace {

// Layouts come from the network too.
constexpr float kLargest = 1e5f;

// One to four numbers; their count, or 0 when the text is something else.
size_t ReadNumbers(std::string_view text, std::array<float, 4>& numbers) {
  // A fifth number leaves the loop with text remaining and so gives 0.
  size_t count = 0;
  while (count < numbers.size()) {
    size_t space = text.find(' ');
    float& number = numbers[count++];
    if (!ReadValue(text.substr(0, space), number) || std::abs(number) > kLargest) return 0;
    if (space == text.npos) return count;
    text.remove_prefix(space + 1);
  }
  return 0;
}

struct Line {
  float anchorMin, anchorMax, pivot, anchored, delta;
};

Line ResolveAxis(const LayoutPlace::Axis& axis) {
  bool both = axis.low && axis.high;
  // Low alone hangs on 0, high alone on 1, and neither or both on the middle.
  float edge = both || !(axis.low || axis.high) ? 0.5f : axis.low ? 0 : 1;
  Line line{};
  line.anchorMin = axis.anchorMin.value_or(both ? 0 : edge);
  line.anchorMax = axis.anchorMax.value_or(both ? 1 : edge);
  // What grows with its content keeps the edge that it hangs on.
  line.pivot = axis.pivot.value_or(axis.usualPivot.value_or(axis.fits ? edge : 0.5f));
  if (both || axis.IsStretched()) {
    // With low 10, high 30 and pivot 0.5, delta is -40 and anchored is 10 - 20 = -10.
    float low = axis.low.value_or(0), high = axis.high.value_or(0);
    line.delta = -(low + high);
    line.anchored = low + line.delta * line.pivot;
  } else {
    line.delta = axis.size.value_or(0);
    // Takes back the effect of a pivot that nobody gave: size 100 with a usual pivot of 0 gives
    // -50 and stays centred on its anchor. A given pivot lies on the anchor itself.
    if (!axis.pivot) line.anchored = line.delta * (line.pivot - 0.5f);
    if (axis.low) line.anchored = *axis.low + line.delta * line.pivot;
    if (axis.high) line.anchored = -*axis.high - line.delta * (1 - line.pivot);
  }
  line.anchored += axis.shift;
  return line;
}

}  // namespace

// anchorMax must be set whenever anchorMin is; Take sets the two together.
bool LayoutPlace::Axis::IsStretched() const {
  return (low && high) || (anchorMin && *anchorMin != *anchorMax);
}

void LayoutPlace::Axis::Fill() {
  if (!low) low = 0;
  if (!high) high = 0;
}

LayoutPlace::Result LayoutPlace::Take(std::string_view name, std::string_view value) {
  std::array<float, 4> n{};
  size_t count = ReadNumbers(value, n);
  auto single = [&](auto& target) {
    if (count == 1) target = n[0];
    return count == 1 ? kTaken : kBadValue;
  };
  auto pair = [&](auto& first, auto& second) {
    first = n[0];
    second = count == 1 ? n[0] : n[1];
    return count == 1 || count == 2 ? kTaken : kBadValue;
  };
  if (name == "left") return single(x.low);
  if (name == "right") return single(x.high);
  if (name == "bottom") return single(y.low);
  if (name == "top") return single(y.high);
  if (name == "x") return single(x.shift);
  if (name == "y") return single(y.shift);
  if (name == "width") return single(x.size);
  if (name == "height") return single(y.size);
  if (name == "size") return count == 2 ? pair(x.size, y.size) : kBadValue;
  if (name == "pivot") return pair(x.pivot, y.pivot);
  if (name == "rotation") return single(rotation_);
  if (name == "scale") return pair(scale_.x, scale_.y);
  if (name == "anchor") {
    if (count != 2 && count != 4) return kBadValue;
    x.anchorMin = n[0], y.anchorMin = n[1];
    // Two numbers make a point: n[count - 2] is then n[0] again, so both ends are the same.
    x.anchorMax = n[count - 2], y.anchorMax = n[count - 1];
    return kTaken;
  }
  if (name == "inset") {
    if (count != 1 && count != 4) return kBadValue;
    if (count == 1) n.fill(n[0]);
    // Clockwise from the left: left, top, right, bottom.
    x.low = n[0], y.high = n[1], x.high = n[2], y.low = n[3];
    return kTaken;
  }
  if (name == "fill") {
    if (value != "true") return kBadValue;
    x.low = x.high = y.low = y.high = 0;
    return kTaken;
  }
  return kNotMine;
}

LayoutElement::Place LayoutPlace::Resolve() const {
  Line across = ResolveAxis(x), up = ResolveAxis(y);
  return {.anchorMin = {across.anchorMin, up.anchorMin},
          .anchorMax = {across.anchorMax, up.anchorMax},
          .pivot = {across.pivot, up.pivot},
          .anchored = {across.anchored, up.anchored},
          .sizeDelta = {across.delta, up.delta},
          .scale = scale_,
          .rotation = rotation_};
}

}  // namespace engine
