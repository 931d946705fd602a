/*
 * Draws one switch of the settings, at once with Show or moving with Slide. Knob and text stand on
 * opposite sides, and off mirrors on: with the default places the knob goes from 36 to -36 and the
 * text from -28 to 28.
 */
#include "social/profile/setting_switch.h"

#include "engine/component_type.h"
#include "engine/tween.h"

namespace game {
namespace {

const Components<SettingSwitch> components;

void PlaceX(Object& object, float x) {
  // A slide still running would carry the object away from its new place.
  KillTweens(object);
  object.SetLocalPosition({x, object.LocalPosition().y});
}

}  // namespace

void SettingSwitch::Show(bool on) {
  ShowState(on);
  ShowKnob(on);
  PlaceX(knob->Owner(), on ? buttonXPos : -buttonXPos);
  PlaceX(state->Owner(), on ? toggleTextXPos : -toggleTextXPos);
}

void SettingSwitch::Slide(bool on, std::function<void()> done) {
  // By default the text arrives after 0.3 seconds and changes the look of knob and track, while
  // the knob moves on until 0.5 and then calls done. So slideSeconds has to stay above this value.
  constexpr float kStateIsEarlier = 0.2f;
  ShowState(on);
  MoveLocalX(state->Owner(), on ? toggleTextXPos : -toggleTextXPos, slideSeconds - kStateIsEarlier)
      .SetEase(Ease::kOutBack)
      .OnComplete([this, on] { ShowKnob(on); });
  MoveLocalX(knob->Owner(), on ? buttonXPos : -buttonXPos, slideSeconds)
      .SetEase(Ease::kOutBack)
      .OnComplete(std::move(done));
}

void SettingSwitch::ShowState(bool on) { state->SetTag(on ? "ON" : "OFF"); }

void SettingSwitch::ShowKnob(bool on) {
  knob->ToggleState(on);
  track->SetSprite(on ? "Sprites/ui/toggle_on" : "Sprites/ui/toggle_off");
}

}  // namespace game
