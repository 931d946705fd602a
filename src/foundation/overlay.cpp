/*
 * Colours an overlay's background and switches the object that takes its touches.
 */
#include "foundation/overlay.h"

#include "engine/component_type.h"

namespace game {
namespace {

const Components<Overlay> components;

// Compares the squared distance to (0, 0, 0, 1), so tiny rounding differences still count as
// black.
bool IsOpaqueBlack(const Color& color) {
  float alpha = color.a - 1;
  return color.r * color.r + color.g * color.g + color.b * color.b + alpha * alpha < 1e-10f;
}

}  // namespace

void Overlay::SetProperty(const Color& color, bool eatTouches) {
  if (!IsOpaqueBlack(color)) mainBackground->SetColor(color);
  touchEater->SetActive(eatTouches);
}

}  // namespace game
