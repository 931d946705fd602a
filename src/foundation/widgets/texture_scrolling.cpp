/*
 * Shifts the image's texture by the world's clock on each update and puts the first offset back
 * when disabled.
 */
#include "foundation/widgets/texture_scrolling.h"

#include <cmath>

#include "engine/component_type.h"
#include "engine/world.h"

namespace game {
namespace {

const Components<TextureScrolling> components;

}  // namespace

void TextureScrolling::OnStart() {
  _image = Owner().Get<Image>();
  if (_image) _savedOffset = _image->TextureOffset();
}

void TextureScrolling::OnUpdate() {
  if (!_image) return;
  double run = World::Current()->Now() * ScrollSpeed;
  // Only the fraction is kept, so the offset stays between 0 and 1: a run of -0.25 gives 0.75.
  auto offset = float(run - std::floor(run));
  _image->SetTextureOffset({offset, offset});
}

void TextureScrolling::OnDisabled() {
  if (_image) _image->SetTextureOffset(_savedOffset);
}

}  // namespace game
