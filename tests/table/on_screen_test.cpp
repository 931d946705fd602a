// Whole games with the real server on the real screen, played by a finger. With PICTURES=folder
// they leave pictures there.
#include <gmock/gmock.h>

#include <cstdlib>

#include "engine/resources.h"
#include "tests/table/played_table.h"
#include "tests/table/served_table.h"

namespace game {
namespace {

using rules::GameMode;
using rules::GameState;
using rules::GameType;
using rules::RoomType;

// Runs served games on the real game scene. The condition that Play gives to Wait is also the
// player: it taps as it is asked whether the game is over.
class OnScreen : public ServedTable {
 protected:
  OnScreen() {
    game.world.DefineScene("GameScene", [](World&) {
      Instantiate(resources::FindTemplate("Prefabs/Scenes/GameScene"));
    });
  }

  // Until the game is over. False when nothing happens for too long.
  bool Play(const rules::GameConfiguration& wanted) {
    // The same seed before every game, so that the server's chance doesn't differ from run to run.
    server::Chance().Seed(1);
    games.Init(wanted);
    Pass(0.1f);
    const char* pictures = std::getenv("PICTURES");
    int frame = 0;
    return Wait([&] {
      // Taps on calls 8, 16, 24 and so on, which leaves the screen some frames to react.
      if (++frame % 8 == 0) tests::TapSomething(game, *game.world.Roots().front());
      // Pictures are taken at frames 20, 320, 620 and so on. Their names hold the game type and
      // the frame, so two kinds of the same type would overwrite each other's.
      if (pictures && frame % 300 == 20)
        game.SavePicture(std::string(pictures) + "/" + std::to_string(int(wanted.gameType)) + "_" +
                         std::to_string(frame) + ".png");
      return games.gameState == GameState::Over;
    });
  }
};

struct Kind {
  GameType type;
  RoomType room;
  GameMode mode;
};

TEST_F(OnScreen, WholeGamesArePlayedByTaps) {
  for (const Kind& kind : {Kind{GameType::Ludo, RoomType::QuickArrow, GameMode::FourPlayer},
                           Kind{GameType::Vesko, RoomType::Quick, GameMode::OneVsOne},
                           Kind{GameType::SnakeAndLadder, RoomType::Classic, GameMode::OneVsOne}}) {
    SCOPED_TRACE(testing::Message() << "game " << int(kind.type));
    ASSERT_TRUE(Play({.gameMode = kind.mode,
                      .gameType = kind.type,
                      .roomType = kind.room,
                      .roomCost = 500,
                      .isRemoteGame = true}));
    // Leaves the finished table before the next kind starts on the same fixture.
    games.MoveToLobby();
    Pass(0.1f);
  }
}

}  // namespace
}  // namespace game
