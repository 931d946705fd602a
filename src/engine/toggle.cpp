/*
 * Keeps a two-state switch and its two child objects in step.
 */
#include "engine/toggle.h"

#include "engine/object.h"

namespace engine {

void Toggle::Set(bool on) {
  if (on_ == on) return;
  SetWithoutNotice(on);
  // Copied, since the callback may replace onChange while it runs.
  auto notice = onChange;
  if (notice) notice(on);
}

void Toggle::SetWithoutNotice(bool on) {
  on_ = on;
  Show();
}

void Toggle::Show() {
  if (Object* on = Owner().Find("on")) on->SetActive(on_);
  if (Object* off = Owner().Find("off")) off->SetActive(!on_);
}

bool Toggle::OnTap(const Touch&) {
  // The tap returns true even when the switch is locked.
  if (interactable) Set(!on_);
  return true;
}

}  // namespace engine
