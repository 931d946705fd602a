// From the dialogs of the lobby to a running table, with the real server on the real screen.
#include "engine/button.h"
#include "engine/resources.h"
#include "play/modals.h"
#include "tests/support/game/served_table.h"

namespace game {
namespace {

using rules::GameMode;
using rules::GameState;

class StartRoad : public ServedTable {
 protected:
  StartRoad() {
    game.world.DefineScene("GameScene", [](World&) {
      Instantiate(resources::FindTemplate("Prefabs/Scenes/GameScene"));
    });
    Me().gold = 100'000;
    Me().availableBets = Me().privateBets = {100, 500};
  }
  void Start(GameMode mode) {
    modals::OpenGameStartModal(mode, "", false, {});
    Pass(0.6f);
    game.Tap("startBtn");
  }
};

TEST_F(StartRoad, OneTapLeadsFromTheDialogToAGame) {
  Start(GameMode::OneVsOne);
  ASSERT_TRUE(Wait([this] { return games.gameState == GameState::Active; }, 60));
  EXPECT_EQ(games.gameData->GetPlayers().size(), 2u);
  EXPECT_FALSE(game.IsShown("GameCodePanel"));
}

// The phone may be far behind the server.
TEST_F(StartRoad, WhoLeavesSeesNoMoreMoves) {
  Start(GameMode::OneVsOne);
  ASSERT_TRUE(Wait([this] { return games.gameState == GameState::Active; }, 60));
  clock.Pass(200);
  games.GameQuit();
  Pass(0.6f);
  game.Tap("redBtn");
  EXPECT_TRUE(Wait([this] { return games.gameState == GameState::Over; }, 5));
}

TEST_F(StartRoad, ThePrivateTableShowsItsCodeAndWaits) {
  Start(GameMode::Private);
  ASSERT_TRUE(Wait([this] { return game.IsShown("GameCodePanel"); }, 60));
  Pass(1);
  EXPECT_TRUE(game.Shows(games.gameData->roomId));
  // Nobody can play alone.
  EXPECT_FALSE(game.Get<Button>("GameCodePanel/startBtn").IsInteractable());
}

// It has no rooms; what is played is the game itself.
TEST_F(StartRoad, ATableOfSnakesAndLaddersSaysSo) {
  modals::OpenSnakeLadderGameStartModal();
  Pass(0.6f);
  game.Tap("tab2");
  game.Tap("startBtn");
  ASSERT_TRUE(Wait([this] { return game.IsShown("GameCodePanel"); }, 60));
  EXPECT_TRUE(game.Shows("Mode: Snakes and Ladders"));
  EXPECT_TRUE(game.Shows("Snakes and Ladders"));
  EXPECT_TRUE(game.Shows("Bet " + std::to_string(games.gameConfiguration->roomCost)));
}

}  // namespace
}  // namespace game
