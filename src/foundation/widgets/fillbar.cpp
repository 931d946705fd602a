/*
 * Sets a bar and its text at once with UpdateBar, or over time with ChangeFill. The latter reads
 * the starting count back from the label, and a repeated CounterAnim then lowers it to the final
 * value.
 */
#include "foundation/widgets/fillbar.h"

#include <algorithm>

#include "engine/component_type.h"
#include "engine/tween.h"

namespace game {
namespace {

const Components<Fillbar> components;

constexpr const char* kCountDown = "CounterAnim";
// Of the time given, the part in which the bar moves.
constexpr float kMoving = 0.7f;

}  // namespace

void Fillbar::ShowCount(int shown) {
  counter->SetText(std::to_string(shown) + "/" + std::to_string(maxCap));
  if (!curr.empty() && counterSuff) counterSuff->SetTag(curr);
}

bool Fillbar::UpdateBar(int fillCount, int newCap) {
  maxCap = newCap;
  ShowCount(fillCount);
  // Without a cap there is nothing to divide by, so the bar is empty and not full.
  if (maxCap <= 0) {
    fillbarImage->SetFillAmount(0);
    return false;
  }
  // Only the bar is clamped: 12 of 10 fills it and still reads "12/10".
  fillbarImage->SetFillAmount(float(std::clamp(fillCount, 0, maxCap)) / float(maxCap));
  return fillCount >= maxCap;
}

void Fillbar::ChangeFill(int newCap, float time, int newVal) {
  finalVal = newVal;
  maxCap = newCap;
  float seconds = kMoving * time;
  float fill = maxCap > 0 ? float(finalVal) / float(maxCap) : 0;
  FillTo(*fillbarImage, fill, seconds);
  const std::string& shown = counter->GetText();
  count = 0;
  ReadValue(std::string_view(shown).substr(0, shown.find('/')), count);
  if (count <= 0) {
    CancelRepeat(kCountDown);
    return ShowCount(finalVal);
  }
  // With 8 shown and a time of 1, a tick comes every 0.7 / 8 = 0.0875 seconds.
  Repeat(kCountDown, 0, seconds / float(count), [this] { CounterAnim(); });
}

void Fillbar::CounterAnim() {
  // Shows the count before lowering it: from 8 to 5 the ticks show 8, 7, 6 and 5, and the last
  // ends the repeat.
  if (finalVal < count) return ShowCount(count--);
  ShowCount(finalVal);
  CancelRepeat(kCountDown);
}

}  // namespace game
