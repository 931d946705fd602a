/*
 * Gives a dot the sprite, colour and width of its state. Sprite and width change at once, while
 * the colour is tweened.
 */
#include "foundation/widgets/page_indicator.h"

#include "engine/component_type.h"
#include "engine/tween.h"

namespace game {
namespace {

const Components<PageIndicator> components;

constexpr float kSeconds = 0.2f;

}  // namespace

void PageIndicator::Become(const std::string& shape, const Color& color, float width) {
  bubble->SetSprite("Sprites/" + shape);
  Owner().SetSize({width, Owner().Size().y});
  Tint(*bubble, color, kSeconds);
}

}  // namespace game
