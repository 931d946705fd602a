// What becomes of a stake: who wins it, who loses it, and when it comes back.
#include "server/table/results.h"
#include "tests/server/table/tables.h"

namespace tests {
namespace {

// Whoever stays has won; whoever leaves has lost the stake.
TEST_F(Tables, LeavingLosesTheGame) {
  for (GameMode mode : {GameMode::OneVsOne, GameMode::FourPlayer}) {
    clients_.clear();
    int seats = mode == GameMode::OneVsOne ? 2 : 4;
    SCOPED_TRACE(seats);
    for (int i = 0; i < seats; ++i) NewClient(i).Join(SeatFor(mode));
    clock_.Pass(20);
    // Client 0 stays to the end and the others leave one after another, so the last to go decides
    // the game.
    for (int i = 1; i < seats; ++i) {
      clients_[i]->Quit();
      clock_.Pass(5);
      EXPECT_EQ(clients_[i]->Account().coins, 100'000 - kBet);
      EXPECT_EQ(clients_[i]->coins, 100'000 - kBet) << "and is shown no prize";
      // Asked for twice, the consolation is paid once: 50 coins, a tenth of the stake.
      for (int ads = 0; ads < 2; ++ads) clients_[i]->SayText(R"({"RH":"us","PU":"GGEAR"})");
      clock_.Pass(1);
      EXPECT_EQ(clients_[i]->Account().coins, 100'000 - kBet + 50) << "which is offered once";
      // All who leave before the last one are sent home, since the game goes on without them. For
      // four seats wasSent is true for clients 1 and 2, and false for 3.
      EXPECT_NE(clients_[i]->wasSent, i == seats - 1) << "the last one sees the result";
    }
    ASSERT_TRUE(clients_[0]->result);
    EXPECT_EQ(clients_[0]->result->ranks[clients_[0]->Seat()], 1);
    EXPECT_EQ(clients_[0]->result->gameEndMessage, seats == 2 ? "OPPONENT_LEFT" : "PLAYER_LEFT");
    // With two seats the winner ends at 100,500. With four it is 100,000 + 3 * 500 - 500 =
    // 101,000, as one stake of the pot belongs to the second place and does not go to the winner.
    EXPECT_EQ(clients_[0]->Account().coins, 100'000 + (seats - 1) * kBet - (seats == 4 ? kBet : 0));
  }
}

// Nobody has to watch the others finish. In an event their win goes on with the streak.
TEST_F(Tables, WhoIsThroughTakesThePrizeAlong) {
  // Plays with four until somebody has the given rank, lets them leave, and finishes the game. The
  // result is null if any of this fails. The pointer holds only until the next call, which clears
  // the clients.
  auto play = [&](int rank, const wire::RoomJoin& wanted) -> TableClient* {
    clients_.clear();
    for (int i = 0; i < 4; ++i) {
      server::Player& player = *NewClient(i).player;
      player.user.lbEventId = wanted.lbEventId;
      player.user.lbEventInfo =
          wire::LbEvent{.gameMode = wanted.gameMode, .roomType = wanted.roomType};
      player.user.lbEventStreak = 1;
      player.user.lbEventStreakLost = false;
      // Two hours, longer than the hour for which Wait waits at most, so the event can't end
      // during the wait for the rank.
      player.eventEnd = clock_.UnixSeconds() + 7200;
      clients_[i]->Join(wanted);
    }
    TableClient* leaver = nullptr;
    Wait([&] {
      for (const auto& client : clients_) {
        const rules::PlayerData* own = client->gameData->GetPlayer(client->Seat());
        if (own && own->rank == rank) leaver = client.get();
      }
      return leaver != nullptr;
    });
    if (leaver) leaver->Quit();
    return PlayToTheEnd() && leaver && leaver->wasSent ? leaver : nullptr;
  };
  wire::RoomJoin game = SeatFor(GameMode::FourPlayer, kQuickLudo), event = game;
  event.roomCost = 0;
  event.lbEventId = "wins_1";
  for (int rank : {1, 2}) {
    SCOPED_TRACE(rank);
    TableClient* leaver = play(rank, game);
    ASSERT_TRUE(leaver);
    // The first has gained two stakes and has 101,000. The second got the stake back and has
    // 100,000 again.
    EXPECT_EQ(leaver->Account().coins, 100'000 + (rank == 1 ? 2 * kBet : 0));
    for (const auto& client : clients_) {
      EXPECT_TRUE(!client->result || client->result->ranks[leaver->Seat()] == rank);
    }
    leaver = play(rank, event);
    ASSERT_TRUE(leaver);
    // The streak began at 1. A win makes it 2, while second place leaves the number and marks the
    // streak as lost.
    EXPECT_EQ(leaver->Account().lbEventStreak, rank == 1 ? 2 : 1);
    EXPECT_EQ(leaver->Account().lbEventStreakLost, rank != 1);
  }
}

// Two friends who lose to each other in turn make no coins.
TEST_F(Tables, LostCoinsComeBackAFewTimesADay) {
  TableClient& client = NewClient();
  server::Player& player = *client.player;
  rules::GameConfiguration game;
  game.gameMode = GameMode::Private;
  game.roomCost = 5'000;
  auto winBack = [&](int games) {
    int64_t before = player.user.coins;
    while (games-- > 0) {
      // The loss is booked directly, without a table and without taking a stake, so the coins
      // change only by what the client then asks back: 500 for a stake of 5,000.
      server::Reward(clock_, player, game, {.rank = 4});
      client.SayText(R"({"RH":"us","PU":"GGEAR"})");
      clock_.Pass(1);
    }
    return player.user.coins - before;
  };
  EXPECT_EQ(winBack(2), 2 * 500);
  // Without a limit a hundred games would bring 50,000.
  EXPECT_LE(winBack(100), 5'000);
  clock_.Pass(24 * 3600);
  EXPECT_EQ(winBack(2), 2 * 500);
}

// A game ends with its server. Nobody loses a stake by that.
TEST_F(Tables, StakesComeBackWithTheNextServer) {
  TableClient& client = NewClient();
  client.Join(SeatFor(GameMode::OneVsOne));
  clock_.Pass(20);
  std::string id = client.Account().userId;
  EXPECT_EQ(client.Account().coins, 100'000 - kBet);
  server_.players.Save();
  // The second server reads what the first one saved. If the stake were still marked as open
  // there, it would be paid back again and give 100,500.
  for (int i = 0; i < 2; ++i) {
    server::Server next(clock_, TemporaryData::Folder());
    EXPECT_EQ(next.players.FindById(id)->user.coins, 100'000);
    next.players.Save();
  }
}

// Nor do those who are through to a final. Who went home, or lost, has lost theirs.
TEST_F(Tables, FinalistsGetTheirStakesBackWithTheNextServer) {
  for (int i = 0; i < 8; ++i) NewClient(i).Join(SeatInTournament());
  auto isThrough = [](const auto& client) { return client->hasWonRoom; };
  ASSERT_TRUE(Wait([&] { return std::ranges::any_of(clients_, isThrough); }));
  TableClient& leaver = **std::ranges::find_if(clients_, isThrough);
  leaver.Quit();
  // Four pairs have four winners. The one who has left still counts among them, as hasWonRoom
  // stays set.
  ASSERT_TRUE(Wait([&] { return std::ranges::count_if(clients_, isThrough) == 4; }));
  for (double pause : {1.0, 10.0}) {  // before the final, and in it
    clock_.Pass(pause);
    server_.players.Save();
    server::Server next(clock_, TemporaryData::Folder());
    for (const auto& client : clients_) {
      const wire::UserPayload& user = client->Account();
      bool isPlaying = client->hasWonRoom && client.get() != &leaver;
      // The running server has already taken the stakes. After the restart three finalists have
      // 500 more than there, while the leaver and the four losers have the same.
      EXPECT_EQ(next.players.FindById(user.userId)->user.coins,
                user.coins + (isPlaying ? kBet : 0));
    }
  }
}

}  // namespace
}  // namespace tests
