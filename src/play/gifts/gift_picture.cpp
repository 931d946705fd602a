/*
 * Finds a gift's picture among the built-in sprites first and otherwise in a downloaded bundle.
 */
#include "play/gifts/gift_picture.h"

#include "account/config_manager.h"
#include "engine/bundle.h"
#include "engine/resources.h"
#include "foundation/asset_manager.h"
#include "wire/economy/reward_config.h"

namespace game {
namespace {

// None for a picture that has to be downloaded.
Sprite BuiltIn(const wire::Gift& gift) {
  // Names that IsSafeName refuses never become part of a path; the empty sprite sends the caller
  // on to the bundle.
  if (!resources::IsSafeName(gift.file) || !resources::IsSafeName(gift.sprite)) return {};
  return FindSprite("Sprites/Gifts/" + gift.file + "/" + gift.sprite);
}

}  // namespace

void FindGiftPicture(const wire::Gift& gift, Target& owner,
                     std::function<void(const Sprite&)> found) {
  if (Sprite picture = BuiltIn(gift)) return found(picture);
  // The sprite's name is copied, as the gift may be gone when the bundle comes. A missing bundle
  // or sprite means found is not called.
  The<AssetManager>().GetGift(
      gift.file, {owner, [name = gift.sprite, found = std::move(found)](const auto& bundle) {
                    if (Sprite picture = bundle ? bundle->FindSprite(name) : Sprite()) {
                      found(picture);
                    }
                  }});
}

void LoadGiftPictures() {
  for (const auto& [id, gift] : The<ConfigManager>().GetGiftConfig().gifts) {
    // Built-in pictures need no download.
    if (gift && !BuiltIn(*gift)) The<AssetManager>().LoadGift(gift->file);
  }
}

}  // namespace game
