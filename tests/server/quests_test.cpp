#include "server/quests.h"

#include <gtest/gtest.h>

#include "server/server.h"
#include "tests/server/hand_clock.h"
#include "tests/support/temporary_data.h"

namespace server {
namespace {

struct Listener : Session {
  using Session::Session;
  void SendText(std::string_view json) override { said += json; }
  void Close() override {}
  std::string said;
};

TEST(Quests, PayOnceWhenTheyAreDone) {
  tests::TemporaryData data;
  tests::HandClock clock;
  Server server(clock, data.Folder());
  Listener session(server);
  session.player = &server.players.Add("", "device");
  wire::UserPayload& user = session.player->user;
  RewardQuests(session);
  EXPECT_EQ(session.said, "");
  user.questData->quest1->progress = 3;
  int64_t coins = user.coins;
  RewardQuests(session);
  RewardQuests(session);
  EXPECT_EQ(user.coins, coins + 200);
  EXPECT_TRUE(user.questData->quest1->collected);
  // A new level counts once as well.
  user.xp += 2'000;
  RewardQuests(session);
  RewardQuests(session);
  EXPECT_EQ(user.coins, coins + 200 + 400);
}

}  // namespace
}  // namespace server
