/*
 * Follows players from the search to the end of the game: which seat each one gets, how long
 * notices stay, and how the matching layer shows searching, the pool and the result. Seating is
 * tested as plain logic, while the panel and the layer run in a harness. The Matching tests open a
 * named example first, then call the layer or raise an event and let time pass. Several act while
 * an animation is under way, so the lengths of their runs matter.
 */
#include "account/user_manager.h"
#include "examples/example.h"
#include "foundation/event_manager.h"
#include "play/matching/matching_layer.h"
#include "tests/support/game/game_fixture.h"
#include "wire/economy/ad_reward.h"

namespace game {
namespace {

TEST(Seating, OwnPlayerBelowPartnerOppositeOthersAsTheyCome) {
  // Seat 0 is kept for the own player, however late they come. In the third case self is 1: player
  // 0 gets seat 1, partner 3 gets seat 2 opposite, player 2 gets seat 3, and self takes 0. Without
  // teams the others fill 1, 2, 3 in order of arrival, and whoever finds no seat gets -1.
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
  // Leave returns the seat that became free, or -1 for a player who had none. Player 3 then gets
  // the freed seat 1 and not seat 3, which was never used.
  EXPECT_EQ(seating.Leave(3), -1);
  EXPECT_EQ(seating.Leave(1), 1);
  EXPECT_EQ(seating.Seated(), 2);
  EXPECT_EQ(seating.GetSeatFor(3), 1);
}

TEST(InfoPanel, EachNoticeHasItsOwnTime) {
  tests::Harness game;
  auto& panel = *game.Open("Matching/InfoPanel").Get<InfoPanel>();
  panel.Show("First", "", 1);
  game.Run(0.8f);
  // The first notice would end at 1 second, the second at 0.8 + 2 = 2.8. The looks at 1.8 and 3.8
  // seconds show that the old time does not cut the new notice short, and that the new one does
  // end.
  panel.Show("Second", "", 2);
  game.Run(1);
  EXPECT_TRUE(game.Shows("Second"));
  game.Run(2);
  EXPECT_FALSE(game.Shows("Second"));
}

TEST(InfoPanel, HangsFromTheTopWhateverCoversTheScreen) {
  tests::Harness game;
  Object& safe = game.OpenXml("<SafeArea><Include src='Matching/InfoPanel' top='0'/></SafeArea>");
  auto& panel = *safe.GetInChildren<InfoPanel>(true);
  // The bottom cover changes between the rounds while the top one stays at 60, so the panel's
  // upper edge must be 60 below the screen's both times.
  for (float banner : {0, 100}) {
    game.world.SetCovered({.top = 60, .bottom = banner});
    panel.Show("First", "", 1);
    game.Run(0.8f);
    float top = panel.Owner().Position().y + panel.Owner().Size().y / 2;
    EXPECT_NEAR(top, game.world.ScreenUnits().y / 2 - 60, 1);
    game.Run(1);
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
    tests::Harness game;
    game.OpenXml("<MatchingLayerTest " + each.settings +
                 "><Include id='testLayer' src='Matching/MatchingLayer'/></MatchingLayerTest>");
    game.Run(0.5f);
    // Looks at 0.5, 1.5, 2.5 seconds and so on, away from the whole seconds, and counts the seats
    // that still search.
    for (int searching : each.searching) {
      EXPECT_EQ(std::ranges::count(game.Texts(), "Searching..."), searching);
      game.Run(1);
    }
    game.Run(1.5f);
    EXPECT_TRUE(game.Shows(each.pool));
    game.Run(1);
    EXPECT_FALSE(game.IsShown("wait"));
  }
}

class Matching : public OnStage {
 protected:
  // Looks the layer up at each call, so an example must have been opened before.
  MatchingLayer& Layer() { return *game.world.Find<MatchingLayer>(); }
  void Open(const char* example) { examples::Examples::Find(example)->open(); }
};

TEST_F(Matching, TheLastPlayerSendsAllBetsIntoThePool) {
  Open("MatchingLayer");
  EXPECT_TRUE(game.Shows("Searching..."));
  Layer().AddPlayer(2, "Leo", "15", "", true);
  EXPECT_FALSE(game.Shows("Searching..."));
  game.Run(3);
  EXPECT_TRUE(game.Shows("15K"));
  game.Run(1);
  EXPECT_FALSE(game.IsShown("wait"));
}

// Their tap on Cancel can cross the last player's coming.
TEST_F(Matching, WhoLeavesAFullTableLeavesTheOthersSearching) {
  Open("MatchingLayer");
  Layer().AddPlayer(2, "Leo", "15", "", true);
  // The table above needs up to 3 seconds to fill its pool, so at 1.5 the bets are under way when
  // Leo goes. The layer has to return to searching, and Mia's coming must then lead to the same
  // 15K with no label left from the first try.
  game.Run(1.5f);
  Layer().RemovePlayer(2);
  game.Run(3);
  EXPECT_TRUE(game.Shows("Searching..."));
  EXPECT_TRUE(game.Shows("Cancel"));
  EXPECT_TRUE(game.Shows("5K"));
  Layer().AddPlayer(2, "Mia", "15", "", true);
  game.Run(3);
  EXPECT_TRUE(game.Shows("15K"));
  EXPECT_FALSE(game.Shows("-5K"));
}

// Friends who search as a team would leave each other.
TEST_F(Matching, WhoSearchesAloneCanCancelAlsoAGameInTeams) {
  Open("MatchingLayer");
  rules::GameConfiguration search{.gameMode = wire::GameMode::FourPlayer, .teamup = true};
  Layer().InitScreen(search, 0, false);
  EXPECT_TRUE(game.Shows("Cancel"));
  // Only the mode changes; the teamup flag is set both times and so cannot be what hides the
  // button.
  search.gameMode = wire::GameMode::Teamup;
  Layer().InitScreen(search, 0, false);
  EXPECT_FALSE(game.Shows("Cancel"));
}

TEST_F(Matching, AGameThatEndsAtOnceKeepsItsResult) {
  Open("MatchingLayer");
  Layer().AddPlayer(2, "Leo", "15", "", true);
  // The result comes before the pool has had its time to fill. What is still running must neither
  // hide the message nor stop the pool short of 15K.
  game.Run(1);
  Layer().ShowGameEnd({.gameEndMessage = "Well Done!", .ranks = {1}}, {}, "");
  game.Run(5);
  EXPECT_TRUE(game.Shows("Well done!"));
  EXPECT_TRUE(game.Shows("15K"));
}

// The last win can bring more than there is room for.
TEST_F(Matching, TheVaultShowsAllThatAWinPutsIn) {
  UserData& player = CurrentUser();
  player.vaultLevel = 1;
  player.vaultCoins = 47'000;
  player.xp = 100'000;
  Open("MatchingLayer");
  Layer().AddPlayer(2, "Leo", "15", "", true);
  Layer().ShowGameEnd({.gameEndMessage = "Well Done!", .ranks = {1}}, {}, "");
  // At 2 seconds the old sum still stands. The win then adds 5K, and 47K + 5K is shown as 52K, not
  // held down to the 50K that the vault has room for.
  game.Run(2);
  EXPECT_TRUE(game.Shows("47K / 50K"));
  game.Run(5);
  EXPECT_TRUE(game.Shows("52K / 50K"));
}

TEST_F(Matching, OnlyALoserIsOfferedAnAd) {
  Open("DuelOpponent");
  game.Run(2);
  EXPECT_TRUE(game.Shows("Win coins back"));
  // The event carries only a pointer, so the reward is a local that lives until the test ends.
  wire::GameEndAdRewardAck reward{.value = 1'800, .type = "coins"};
  Raise("game-end-ad-reward", EventDataGameEndAdRewardAck{&reward});
  game.Run(3);
  EXPECT_FALSE(game.Shows("Win coins back"));
  EXPECT_TRUE(game.Shows("1.8K"));

  // Coins to recover are given here as well, so it must be the win that keeps the offer away.
  Layer().ShowGameEnd({.gameEndMessage = "Well Done!", .ranks = {1, 0, 2}, .recoveryCoins = 2'000},
                      {}, "");
  game.Run(2);
  EXPECT_FALSE(game.Shows("Win coins back"));
}

TEST_F(Matching, GemsFromAnAdJoinThoseThatThePlayerHas) {
  CurrentUser().gems = 37;
  Open("DuelOpponent");
  wire::GameEndAdRewardAck reward{.value = 5, .type = "gems"};
  Raise("game-end-ad-reward", EventDataGameEndAdRewardAck{&reward});
  // Right after the event the old count still shows; it rises to 37 + 5 = 42 as time runs, and
  // does not start from the reward alone.
  EXPECT_TRUE(game.Shows("37"));
  game.Run(3);
  EXPECT_TRUE(game.Shows("42"));
  EXPECT_FALSE(game.Shows("Share"));
}

}  // namespace
}  // namespace game
