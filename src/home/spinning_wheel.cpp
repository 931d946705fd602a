/*
 * Turns the owner again and again while it is enabled, with a rest between turns, by a random
 * number of full rounds and fields.
 */
#include "home/spinning_wheel.h"

#include "engine/component_type.h"
#include "engine/world.h"

namespace game {
namespace {

const Components<SpinningWheel> components;

constexpr float kTurnSeconds = 3;
constexpr float kRestSeconds = 12;
constexpr float kField = 45;  // degrees

}  // namespace

void SpinningWheel::OnEnabled() {
  Repeat("turn", 1, kTurnSeconds + kRestSeconds, [this] { Turn(); });
}

void SpinningWheel::OnDisabled() {
  CancelRepeat("turn");
  turn_.Kill(true);
}

// It always stops on a field.
void SpinningWheel::Turn() {
  Random& random = World::Current()->random;
  float turns = static_cast<float>(random.Int(2, 4));
  float fields = static_cast<float>(random.Int(0, 7));
  // Three rounds and two fields run to -1170 degrees. OnComplete then sets -90, which looks the
  // same without the full rounds in the angle.
  turn_ = RotateTo(Owner(), -360 * turns - kField * fields, kTurnSeconds, true)
              .SetEase(Ease::kOutCubic)
              .OnComplete([this, fields] { Owner().SetRotation(-kField * fields); });
}

}  // namespace game
