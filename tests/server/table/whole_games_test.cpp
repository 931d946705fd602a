// Whole games between clients without a screen and the real server.
#include "server/chance.h"
#include "tests/server/table/tables.h"

namespace tests {
namespace {

// What a client shows of the game.
std::vector<int> Shown(const TableClient& client) {
  // A flat list of seat, kills, goals and token positions for each player. Empty seats are
  // skipped, but the seat number in front keeps two different tables from looking equal.
  std::vector<int> state;
  for (int seat = 0; seat < 4; ++seat) {
    const rules::PlayerData* player = client.gameData->GetPlayer(seat);
    if (!player) continue;
    state.insert(state.end(), {seat, player->killCount, player->goalCount});
    for (const auto& token : player->tokenData) state.push_back(token->position);
  }
  return state;
}

// Each TEST_P below runs once for every kind in kKinds.
struct WholeGames : Tables, testing::WithParamInterface<Kind> {};

// From one person among bots to a table full of people.
TEST_P(WholeGames, EndAlikeForEverybody) {
  for (GameMode mode : {GameMode::OneVsOne, GameMode::FourPlayer}) {
    if (GetParam().type == GameType::SnakeAndLadder && mode != GameMode::OneVsOne) continue;
    int seats = mode == GameMode::OneVsOne ? 2 : 4;
    for (uint32_t seed = 0; seed < 12; ++seed) {
      SCOPED_TRACE(testing::Message() << "mode " << int(mode) << ", seed " << seed);
      server::Chance().Seed(seed);
      clients_.clear();
      // The number of people follows the seed: with four seats, seeds 0 to 3 bring one to four
      // people, and twelve seeds bring each number three times.
      for (int i = 0; i <= int(seed) % seats; ++i) {
        TableClient& client = NewClient(seed * 4 + i);
        // Every third seed also takes rolls back, about one chance in four.
        client.undoEvery = seed % 3 == 0 ? 4 : 0;
        client.Join(SeatFor(mode, GetParam()));
      }
      ASSERT_TRUE(PlayToTheEnd()) << "it stands still";
      for (const auto& client : clients_) {
        EXPECT_EQ(client->restored, 0) << "the server refused something";
        EXPECT_EQ(client->checks, 0) << "the client lost the thread";
        EXPECT_EQ(Shown(*client), Shown(*clients_[0]));
        EXPECT_EQ(client->result->ranks, clients_[0]->result->ranks);
        EXPECT_EQ(client->coins, client->Account().coins);
      }
      if (HasFailure()) return;
    }
  }
}

TEST_P(WholeGames, EndAlikeWhenLinesBreak) {
  engine::Random random(5);
  for (uint32_t seed = 0; seed < 12; ++seed) {
    SCOPED_TRACE(seed);
    server::Chance().Seed(seed);
    clients_.clear();
    for (int i = 0; i < 2; ++i) {
      NewClient(seed * 2 + i).Join(SeatFor(GameMode::OneVsOne, GetParam()));
    }
    // Two people and no bots, so both ends of the game suffer the breaks.
    bool ends = false;
    for (int cuts = 0; cuts < 500 && !ends; ++cuts) {
      clock_.Pass(random.Float(0.1f, 30));
      TableClient& client = *clients_[random.Int(0, 2)];
      client.Disconnect();
      clock_.Pass(random.Int(0, 5) == 0 ? random.Float(10, 60) : random.Float(0, 2));
      client.Return();
      // Both results are needed, as a client can miss the end while its line is down and learns it
      // only from the room check after Return.
      ends = clients_[0]->result && clients_[1]->result;
    }
    ASSERT_TRUE(ends) << "it stands still";
    EXPECT_EQ(clients_[0]->result->ranks, clients_[1]->result->ranks);
    // A rebuilt client takes its coins from the answer and adds a win itself, so a stake or win
    // counted twice would show here.
    for (const auto& client : clients_) EXPECT_EQ(client->coins, client->Account().coins);
    if (HasFailure()) return;
  }
}

INSTANTIATE_TEST_SUITE_P(All, WholeGames, testing::ValuesIn(kKinds),
                         [](const auto& info) { return NameOf(info.param); });

TEST_F(Tables, TakeNoRollBackWithoutGems) {
  TableClient& poor = NewClient();
  poor.undoEvery = 1;
  // This is the account on the server, so the last check sees its real balance. It is set after
  // NewClient because the constructor fills it up to 100'000.
  int64_t& gems = poor.player->user.gems;
  gems = server::Room::kUndoGems[0] - 1;
  poor.Join(SeatFor(GameMode::OneVsOne, kQuickLudo));
  ASSERT_TRUE(PlayToTheEnd());
  EXPECT_GT(poor.restored, 0) << "the server refused it";
  EXPECT_GE(gems, 0);
}

// The server plays for somebody who does nothing, until they want their seat back.
TEST_F(Tables, SeatsArePlayedForTheIdle) {
  TableClient& idle = NewClient();
  idle.peopleTap = false;
  idle.Join(SeatFor(GameMode::OneVsOne, kQuickLudo));
  clock_.Pass(1);
  // GetPlayer gives null for an empty seat, so this may only be called once the join is answered,
  // hence the second before it.
  auto type = [&] { return idle.gameData->GetPlayer(idle.Seat())->playerType; };
  ASSERT_TRUE(Wait([&] { return type() == wire::PlayerType::SelfBot; }, 60));
  idle.peopleTap = true;
  // Nothing but this message asks for the seat back; tapping again would not be enough to change
  // the type within the second allowed below.
  idle.SayNext("CH", wire::GameCancel());
  ASSERT_TRUE(Wait([&] { return type() == wire::PlayerType::Self; }, 1));
  ASSERT_TRUE(PlayToTheEnd());
  EXPECT_EQ(idle.restored, 0);

  // This time nobody asks for the seat, and the game must still reach its end.
  idle.peopleTap = false;
  idle.Join(SeatFor(GameMode::OneVsOne, kQuickLudo));
  ASSERT_TRUE(PlayToTheEnd());
  EXPECT_EQ(idle.restored, 0);
}

// Each costs more than the one before, and a film pays for one of them at each table.
TEST_F(Tables, TakeRollsBackForTheirPrice) {
  TableClient& client = NewClient();
  int32_t& films = client.player->user.freeUndoCount;
  films = 2;  // one more than the table takes
  client.undoEvery = 1;
  wire::RoomJoin wanted = SeatFor(GameMode::OneVsOne, kQuickLudo);
  wanted.undoAdWatched = true;
  client.Join(wanted);
  ASSERT_TRUE(Wait([&] { return client.gameState == GameState::Active; }));
  client.SayNext("UAW", wire::FreeUndoAdWatched{.adWatched = true});
  ASSERT_TRUE(PlayToTheEnd());
  auto isTakenBack = [](const auto& json) { return json.find("\"PU\":\"UNA\"") != json.npos; };
  auto rolls = std::ranges::count_if(client.received, isTakenBack);
  // Three are needed to meet each of the three prices.
  ASSERT_GE(rolls, 3);
  auto [first, second, later] = server::Room::kUndoGems;
  // With five rolls taken back, one is free, one costs second and three cost later.
  EXPECT_EQ(client.Account().gems, 100'000 - second - later * (rolls - 2))
      << "the first one is free";
  EXPECT_EQ(films, 1);
}

}  // namespace
}  // namespace tests
