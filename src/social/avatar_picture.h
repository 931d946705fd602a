#pragma once

#include <string>

#include "engine/binding.h"
#include "engine/image.h"

namespace game {

using namespace engine;

// The picture of a player. It stands on an Image, whose own sprite shows for players without one.
class AvatarPicture : public Component {
 public:
  // An empty id shows the default picture.
  void SetAvatarId(const std::string& avatarId, const std::string& profilePicURL = {});
  void SetDefaultAvatar();
  const std::string& GetAvatarId() const { return avatarId_; }

 private:
  Ref<Image> image;
  std::string avatarId_;

 public:
  static constexpr auto scene = Scene(Optional<&AvatarPicture::image>);
};

}  // namespace game
