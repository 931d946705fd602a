#include "server/quests.h"

#include "server/levels.h"
#include "server/new_player.h"
#include "server/table/results.h"
#include "tests/server/test_phone.h"

namespace server {
namespace {

TEST(Quests, PayOnceWhenTheyAreDone) {
  TestServer home;
  TestPhone phone(home.server, "device");
  phone.isDeaf = true;
  wire::UserPayload& user = phone.player->user;
  RewardQuests(phone);
  EXPECT_EQ(phone.Codes(), "");
  user.questData->quest1->progress = 3;
  int64_t coins = user.coins;
  RewardQuests(phone);
  RewardQuests(phone);
  EXPECT_EQ(user.coins, coins + 200);
  EXPECT_TRUE(user.questData->quest1->collected);
  // New levels count once as well, and each of them.
  user.xp = LevelStart(3);
  RewardQuests(phone);
  RewardQuests(phone);
  EXPECT_EQ(user.coins, coins + 200 + 2 * 400);
  // Nothing of it has been confirmed when somebody else logs in on the same line.
  home.server.LogIn(phone, home.server.players.Add("", "other device"));
  EXPECT_EQ(user.coins, coins);
}

// New quests come between the prize and the news that it got lost.
TEST(Quests, AreStillPaidWhenTheyWereRenewed) {
  TestServer home;
  tests::HandClock& clock = home.clock;
  TestPhone phone(home.server, "device");
  phone.isDeaf = true;
  Player& player = *phone.player;
  wire::UserPayload& user = player.user;
  RenewQuests(clock, player);
  user.questData->quest1->progress = 100'000;
  int64_t coins = user.coins;
  RewardQuests(phone);
  int64_t prize = user.coins - coins;
  EXPECT_GT(prize, 0);
  clock.Pass(24 * 3600);
  RenewQuests(clock, player);
  EXPECT_FALSE(user.questData->quest1->collected);
  phone.OnEnd();
  EXPECT_EQ(user.coins, coins);
  RenewQuests(clock, player);
  RewardQuests(phone);
  EXPECT_EQ(user.coins, coins + prize);
  RenewQuests(clock, player);
  EXPECT_FALSE(user.questData->quest1->collected);
}

// The prize of the last one has been used, and that of the one before can be taken back.
TEST(Quests, PayNoLevelTwice) {
  TestServer home;
  TestPhone phone(home.server, "device");
  phone.isDeaf = true;
  wire::UserPayload& user = phone.player->user;
  for (int level : {2, 4}) {
    user.xp = LevelStart(level);
    RewardQuests(phone);
  }
  user.coins = 500;
  phone.OnEnd();
  RewardQuests(phone);
  EXPECT_EQ(user.coins, 500);
}

TEST(Quests, CountNoGameThatWasLeft) {
  tests::HandClock clock;
  Player player{.user = NewPlayer(1)};
  player.user.questData.Make().quest1 = wire::QuestItem{.id = "play_5"};
  EXPECT_EQ(Reward(clock, player, {}, {.rank = 0}).quest1Progress, 0);
  EXPECT_EQ(Reward(clock, player, {}, {.rank = 4}).quest1Progress, 1);
  EXPECT_EQ(Reward(clock, player, {}, {.rank = 4}).quest1Progress, 2);
}

TEST(Quests, AnEasyOneADayAndAHardOneForAWeek) {
  tests::HandClock clock;
  Player player{.user = NewPlayer(1)};
  auto& quests = player.user.questData;
  auto visitAfter = [&](double hours) {
    clock.Pass(hours * 3600);
    RenewQuests(clock, player);
  };
  visitAfter(0);
  visitAfter(23);
  wire::Text hard = quests->quest2->id;
  constexpr int kSome = -1;  // which no quest is content with
  // Every evening, sometimes a bit earlier than the day before.
  for (int day = 0; day < 6; ++day) {
    quests->quest1->progress = quests->quest2->progress = kSome;
    visitAfter(day % 2 ? 23.5 : 24.5);
    EXPECT_EQ(quests->quest1->progress, 0);
    EXPECT_EQ(quests->quest2->progress, kSome);
    EXPECT_EQ(quests->quest2->id, hard);
  }
  visitAfter(48);
  EXPECT_EQ(quests->quest2->progress, 0);
  quests->quest2->collected = true;
  visitAfter(24);
  EXPECT_FALSE(quests->quest2->collected);
}

}  // namespace
}  // namespace server
