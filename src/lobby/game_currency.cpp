/*
 * Chooses the sprite for gold, gems or club points. The paths are fixed here, so a further
 * currency needs a case of its own before its icon can change.
 */
#include "lobby/game_currency.h"

#include "engine/component_type.h"

namespace game {
namespace {

const Components<GameCurrency> components;

}  // namespace

void GameCurrency::Initialise(wire::GameCurrencyType type) {
  switch (type) {
    case wire::GameCurrencyType::Gold:
      return icon->SetSprite("Sprites/currency/coin");
    case wire::GameCurrencyType::Gem:
      return icon->SetSprite("Sprites/currency/gem");
    case wire::GameCurrencyType::ClubPoints:
      return icon->SetSprite("Sprites/currency/club_points");
    default:
      return;
  }
}

}  // namespace game
