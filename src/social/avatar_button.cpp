/*
 * Initialise gives the button its id and picture and leaves it unselected; a tap merely raises
 * "avatar-tap" with that id, so the mark, overlay and ring change when somebody calls
 * ToggleSelection.
 */
#include "social/avatar_button.h"

#include "engine/component_type.h"
#include "foundation/event_manager.h"

namespace game {
namespace {

const Components<AvatarButton> components;

}  // namespace

void AvatarButton::Initialise(const std::string& avatarId) {
  selfAvatarId = avatarId;
  fbAvatar->SetAvatarId(avatarId);
  ToggleSelection(false);
}

void AvatarButton::ToggleSelection(bool selected) {
  checkMark->SetActive(selected);
  overlay->SetActive(selected);
  borderRing->SetSprite(selected ? "Sprites/social/avatar_on" : "Sprites/social/avatar_off");
}

void AvatarButton::OnSelected() { Raise("avatar-tap", selfAvatarId); }

}  // namespace game
