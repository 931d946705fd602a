#pragma once

#include "engine/binding.h"
#include "engine/image.h"
#include "social/avatar_picture.h"

namespace game {

using namespace engine;

// One picture in the row of those who watch, with room for an emoji below it.
class SpectatorSlot : public Component {
 public:
  void Show(const std::string& avatarId);
  void Hide();
  void ShowEmoji(int number);

 private:
  Ref<AvatarPicture> avatar;
  Ref<Image> bubble, emoji;

 public:
  static constexpr auto scene = Scene(Needs<&SpectatorSlot::avatar>, Needs<&SpectatorSlot::bubble>,
                                      Needs<&SpectatorSlot::emoji>);
};

}  // namespace game
