#pragma once

#include <string>

#include "engine/binding.h"
#include "engine/image.h"

namespace game {

using namespace engine;

// The picture of a player. It stands on an Image, whose own sprite shows for players without one.
class AvatarPicture : public Component {
 public:
  // One of the game's own pictures, or the player's at the social network. An address goes before
  // the id; both may come from other players. An empty id shows the default picture.
  void SetAvatarId(const std::string& avatarId, const std::string& profilePicURL = {});
  void SetDefaultAvatar();
  const std::string& GetAvatarId() const { return avatarId_; }
  // Whether it shows more than the default.
  bool HasPicture() const { return hasPicture_; }

  // From the store: the picture, or none. By now this may show somebody else.
  void OnFetched(const std::string& key, const Sprite& picture);

 private:
  void Show(const Sprite& picture);
  // False when there is no such address.
  bool ShowFrom(const std::string& key, const std::string& address);

  Ref<Image> image;
  std::string avatarId_;
  bool hasPicture_ = false;
  std::string wanted_;  // the store's key of the picture

 public:
  static constexpr auto scene = Scene(Optional<&AvatarPicture::image>);
};

}  // namespace game
