#include "social/avatar_picture.h"

#include "engine/component_type.h"
#include "engine/resources.h"

namespace game {
namespace {

const Components<AvatarPicture> components;

}  // namespace

void AvatarPicture::SetAvatarId(const std::string& avatarId, const std::string&) {
  SetDefaultAvatar();
  avatarId_ = avatarId;
  if (!image || !resources::IsSafeName(avatarId)) return;
  std::string picture = "Sprites/avatars/" + avatarId;
  if (!resources::FindFile(picture).empty()) {
    image->SetOverrideSprite(FindSprite(picture));
  }
}

void AvatarPicture::SetDefaultAvatar() {
  if (!image) image = Owner().Get<Image>();
  if (image) image->SetOverrideSprite({});
}

}  // namespace game
