/*
 * Shows progress as the filled share of a bar, either at once or in a short move.
 */
#include "economy/chests/chest_meter.h"

#include <algorithm>

#include "engine/component_type.h"
#include "engine/tween.h"

namespace game {
namespace {

const Components<ChestMeter> components;

constexpr float kSeconds = 0.2f;

float ShareOf(int end, int max) {
  // Without a positive max the bar is empty; 30 of 20 stops at 1.
  return max <= 0 ? 0 : std::clamp(float(end) / float(max), 0.0f, 1.0f);
}

}  // namespace

void ChestMeter::SetFilled(int end, int max) {
  // A move still running would write over the new amount.
  KillTweens(*topmeter);
  topmeter->SetFillAmount(ShareOf(end, max));
}

void ChestMeter::DoFilling(int end, int max) { FillTo(*topmeter, ShareOf(end, max), kSeconds); }

}  // namespace game
