/*
 * Repeats the effect from when the component is enabled until it is disabled.
 */
#include "foundation/widgets/repeating_effect.h"

namespace game {

void RepeatingEffect::OnEnabled() {
  Repeat("Effect", startDelay, repeatRate, [this] { Effect(); });
}

void RepeatingEffect::OnDisabled() { CancelRepeat("Effect"); }

}  // namespace game
