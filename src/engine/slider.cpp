/*
 * Turns a touch's place along the track into a value between the two ends, and the value back into
 * the places of the knob and the fill. Press and drag both go through Follow to Set, and OnLayout,
 * requested after each setting, moves the children.
 */
#include "engine/slider.h"

#include <algorithm>

#include "engine/object.h"

namespace engine {

void Slider::Set(float value) {
  float before = value_;
  SetWithoutNotice(value);
  // The handler is copied, so it may replace or clear onChange while it runs. A value that
  // clamping brings back to the old one gives no notice.
  auto notice = onChange;
  if (notice && value_ != before) notice(value_);
}

void Slider::SetWithoutNotice(float value) {
  // The ends may stand in reverse order, but clamp needs the smaller one first.
  value_ = std::clamp(value, std::min(low, high), std::max(low, high));
  Owner().RequestLayout();
}

bool Slider::OnPress(const Touch& touch) {
  Follow(touch);
  return true;
}

bool Slider::OnDragBegin(const Touch& touch) {
  Follow(touch);
  return true;
}

void Slider::OnDrag(const Touch& touch) { Follow(touch); }

void Slider::Follow(const Touch& touch) {
  Rect track = Owner().LocalRect();
  if (!interactable || track.size.x <= 0) return;
  float share = (Owner().ToLocal(touch.world).x - track.min.x) / track.size.x;
  // Reversed ends work too: from 10 down to 0, a touch at a quarter of the track gives 10 - 10 *
  // 0.25 = 7.5.
  Set(low + (high - low) * std::clamp(share, 0.0f, 1.0f));
}

void Slider::OnLayout() {
  Rect track = Owner().LocalRect();
  // Equal ends would divide by zero here.
  float share = high == low ? 0 : (value_ - low) / (high - low);
  if (Object* knob = Owner().Find("knob")) {
    knob->SetLocalPosition({track.min.x + track.size.x * share, knob->LocalPosition().y});
  }
  if (Object* fill = Owner().Find("fill")) {
    fill->SetAnchors(fill->AnchorMin(), {share, fill->AnchorMax().y});
  }
}

}  // namespace engine
