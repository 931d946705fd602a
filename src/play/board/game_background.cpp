/*
 * Picks the table sprite from the game type on enabling, so a configuration that changes while
 * this is shown takes effect only at the next enabling.
 */
#include "play/board/game_background.h"

#include "engine/component_type.h"
#include "table/table.h"

namespace game {
namespace {

const Components<GameBackground> components;

}  // namespace

void GameBackground::OnEnabled() {
  const auto& game = TableOf(*this).gameConfiguration;
  // Without a configuration it counts as Ludo, whose sprite also serves every type not named
  // below.
  wire::GameType type = game ? game->gameType : wire::GameType::Ludo;
  SetSprite(type == wire::GameType::Vesko            ? "Sprites/table/table_vesko"
            : type == wire::GameType::SnakeAndLadder ? "Sprites/table/table_snakes"
                                                     : "Sprites/table/table_ludo");
}

}  // namespace game
