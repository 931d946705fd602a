/*
 * Puts dice pictures on images, from the game's own sprites where there are any. For one face,
 * body and pips are separate sprites, and a dice without its own body gets a plain one until its
 * bundle answers. A whole dice is a single sprite.
 */
#include "dice/dice_picture.h"

#include <algorithm>

#include "account/config_manager.h"
#include "economy/chests/reward_card.h"
#include "engine/bundle.h"
#include "engine/component_type.h"
#include "engine/resources.h"
#include "foundation/asset_manager.h"
#include "wire/economy/dice_cards.h"

namespace game {
namespace {

const Components<DiceFacePicture> components;

}  // namespace

void DiceFacePicture::Show(const std::string& diceId, int face) {
  if (!resources::IsSafeName(diceId)) return;
  // Set before the request below, because the answer is compared with it. Dice 12 with face 3
  // gives "dice12_3".
  side_ = "dice" + diceId + "_" + std::to_string(face);
  if (Sprite own = FindSprite("Sprites/dice/pips_" + std::to_string(face))) pips->SetSprite(own);
  // An earlier bundle picture may have hidden the pips.
  pips->Owner().SetActive(true);
  Sprite own = FindSprite("Sprites/dice/body_" + diceId);
  body->SetSprite(own ? own : FindSprite("Sprites/dice/body_1"));
  if (own) return;
  // A dice that is newer than the game has a picture for each side, with its pips.
  The<AssetManager>().GetDice(
      diceId, {*this, [this, side = side_](const AssetManager::BundlePointer& bundle) {
                 Sprite picture = bundle ? bundle->FindSprite(side) : Sprite();
                 // The answer can come after another face or dice was asked for, and must not
                 // replace that one.
                 if (!picture || side != side_) return;
                 body->SetSprite(picture);
                 pips->Owner().SetActive(false);
               }});
}

void ShowDice(Image& picture, const std::string& diceId, float premiumScale) {
  Sprite dice = DiceFace(diceId);
  picture.SetSprite(dice ? dice : FindSprite("Sprites/dice/face_6"));
  const auto& premium = The<ConfigManager>().GetDiceCollectionConfig().premiumDices;
  bool isPremium = std::ranges::find(premium, diceId) != premium.end();
  // Set in both cases, since the image may have shown a premium dice before.
  picture.Owner().SetScale(isPremium ? premiumScale : 1);
}

}  // namespace game
