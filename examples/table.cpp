#include "examples/example.h"
#include "foundation/modal_manager.h"
#include "table/game_manager.h"

namespace examples {
namespace {

using wire::GameType;

// A table with bots, as one with people looks.
template <GameType type>
void Play() {
  rules::GameConfiguration game;
  game.gameMode =
      type == GameType::SnakeAndLadder ? wire::GameMode::OneVsOne : wire::GameMode::FourPlayer;
  game.gameType = type;
  game.roomType = wire::RoomType::Classic;
  game.roomCost = 1000;
  game.isRemoteGame = true;
  game.againstAI = true;
  game::The<game::GameManager>().Init(game);
}

const Examples table = {
    {"GameScene", &Play<GameType::Ludo>},
    {"LudoBoard", &Play<GameType::Ludo>},
    {"VeskoBoard", &Play<GameType::Vesko>},
    {"SnakeBoard", &Play<GameType::SnakeAndLadder>},
    // Parts of a table can't stand alone.
    {"FourCornerBoard", &Play<GameType::Ludo>},
    {"GameHud", &Play<GameType::Ludo>},
    {"ChatUI", &Play<GameType::Ludo>},
    {"UndoHandler", &Play<GameType::Ludo>},
    {"UndoAd", &Play<GameType::Ludo>},
    {"SnakeLadderRulesModal", [] { game::The<game::ModalManager>().OpenSnakeLadderRulesModal(); }},
};

}  // namespace
}  // namespace examples
