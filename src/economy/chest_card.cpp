#include "economy/chest_card.h"

#include "engine/component_type.h"
#include "foundation/number_formatter.h"
#include "wire/common.h"

namespace game {
namespace {

const engine::Components<ChestCard> components;

const char* PictureOf(wire::GameCurrencyType currency) {
  using Type = wire::GameCurrencyType;
  switch (currency) {
    case Type::Gold:
      return "Sprites/currency/coin_pile";
    case Type::Gem:
      return "Sprites/currency/gem_pile";
    case Type::Boost:
      return "Sprites/currency/boost";
    case Type::Chest:
      return "Sprites/currency/chest";
    case Type::Miner:
      return "Sprites/currency/miner";
    case Type::Shovel:
      return "Sprites/currency/shovel";
    case Type::Pickaxe:
      return "Sprites/currency/pickaxe";
    case Type::ClubPoints:
      return "Sprites/currency/club_points";
    case Type::SpecialEventPrimaryAmmo:
      return "Sprites/currency/ammo";
    default:
      return "Sprites/currency/card";
  }
}

}  // namespace

void ChestCard::Initialize(wire::GameCurrencyType currency, int64_t amount) {
  icon->SetSprite(PictureOf(currency));
  count->SetText("+" + NumberFormatter::ToSimpleK(static_cast<double>(amount)));
}

}  // namespace game
