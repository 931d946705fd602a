#pragma once

#include <string>

#include "engine/binding.h"
#include "engine/image.h"
#include "social/avatar_picture.h"

namespace game {

using namespace engine;

// One picture to choose from in the avatar picker, which hears "avatar-tap" with its id.
class AvatarButton : public Component {
 public:
  void Initialise(const std::string& avatarId);
  void ToggleSelection(bool selected);
  void OnSelected();
  const std::string& GetAvatarId() const { return selfAvatarId; }

 private:
  Ref<AvatarPicture> fbAvatar;
  Ref<Object> checkMark, overlay;
  Ref<Image> borderRing;
  std::string selfAvatarId;

 public:
  static constexpr auto scene =
      Scene(Needs<&AvatarButton::fbAvatar>, Needs<&AvatarButton::checkMark>,
            Needs<&AvatarButton::overlay>, Needs<&AvatarButton::borderRing>,
            Tap<&AvatarButton::OnSelected>);
};

}  // namespace game
