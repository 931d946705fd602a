/*
 * Slides the glare from its start to its end position on each repeat.
 */
#include "foundation/widgets/slide_shine.h"

#include "engine/component_type.h"
#include "engine/tween.h"
#include "foundation/widgets/slide_glare.h"

namespace game {
namespace {

const Components<SlideShine, SlideGlare> components;

}  // namespace

void SlideShine::Effect() {
  // Without this the second slide would begin where the first ended.
  glare->SetLocalPosition({StartPosX, 0});
  MoveLocalX(*glare, EndPosX, SlideDuration);
}

}  // namespace game
