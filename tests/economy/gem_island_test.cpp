/*
 * Plays through the window of the gem islands: buying an island with coins and tools, turning
 * pages while an answer is on its way, and watching the tub fill. The first test runs against the
 * real server and so checks prices and claims as the server counts them. The others set up the
 * player by hand and pass in answers, which lets them choose the moment at which one arrives.
 */
#include <gmock/gmock.h>

#include "account/user_manager.h"
#include "economy/modals.h"
#include "examples/example.h"
#include "foundation/event_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/yr_time.h"
#include "tests/support/fake_phone.h"
#include "tests/support/game/online_player.h"
#include "tests/support/game/player.h"
#include "tests/support/harness.h"

namespace game {
namespace {

// Against the real server, which keeps the tub.
TEST(GemIslands, AreBoughtWithToolsAndThenMine) {
  tests::OnlinePlayer online;
  tests::Harness& game = online.game;
  const UserData& user = CurrentUser();
  modals::OpenGemIslandLayer();
  // The islands are null until the server's first answer, and nothing can be bought before that.
  online.Wait([&] { return !user.gemIslandData.AllIslandData.IsNull(); });
  game.Run(0.5f);
  int64_t gold = user.gold, gems = user.gems;
  game.Tap("buyBtn");
  online.WaitFor("Claim");
  game.Run(1);
  // The panel has come back up.
  float claimY = game.world.WorldToPixels(game.Find("Claim").Position()).y;
  EXPECT_GT(claimY, 0);
  EXPECT_LT(claimY, game.world.ScreenPixels().y);
  EXPECT_EQ(user.gold, gold - 5'000);
  EXPECT_EQ(user.shovels, 2);
  game.Tap("Claim");
  // Waits for the server's new balance, as the gems come with its answer.
  online.Wait([&] { return user.gems == gems + 20; });
  game.Run(5);
  EXPECT_TRUE(game.Shows("0/100"));
  // The next one costs more than is left.
  game.Tap("nextBtn");
  game.Run(1.2f);
  game.Tap("buyBtn");
  game.Run(0.5f);
  EXPECT_TRUE(game.Shows("You need more tools or coins for this island"));
  // The purchase was refused for want of means, so the player still owns only the first island.
  EXPECT_EQ(user.gemIslandData.AllIslandData.size(), 1u);
}

TEST_F(LoggedIn, AnIslandThatIsBoughtOpensOnItsOwnPageOnly) {
  Me().gold = 100'000;
  Me().shovels = Me().pickaxes = Me().miners = 9;
  wire::GemIslandDataAck answer{
      .gemIslandData = wire::GemIslandData{.AllIslandData = {{"Driftwood", wire::IslandData()}}}};
  Answer("GIDA", answer);
  modals::OpenGemIslandLayer();
  game.Run(1);
  game.Tap("nextBtn");
  game.Run(1);
  game.Tap("buyBtn");
  // Turns back before the purchase is answered, so that the answer finds another page open.
  game.Tap("prevBtn");
  game.Run(1);
  // Only what is played from the answer onwards counts below.
  phone.audio.played.clear();
  answer.gemIslandData->AllIslandData["Coral"] = wire::IslandData();
  Answer("BGIA", answer);
  game.Run(0.1f);
  EXPECT_THAT(phone.audio.played, testing::Not(testing::Contains("new_level")));
  Raise("back-btn-pressed");
  game.Run(1);
  EXPECT_FALSE(The<ModalManager>().IsModalOpen());
}

TEST_F(LoggedIn, AnIslandIsBoughtOnceItsPriceIsShown) {
  Me().gold = 100'000;
  Me().shovels = Me().pickaxes = Me().miners = 9;
  Answer("GIDA", wire::GemIslandDataAck{.gemIslandData = wire::GemIslandData()});
  modals::OpenGemIslandLayer();
  game.Run(1);
  // Forgets the messages sent while the window opened, so only those of the taps are compared.
  sent.clear();
  game.Tap("nextBtn");
  game.Tap("buyBtn");
  EXPECT_EQ(SentCodes(), "") << "the price is still that of the first one";
  game.Run(0.6f);
  game.Tap("buyBtn");
  EXPECT_EQ(SentCodes(), "") << "a second tap on that price";
  game.Run(0.5f);
  game.Tap("buyBtn");
  EXPECT_EQ(SentCodes(), "BGI");
}

TEST(GemIslands, TheTubFillsWhileItIsWatched) {
  tests::Harness game;
  tests::FakePhone phone{game.world};
  UserData& user = examples::SetStage(game.world);
  user.gemIslandData = {.AllIslandData = {{"Driftwood", wire::IslandData()}},
                        .fillCount = 10,
                        .fillRate = 0.5f,
                        .maxGemMiningCap = 50};
  // 12 minutes and 5 seconds at half a gem a minute make 6 whole gems, which with the 10 in the
  // tub gives 16.
  user.lastGemFillCountUpdate = YRTime::UtcAfter(-12 * 60 - 5);
  modals::OpenGemIslandLayer();
  game.Run(0.5f);
  EXPECT_TRUE(game.Shows("16/50"));
  // Two more hours would add 60 gems, but the tub stops at its cap of 50.
  game.utc += 2 * 60 * 60 * 1000;
  game.Run(601);
  EXPECT_TRUE(game.Shows("50/50"));
  user.gemIslandData.fillCount = 57;  // the server may count on
  modals::OpenGemIslandLayer();
  game.Run(0.5f);
  EXPECT_TRUE(game.Shows("50/50"));
}

}  // namespace
}  // namespace game
