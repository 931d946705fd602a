/*
 * Fades an image out quickly, then loops a fade in and a fade out of the same random length.
 */
#include "foundation/widgets/glitter.h"

#include "engine/component_type.h"
#include "engine/image.h"
#include "engine/world.h"

namespace game {
namespace {

const Components<Glitter> components;

constexpr float kFadeOut = 0.1f;
constexpr float kShortest = 1;
constexpr float kLongest = 4.5f;

}  // namespace

void Glitter::OnEnabled() {
  auto* image = Owner().Get<Image>();
  if (!image) return;
  Fade(*image, 0, kFadeOut);
  float seconds = World::Current()->random.Float(kShortest, kLongest);
  Sequence loop;
  loop.Append(Fade(*image, 1, seconds)).Append(Fade(*image, 0, seconds));
  // The delay lets the first fade finish before the loop takes over the image. The loop has no end
  // of its own, so it is kept for OnDisabled to kill.
  loop_ = loop.SetDelay(kFadeOut).SetLoops(-1);
}

}  // namespace game
