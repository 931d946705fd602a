/*
 * Places a tooltip at a world position plus a local offset and hides it after a set time; showing
 * it again first cancels the timer still running.
 */
#include "competitions/timed_tooltip.h"

#include "engine/component_type.h"

namespace game {
namespace {

const Components<TimedTooltip> components;

}  // namespace

void TimedTooltip::Toggle(Vec2 world) {
  constexpr float kSamePlace = 1;
  Vec2 before = Owner().Position();
  bool wasShown = Owner().IsActive();
  // Shown first, so that both positions compared include the offset.
  ShowAt(world);
  Vec2 way = Owner().Position() - before;
  if (wasShown && way.x * way.x + way.y * way.y < kSamePlace) Hide();
}

void TimedTooltip::ShowAt(Vec2 world) {
  Hide();
  Owner().SetPosition(world);
  Owner().SetLocalPosition(Owner().LocalPosition() + offset);
  Owner().SetActive(true);
  timer_ = After(seconds, [this] { Owner().SetActive(false); });
}

void TimedTooltip::Hide() {
  CancelAfter(timer_);
  Owner().SetActive(false);
}

}  // namespace game
