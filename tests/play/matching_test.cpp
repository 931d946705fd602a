#include "account/user_manager.h"
#include "examples/example.h"
#include "foundation/event_manager.h"
#include "play/matching/matching_layer.h"
#include "tests/support/fake_phone.h"
#include "tests/support/harness.h"
#include "wire/economy/ad_reward.h"

namespace game {
namespace {

TEST(Seating, OwnPlayerBelowPartnerOppositeOthersAsTheyCome) {
  struct {
    int population, self;
    bool teamup;
    std::vector<int> arrivals, seats;
  } cases[] = {
      {2, 3, false, {1, 3}, {1, 0}},
      {4, 1, false, {3, 0, 1, 2}, {1, 2, 0, 3}},
      {4, 1, true, {0, 3, 2, 1}, {1, 2, 3, 0}},
      {3, 0, false, {0, 1, 2, 3}, {0, 1, 2, -1}},  // one too many
  };
  for (const auto& each : cases) {
    Seating seating;
    seating.Reset(each.population, each.self, each.teamup);
    std::vector<int> seats;
    for (int player : each.arrivals) seats.push_back(seating.GetSeatFor(player));
    EXPECT_EQ(seats, each.seats);
  }
}

TEST(Seating, ALeaverFreesTheSeat) {
  Seating seating;
  seating.Reset(4, 0, false);
  for (int player : {0, 1, 2}) seating.GetSeatFor(player);
  EXPECT_EQ(seating.Leave(3), -1);
  EXPECT_EQ(seating.Leave(1), 1);
  EXPECT_EQ(seating.Seated(), 2);
  EXPECT_EQ(seating.GetSeatFor(3), 1);
}

TEST(InfoPanel, EachNoticeHasItsOwnTime) {
  tests::Harness player;
  auto& panel = *player.Open("Matching/InfoPanel").Get<InfoPanel>();
  panel.Show("First", "", 1);
  player.Run(0.8f);
  panel.Show("Second", "", 2);
  player.Run(1);
  EXPECT_TRUE(player.Shows("Second"));
  player.Run(2);
  EXPECT_FALSE(player.Shows("Second"));
}

TEST(InfoPanel, HangsFromTheTopWhateverCoversTheScreen) {
  tests::Harness player;
  Object& safe = player.OpenXml("<SafeArea><Include src='Matching/InfoPanel' top='0'/></SafeArea>");
  auto& panel = *safe.GetInChildren<InfoPanel>(true);
  for (float banner : {0, 100}) {
    player.world.SetCovered({.top = 60, .bottom = banner});
    panel.Show("First", "", 1);
    player.Run(0.8f);
    float top = panel.Owner().Position().y + panel.Owner().Size().y / 2;
    EXPECT_NEAR(top, player.world.ScreenUnits().y / 2 - 60, 1);
    player.Run(1);
  }
}

TEST(MatchingLayerTest, SeatsFillByThemselves) {
  struct {
    std::string settings;
    std::vector<int> searching;  // seats, every second
    const char* pool;
  } cases[] = {
      {"population='2'", {2, 2, 1, 0}, "10K"},
      {"population='3'", {3, 3, 1, 0}, "10K"},
      {"population='4'", {4, 4, 2, 1, 1, 0}, "15K"},
      {"isTeamup='true'", {0, 0, 4, 4, 2, 2, 0}, "20K"},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.settings);
    tests::Harness player;
    player.OpenXml("<MatchingLayerTest " + each.settings +
                   "><Include id='testLayer' src='Matching/MatchingLayer'/></MatchingLayerTest>");
    player.Run(0.5f);
    for (int searching : each.searching) {
      EXPECT_EQ(std::ranges::count(player.Texts(), "Searching..."), searching);
      player.Run(1);
    }
    player.Run(1.5f);
    EXPECT_TRUE(player.Shows(each.pool));
    player.Run(1);
    EXPECT_FALSE(player.IsShown("wait"));
  }
}

class Matching : public testing::Test {
 protected:
  Matching() { examples::SetStage(player.world); }
  MatchingLayer& Layer() { return *player.world.Find<MatchingLayer>(); }
  void Open(const char* example) { examples::Examples::Find(example)->open(); }

  tests::Harness player;
  tests::FakePhone phone{player.world};
};

TEST_F(Matching, TheLastPlayerSendsAllBetsIntoThePool) {
  Open("MatchingLayer");
  EXPECT_TRUE(player.Shows("Searching..."));
  Layer().AddPlayer(2, "Leo", "15", "", true);
  EXPECT_FALSE(player.Shows("Searching..."));
  player.Run(3);
  EXPECT_TRUE(player.Shows("15K"));
  player.Run(1);
  EXPECT_FALSE(player.IsShown("wait"));
}

// Friends who search as a team would leave each other.
TEST_F(Matching, WhoSearchesAloneCanCancelAlsoAGameInTeams) {
  Open("MatchingLayer");
  rules::GameConfiguration game{.gameMode = wire::GameMode::FourPlayer, .teamup = true};
  Layer().InitScreen(game, 0, false);
  EXPECT_TRUE(player.Shows("Cancel"));
  game.gameMode = wire::GameMode::Teamup;
  Layer().InitScreen(game, 0, false);
  EXPECT_FALSE(player.Shows("Cancel"));
}

TEST_F(Matching, AGameThatEndsAtOnceKeepsItsResult) {
  Open("MatchingLayer");
  Layer().AddPlayer(2, "Leo", "15", "", true);
  player.Run(1);
  Layer().ShowGameEnd({.gameEndMessage = "Well Done!", .ranks = {1}}, {}, "");
  player.Run(5);
  EXPECT_TRUE(player.Shows("Well done!"));
  EXPECT_TRUE(player.Shows("15K"));
}

TEST_F(Matching, OnlyALoserIsOfferedAnAd) {
  Open("DuelOpponent");
  player.Run(2);
  EXPECT_TRUE(player.Shows("Win coins back"));
  wire::GameEndAdRewardAck reward{.value = 1'800, .type = "coins"};
  Raise("game-end-ad-reward", EventDataGameEndAdRewardAck{&reward});
  player.Run(3);
  EXPECT_FALSE(player.Shows("Win coins back"));
  EXPECT_TRUE(player.Shows("1.8K"));

  Layer().ShowGameEnd({.gameEndMessage = "Well Done!", .ranks = {1, 0, 2}, .recoveryCoins = 2'000},
                      {}, "");
  player.Run(2);
  EXPECT_FALSE(player.Shows("Win coins back"));
}

}  // namespace
}  // namespace game
