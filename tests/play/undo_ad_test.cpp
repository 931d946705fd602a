/*
 * Follows an ad for an undo from the offer to the server's confirmation, in a Ludo game of one
 * against one. A fake ad and raised signals drive it, and the test reads the button and the flag
 * in the game's configuration. The steps build on each other: an ad that comes too late, one that
 * is watched, a reconnection and the final answer.
 */
#include "account/config_manager.h"
#include "foundation/awaited.h"
#include "tests/support/game/player.h"
#include "tests/table/played_table.h"
#include "wire/account/ad_rules.h"

namespace game {
namespace {

using rules::GameMode;
using rules::PlayerType;

TEST_F(LoggedIn, AWatchedAdEarnsItsUndoAcrossABrokenConnection) {
  LogIn(RichPayload());
  // The ad during the game goes with the value 2.
  Me().experimentData = {{"FUXP", 2}};
  Me().freeUndoAdsEnabled = true;
  Me().freeUndoCount = 1;
  The<ConfigManager>().UpdatedAdsRewardConfig(wire::MultipleAdsRewardConfig{
      .freeUndoAds = wire::FreeUndoAdsConfig{.allowedGameModes = {GameMode::OneVsOne},
                                             .maxAllowedPerSession = 2}});
  Object& scene = game.OpenXml("<PlayedScene fill='true'/>");
  tests::PlayedTable& table = scene.Get<tests::PlayedScene>()->table;
  table.Create({.gameMode = GameMode::OneVsOne,
                .gameType = rules::GameType::Ludo,
                .roomType = rules::RoomType::Classic,
                .isRemoteGame = true});
  game.OpenXml("<Box fill='true'><Include src='Ludo/LudoBoard'/></Box>", &scene);
  table.Start(PlayerType::Self, PlayerType::Remote);
  table.gameData->maxUndoCount = 3;
  game.OpenXml("<Box fill='true'><Include src='Table/UndoAd'/></Box>", &scene);
  game.Run();

  // Ends with 1, so the button is there for the taps that follow.
  for (int left : {0, 1}) {
    Me().freeUndoCount = left;
    Raise("undo-ad-watch-update");
    EXPECT_EQ(game.IsShown("adBtn"), left > 0);
  }
  // A reference, so it follows the configuration as it changes. It holds as long as the table
  // keeps that object.
  bool& hasAsked = table.gameConfiguration->freeUndoAdWatched;
  game.Tap("adBtn");
  // It is shown as soon as there is one, but not when the game is over by then.
  phone.ads.initializing.at(0)();
  game.Run();
  // The second ad made. at() throws if there is none, which ends the test here.
  tests::FakeAd& ad = *phone.ads.made.at(1);
  ad.isLoaded = true;
  table.gameState = rules::GameState::Over;
  Raise("interstitial-ad-loaded");
  EXPECT_EQ(ad.shows, 0);
  EXPECT_FALSE(game.IsShown("adBtn")) << "nobody waits for it any more";
  // Takes the first ad back, so the next tap has to wait for a new one to load.
  ad.isLoaded = false;
  table.gameState = rules::GameState::Active;
  Raise("undo-ad-watch-update");
  game.Tap("adBtn");
  ad.Raise(ad.loaded);
  game.Run();
  EXPECT_EQ(ad.shows, 1);
  Raise("interstitial-ad-closed");
  game.Run(0.6f);
  EXPECT_TRUE(hasAsked);

  // Back at the table, the server knows nothing of it.
  hasAsked = false;
  Awaited::OnConnected();
  // The flag was cleared above, so the watched ad must be remembered outside the configuration to
  // be set again.
  Raise("undo-ad-watch-update");
  EXPECT_TRUE(hasAsked);
  // With the server's answer the undo is settled, and the offer goes away.
  Raise("undo-ad-watched-acked");
  EXPECT_FALSE(game.IsShown("adBtn"));
}

}  // namespace
}  // namespace game
