/*
 * Tweens a dot's colour and width side by side over the same time, so that both changes end
 * together; its height stays.
 */
#include "lobby/page_indicator.h"

#include "engine/component_type.h"
#include "engine/tween.h"

namespace game {
namespace {

const Components<PageIndicator> components;

constexpr float kSeconds = 0.2f;

}  // namespace

void PageIndicator::Become(const Color& color, float width) {
  Tint(*bubble, color, kSeconds);
  ResizeTo(bubble->Owner(), {width, bubble->Owner().Size().y}, kSeconds);
}

}  // namespace game
