#include "social/avatar_picture.h"

#include "engine/component_type.h"
#include "engine/resources.h"

namespace game {
namespace {

const engine::Components<AvatarPicture> components;

}  // namespace

void AvatarPicture::SetAvatarId(const std::string& avatarId, const std::string&) {
  SetDefaultAvatar();
  avatarId_ = avatarId;
  if (!image || !engine::resources::IsSafeName(avatarId)) return;
  std::string picture = "Sprites/avatars/" + avatarId;
  if (!engine::resources::FindFile(picture).empty()) {
    image->SetOverrideSprite(engine::FindSprite(picture));
  }
}

void AvatarPicture::SetDefaultAvatar() {
  if (!image) image = Owner().Get<engine::Image>();
  if (image) image->SetOverrideSprite({});
}

}  // namespace game
