/*
 * Tweens one object to local x 200 within a second, each time the base's timer fires.
 */
#include "foundation/widgets/button_scale_anim.h"

#include "engine/component_type.h"
#include "engine/tween.h"

namespace game {
namespace {

const Components<ButtonScaleAnim> components;

}  // namespace

void ButtonScaleAnim::Effect() { MoveLocalX(*buttonrect, 200, 1); }

}  // namespace game
