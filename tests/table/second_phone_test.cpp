// The player sits at a table of the real server, and opens the game on another phone.
#include <gtest/gtest.h>

#include "engine/resources.h"
#include "table/game_manager.h"
#include "tests/support/game/online_player.h"
#include "tests/support/game/other_window.h"

namespace game {
namespace {

// Takes a waiting player's session over from a second window, and checks that the message about it
// survives the back key, whichever answer follows, and that Close asks the app to quit.
TEST(SecondPhone, LeavesNobodyAtATableThatStandsStill) {
  tests::OnlinePlayer me;
  me.game.world.DefineScene("GameScene", [](World&) {
    Instantiate(resources::FindTemplate("Prefabs/Scenes/GameScene"));
  });
  The<GameManager>().Init({.gameMode = wire::GameMode::Private,
                           .gameType = wire::GameType::Ludo,
                           .roomType = wire::RoomType::Classic,
                           .isRemoteGame = true});
  // The player has to sit at the table before the other window logs in, or the case would not be
  // tested.
  me.Wait([&] { return me.game.IsShown("codePanel"); });
  tests::OtherWindow other(me.server.Port(), "fb-1");
  const char* message = "You opened the game on another device. Close it there to play here.";
  me.WaitFor(message);
  // Both answers are tried in one session, so the message must also outlast the first.
  for (const char* answer : {"Yes", "No"}) {
    me.game.Run(1);
    me.game.Back();
    me.game.Run(1);
    me.game.Tap(answer);
    me.game.Run(1);
    EXPECT_TRUE(me.game.Shows(message)) << answer;
  }
  me.game.Tap("Close");
  EXPECT_TRUE(me.game.world.QuitAsked());
}

}  // namespace
}  // namespace game
