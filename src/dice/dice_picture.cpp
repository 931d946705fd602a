#include "dice/dice_picture.h"

#include <algorithm>

#include "account/config_manager.h"
#include "economy/chests/reward_card.h"
#include "engine/component_type.h"
#include "engine/resources.h"
#include "wire/economy/dice_cards.h"

namespace game {
namespace {

const Components<DiceFacePicture> components;

}  // namespace

void DiceFacePicture::Show(const std::string& diceId, int face) {
  if (!resources::IsSafeName(diceId)) return;
  if (Sprite own = FindSprite("Sprites/dice/body_" + diceId)) body->SetSprite(own);
  if (Sprite own = FindSprite("Sprites/dice/pips_" + std::to_string(face))) pips->SetSprite(own);
}

void ShowDice(Image& picture, const std::string& diceId, float premiumScale) {
  if (Sprite dice = DiceFace(diceId)) picture.SetSprite(dice);
  const auto& premium = The<ConfigManager>().GetDiceCollectionConfig().premiumDices;
  bool isPremium = std::ranges::find(premium, diceId) != premium.end();
  picture.Owner().SetScale(isPremium ? premiumScale : 1);
}

}  // namespace game
