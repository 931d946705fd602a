/*
 * Spins its picture from the start but keeps it transparent until the patience has run out,
 * counting afresh at each enabling.
 */
#include "foundation/widgets/waiting.h"

#include "engine/component_type.h"
#include "engine/graphic.h"
#include "engine/world.h"

namespace game {
namespace {

const Components<Waiting> components;

}  // namespace

void Waiting::OnEnabled() {
  answer_.Begin();
  waited_ = 0;
  if (patience > 0) Owner().Get<Graphic>()->SetAlpha(0);
}

void Waiting::OnUpdate() {
  Spin();
  // With a patience of 0 this returns at once, and the alpha is never touched.
  if (waited_ >= patience) return;
  waited_ += World::Current()->Delta();
  if (waited_ >= patience) Owner().Get<Graphic>()->SetAlpha(1);
}

}  // namespace game
