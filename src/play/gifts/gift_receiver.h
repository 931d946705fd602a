#pragma once

#include "engine/binding.h"
#include "engine/image.h"
#include "social/avatar_picture.h"

namespace rules {
class PlayerData;
}

namespace game {

// Somebody at the table who is to get a gift, in the colour of the seat.
class GiftReceiver : public Component {
 public:
  void Show(const rules::PlayerData& player);

 private:
  Ref<AvatarPicture> picture;
  Ref<Image> ring, mark;

 public:
  static constexpr auto scene =
      Scene(Needs<&GiftReceiver::picture>, Needs<&GiftReceiver::ring>, Needs<&GiftReceiver::mark>);
};

}  // namespace game
