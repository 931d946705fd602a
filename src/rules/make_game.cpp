/*
 * Chooses the concrete engine or bot for a table by the game type in its configuration.
 * `table.gameConfiguration` has to be set before either call, as both read through it at once.
 */
#include "rules/make_game.h"

#include "rules/ludo/ludo_ai.h"
#include "rules/ludo/ludo_engine.h"
#include "rules/snake/snake_engine.h"
#include "rules/vesko/vesko_ai.h"
#include "rules/vesko/vesko_engine.h"

namespace rules {

std::unique_ptr<GameEngine> MakeGameEngine(TableContext& table) {
  const GameConfiguration& game = *table.gameConfiguration;
  switch (game.gameType) {
    case GameType::Vesko:
      return std::make_unique<VeskoEngine>(table, game.roomType, game.PlayerCount());
    case GameType::Ludo:
      return std::make_unique<LudoEngine>(table, game.roomType, game.PlayerCount());
    case GameType::SnakeAndLadder:
      return std::make_unique<SnakeEngine>(table, game.roomType, game.PlayerCount());
    default:
      return nullptr;
  }
}

// A game can have an engine and still get null here, so the two results need separate checks.
std::unique_ptr<GameAI> MakeGameAI(TableContext& table) {
  switch (table.gameConfiguration->gameType) {
    case GameType::Vesko:
      return std::make_unique<VeskoAI>(table);
    case GameType::Ludo:
      return std::make_unique<LudoAI>(table);
    default:
      return nullptr;
  }
}

}  // namespace rules
