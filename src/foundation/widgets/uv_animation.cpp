/*
 * Sets the image's sideways texture offset from the world's clock on each update, so no position
 * has to be stored.
 */
#include "foundation/widgets/uv_animation.h"

#include "engine/component_type.h"
#include "engine/image.h"
#include "engine/world.h"

namespace game {
namespace {

const Components<UVAnimation> components;

}  // namespace

void UVAnimation::OnUpdate() {
  auto* image = Owner().Get<Image>();
  if (image) image->SetTextureOffset({float(World::Current()->Now() * scrollX), 0});
}

}  // namespace game
