/*
 * Setters that request a redraw only when the value differs, so setting the same one every frame
 * costs no drawing.
 */
#include "engine/graphic.h"

#include "engine/object.h"

namespace engine {

void Graphic::SetColor(const Color& color) {
  if (color_ == color) return;
  color_ = color;
  Owner().RequestDraw();
}

void Graphic::SetShade(float shade) {
  if (shade_ == shade) return;
  shade_ = shade;
  Owner().RequestDraw();
}

void Group::SetAlpha(float alpha) {
  if (alpha_ == alpha) return;
  alpha_ = alpha;
  Owner().RequestDraw();
}

}  // namespace engine
