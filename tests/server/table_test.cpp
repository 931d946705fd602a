// Whole games between clients without a screen and the real server.
#include <gmock/gmock.h>

#include "server/chance.h"
#include "tests/server/table_client.h"
#include "tests/support/temporary_data.h"

namespace tests {
namespace {

using wire::GameMode;
using wire::GameState;
using wire::GameType;
using wire::RoomType;

constexpr int kBet = 500;

class Tables : public testing::Test {
 protected:
  Tables() : server_(clock_, TemporaryData::Folder()) {}

  TableClient& NewClient(uint32_t seed = 1) {
    clients_.push_back(std::make_unique<TableClient>(
        server_, clock_, "device " + std::to_string(clients_.size()), seed));
    return *clients_.back();
  }
  // False when it never happens.
  template <class Test>
  bool Wait(Test test, double seconds = 3600) {
    double end = clock_.Now() + seconds;
    while (!test()) {
      if (clock_.Now() > end || !clock_.Step()) return false;
    }
    return true;
  }
  bool PlayToTheEnd() {
    return Wait([&] {
      return std::ranges::all_of(clients_, [](const auto& client) {
        return client->result || client->gameState == GameState::InActive;
      });
    });
  }

  TemporaryData data_;
  HandClock clock_;
  server::Server server_;
  std::vector<std::unique_ptr<TableClient>> clients_;
};

struct Kind {
  GameType type;
  RoomType room;
};
constexpr Kind kKinds[] = {
    {GameType::Ludo, RoomType::Classic},    {GameType::Ludo, RoomType::Quick},
    {GameType::Ludo, RoomType::Master},     {GameType::Ludo, RoomType::Arrow},
    {GameType::Ludo, RoomType::QuickArrow}, {GameType::Ludo, RoomType::QuickClassic},
    {GameType::Vesko, RoomType::Classic},   {GameType::Vesko, RoomType::Quick},
    {GameType::Vesko, RoomType::VeskoLong}, {GameType::SnakeAndLadder, RoomType::Classic},
};

wire::RoomJoin Wanted(Kind kind, GameMode mode) {
  return {.roomCost = kBet, .gameMode = mode, .gameType = kind.type, .roomType = kind.room};
}

// What a client shows of the game.
std::vector<int> Shown(const TableClient& client) {
  std::vector<int> state;
  for (int seat = 0; seat < 4; ++seat) {
    const rules::PlayerData* player = client.gameData->GetPlayer(seat);
    if (!player) continue;
    state.insert(state.end(), {seat, player->killCount, player->goalCount});
    for (const auto& token : player->tokenData) state.push_back(token->position);
  }
  return state;
}

TEST_F(Tables, ABotComesAfterThreeSeconds) {
  TableClient& client = NewClient();
  client.Join(Wanted(kKinds[0], GameMode::OneVsOne));
  clock_.Pass(2.9);
  EXPECT_EQ(client.gameData->GetPlayers().size(), 1u);
  clock_.Pass(0.3);
  EXPECT_EQ(client.gameData->GetPlayers().size(), 2u);
  clock_.Pass(5);
  EXPECT_EQ(client.gameState, GameState::Active);
}

// From one person among bots to a table full of people.
TEST_F(Tables, WholeGamesEndAlikeForEverybody) {
  for (const Kind& kind : kKinds) {
    for (GameMode mode : {GameMode::OneVsOne, GameMode::FourPlayer}) {
      if (kind.type == GameType::SnakeAndLadder && mode != GameMode::OneVsOne) continue;
      int seats = mode == GameMode::OneVsOne ? 2 : 4;
      for (uint32_t seed = 0; seed < 12; ++seed) {
        SCOPED_TRACE(testing::Message() << "game " << int(kind.type) << ", room " << int(kind.room)
                                        << ", mode " << int(mode) << ", seed " << seed);
        server::Chance().Seed(seed);
        clients_.clear();
        for (int i = 0; i <= int(seed) % seats; ++i) {
          TableClient& client = NewClient(seed * 4 + i);
          client.undoEvery = seed % 3 == 0 ? 4 : 0;
          client.Join(Wanted(kind, mode));
        }
        ASSERT_TRUE(PlayToTheEnd()) << "it stands still";
        for (const auto& client : clients_) {
          EXPECT_EQ(client->restored, 0) << "the server refused something";
          EXPECT_EQ(client->checks, 0) << "the client lost the thread";
          EXPECT_EQ(Shown(*client), Shown(*clients_[0]));
          EXPECT_EQ(client->result->ranks, clients_[0]->result->ranks);
        }
        if (HasFailure()) return;
      }
    }
  }
}

}  // namespace
}  // namespace tests
