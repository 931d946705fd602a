/*
 * Shows one avatar to choose from and reports a tap with the id that Initialise stored. The tap
 * itself leaves the mark unchanged; ToggleSelection sets check mark, overlay and ring together, so
 * they agree.
 */
#include "lobby/avatar_button.h"

#include "engine/component_type.h"
#include "foundation/event_manager.h"

namespace game {
namespace {

const Components<AvatarButton> components;

constexpr Color kChosen{0, 1, 0, 1};
constexpr Color kOther{1, 1, 1, 1};

}  // namespace

void AvatarButton::Initialise(const std::string& avatarId) {
  selfAvatarId = avatarId;
  fbAvatar->SetAvatarId(avatarId);
  ToggleSelection(false);
}

void AvatarButton::ToggleSelection(bool selected) {
  checkMark->SetActive(selected);
  overlay->SetActive(selected);
  borderRing->SetColor(selected ? kChosen : kOther);
}

void AvatarButton::OnSelected() { Raise("avatar-tap", selfAvatarId); }

}  // namespace game
