/*
 * Lets each star grow, turn and shrink, half a second after the one before it.
 */
#include "foundation/widgets/star_glare.h"

#include "engine/component_type.h"
#include "engine/tween.h"

namespace game {
namespace {

const Components<StarGlare> components;

constexpr float kBetweenStars = 0.5f;

}  // namespace

void StarGlare::OnStart() {
  // Hides the stars until the first effect, which may come after a delay.
  for (auto& star : stars) star->SetScale(0);
}

void StarGlare::Effect() {
  float wait = 0;
  for (auto& star : stars) {
    // Tweens left from the last round would work against the new ones.
    KillTweens(*star);
    star->SetScale(0);
    star->SetRotation(0);
    // After its wait a star takes 0.8 + 2 + 0.5 = 3.3 seconds, so the third ends at 4.3.
    Sequence()
        .Wait(wait)
        .Append(ScaleTo(*star, 1, 0.8f))
        .Append(RotateTo(*star, 90, 2))
        .Append(ScaleTo(*star, 0, 0.5f));
    wait += kBetweenStars;
  }
}

}  // namespace game
