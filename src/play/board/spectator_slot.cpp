/*
 * Shows one viewer's picture, from which an emoji can pop out in a bubble and fade away.
 */
#include "play/board/spectator_slot.h"

#include "engine/tween.h"

namespace game {
namespace {

const Components<SpectatorSlot> components;

}  // namespace

void SpectatorSlot::Show(const std::string& avatarId) {
  avatar->SetAvatarId(avatarId);
  // Slots are used again for other viewers, so a bubble left from the last one must go.
  bubble->Owner().SetActive(false);
  Owner().SetActive(true);
}

void SpectatorSlot::Hide() { Owner().SetActive(false); }

void SpectatorSlot::ShowEmoji(int number) {
  constexpr float kPop = 0.2f, kFade = 3, kAway = 102;
  Sprite picture = FindSprite("Sprites/Emoji/e_" + std::to_string(number));
  if (!picture) return;
  Object& self = bubble->Owner();
  self.SetActive(true);
  self.SetLocalPosition({});
  self.SetScale(0);
  emoji->SetSprite(picture);
  emoji->SetAlpha(1);
  bubble->SetAlpha(1);
  // Players have the row at the bottom of the screen.
  bool upwards = Owner().Position().y < 0;
  self.SetRotation(upwards ? 180 : 0);
  // The bubble's half turn would put the emoji on its head; a half turn of its own sets it
  // upright.
  emoji->Owner().SetRotation(upwards ? 180 : 0);
  MoveLocalY(self, upwards ? kAway : -kAway, kPop).SetEase(Ease::kOutBack);
  ScaleTo(self, 1, kPop).SetEase(Ease::kOutBack);
  // The fade starts along with the pop, but this ease begins slowly: after 0.75 of the 3 seconds
  // only about 3% is gone.
  Fade(*emoji, 0, kFade).SetEase(Ease::kInOutQuart);
  Fade(*bubble, 0, kFade).SetEase(Ease::kInOutQuart);
}

}  // namespace game
