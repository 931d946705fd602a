#include "play/gifts/gift_picture.h"

#include "engine/bundle.h"
#include "engine/resources.h"
#include "foundation/asset_manager.h"
#include "wire/economy/reward_config.h"

namespace game {

void FindGiftPicture(const wire::Gift& gift, Target& owner,
                     std::function<void(const Sprite&)> found) {
  std::string file = gift.file, name = gift.sprite;
  if (!resources::IsSafeName(file) || !resources::IsSafeName(name)) return;
  if (Sprite picture = FindSprite("Sprites/Gifts/" + file + "/" + name)) return found(picture);
  The<AssetManager>().GetGift(
      file, {owner, [name, found = std::move(found)](const auto& bundle) {
               if (Sprite picture = bundle ? bundle->FindSprite(name) : Sprite()) {
                 found(picture);
               }
             }});
}

}  // namespace game
