// Two rounds between eight seats: everybody plays a first game, and its winners the final.
#include <gmock/gmock.h>

#include "server/chance.h"
#include "tests/server/table/tables.h"

namespace tests {
namespace {

// Plays whole tournaments with one, three and eight people and compares what each client counted
// itself with the account the server keeps.
TEST_F(Tables, TournamentsArePlayedToTheirEnd) {
  // A special event has just been announced, and opens in between.
  clock_.Sleep(64 * 3600);
  for (int people : {1, 3, 8}) {
    for (uint32_t seed = 0; seed < 6; ++seed) {
      SCOPED_TRACE(testing::Message() << people << " people, seed " << seed);
      server::Chance().Seed(seed);
      clients_.clear();
      for (int i = 0; i < people; ++i) {
        // Seeds are eight apart, so up to eight clients of one round get numbers of their own:
        // seed 2 gives 16 to 23.
        TableClient& client = NewClient(seed * 8 + i);
        client.Join(SeatInTournament());
        wire::UserPayload& user = client.player->user;
        // The join is still on its way here, as SayText delays it until the clock moves. These
        // values are therefore in place before the server reads it, and start from zero so that
        // any gain below comes from this tournament.
        user.xp = 100'000;
        user.vaultLevel = 1;
        user.vaultCoins = 0;
        user.gameStat = nullptr;
        client.player->league.score = 0;
        user.questData.Make().quest1 = wire::QuestItem{.id = "tournament_win_1"};
      }
      clock_.Pass(1);
      // They look at one another while they wait.
      for (const auto& client : clients_) client->SayNext("PS", wire::GetPlayerStat{.index = 0});
      ASSERT_TRUE(Wait([&] {
        return std::ranges::all_of(clients_,
                                   [](const auto& client) { return client->result.has_value(); });
      }));
      int finalists = 0;
      for (const auto& client : clients_) {
        // GE is recorded for every room, also those of others: four first rooms and the final make
        // five.
        EXPECT_EQ(client->roomEnds.size(), 5u);
        EXPECT_EQ(client->result->ranks, clients_[0]->result->ranks);
        EXPECT_EQ(client->coins, client->Account().coins);
        // The score must equal what was won. Somebody who wins nothing ends with 100'000 - kBet
        // coins, which gives 0.
        EXPECT_EQ(client->player->league.score, client->coins - (100'000 - kBet));
        EXPECT_EQ(client->restored + client->checks, 0);
        EXPECT_TRUE(client->hasWonRoom || client->result->tournWinReward.empty());
        // hasWonRoom is asked first because EndRoom swaps gameData for a fresh one, so the seat
        // means a place in the final only for those who got there.
        bool hasWon = client->hasWonRoom && client->result->ranks[client->Seat()] == 1;
        EXPECT_EQ(client->Account().gameStat->tournamentWon, hasWon);
        EXPECT_EQ(client->Account().vaultCoins > 0, hasWon);
        EXPECT_EQ(client->result->quest1Progress, hasWon);
        auto isAmmo = [](const auto& prize) {
          return prize->type == wire::GameCurrencyType::SpecialEventPrimaryAmmo;
        };
        EXPECT_EQ(std::ranges::any_of(client->result->tournWinReward, isAmmo), hasWon);
        finalists += client->hasWonRoom;
      }
      // Only with eight people is each winner of a first room a client. With fewer, bots can take
      // places in the final, and the number is open.
      if (people == 8) {
        EXPECT_EQ(finalists, 4);
      }
      // EXPECT does not stop a test, so this ends it at the first seed that fails instead of
      // repeating the trouble for the rest.
      if (HasFailure()) return;
    }
  }
}

// Lines break, and people give up.
TEST_F(Tables, TournamentsGoOnWhateverPeopleDo) {
  // Breaks and pauses come from a generator of their own with a fixed seed, so they don't draw
  // from the server's chance and a failure can be repeated.
  engine::Random random(3);
  for (uint32_t seed = 0; seed < 30; ++seed) {
    SCOPED_TRACE(seed);
    server::Chance().Seed(seed);
    clients_.clear();
    for (int i = 0; i < 4; ++i) NewClient(seed * 4 + i).Join(SeatInTournament());
    // Whoever gave up may get no result and only be sent home, so either one counts as an end.
    auto isDone = [](const auto& client) { return client->result || client->wasSent; };
    for (int i = 0; i < 3000 && !std::ranges::all_of(clients_, isDone); ++i) {
      TableClient& client = *clients_[random.Int(0, 4)];
      // Such a pick uses up one of the 3000 rounds without moving the clock.
      if (isDone(&client)) continue;
      client.Disconnect();
      // One break in five lasts 10 to 60 seconds, the others less than two.
      clock_.Pass(random.Int(0, 5) == 0 ? random.Float(10, 60) : random.Float(0, 2));
      client.Return();
      clock_.Pass(random.Float(0, 30));
      if (random.Int(0, 60) == 0 && client.gameState == GameState::Active) client.Quit();
    }
    ASSERT_TRUE(std::ranges::all_of(clients_, isDone)) << "it stands still";
    for (const auto& client : clients_) {
      if (client->result) {
        EXPECT_EQ(client->coins, client->Account().coins);
      }
    }
    if (HasFailure()) return;
  }
}

// Those who lost their first room follow the final, and both sides must hear of their coming and
// going.
TEST_F(Tables, TheFinalHasAnAudience) {
  for (int i = 0; i < 8; ++i) NewClient(i).Join(SeatInTournament());
  ASSERT_TRUE(Wait([&] { return clients_[0]->tournamentState == wire::TournamentState::Finals; }));
  clock_.Pass(1);
  std::vector<TableClient*> out, in;
  for (const auto& client : clients_) (client->hasWonRoom ? in : out).push_back(client.get());
  ASSERT_EQ(out.size(), 4u);
  TableClient& watcher = *out[0];
  // Searches backwards for the newest message with this code, and gives an empty string if there
  // is none. The closing quote belongs to the sign, so "AS" does not match "ASA".
  auto last = [](TableClient& client, std::string_view code) {
    std::string sign = "\"PU\":\"" + std::string(code) + "\"";
    auto text =
        std::ranges::find_if(client.received.rbegin(), client.received.rend(),
                             [&](const auto& each) { return each.find(sign) != each.npos; });
    return text == client.received.rend() ? "" : *text;
  };

  // Receive now keeps these messages out of the table and out of the sequence check. They are
  // still found in received, which SendText fills first.
  watcher.isWatching = true;
  // Say with sequence 0 leaves clientSeq_ alone, unlike SayNext.
  watcher.Say("AS", wire::AddSpectator{.roomId = watcher.finalId}, 0);
  clock_.Pass(1);
  EXPECT_THAT(last(watcher, "ASA"), testing::HasSubstr("\"ER\":0"));
  EXPECT_THAT(last(*in[0], "ASB"), testing::HasSubstr(watcher.Account().userId));
  watcher.Say("EM", wire::Emoji{.activeIndex = -1, .emoji = 3}, 0);
  clock_.Pass(30);
  EXPECT_THAT(last(*in[0], "EM"), testing::HasSubstr("\"EM\":3"));
  EXPECT_NE(last(watcher, "TS"), "") << "the game is shown";
  watcher.SayMessage("RS", wire::RemoveSpectatorMessage(), 0);
  clock_.Pass(1);
  EXPECT_THAT(last(watcher, "RSA"), testing::HasSubstr("\"TS\":3"));
  EXPECT_NE(last(*in[0], "RSB"), "");

  watcher.Say("AS", wire::AddSpectator{.roomId = watcher.finalId}, 0);
  clock_.Pass(1);
  // The RSB from the first goodbye is still in the list and would satisfy the check below.
  in[0]->received.clear();
  watcher.server.Remove(watcher);
  EXPECT_NE(last(*in[0], "RSB"), "") << "nobody watches on a phone that is off";

  out[1]->Say("AS", wire::AddSpectator{.roomId = "nowhere"}, 0);
  clock_.Pass(1);
  EXPECT_THAT(last(*out[1], "ASA"), testing::HasSubstr("\"ER\":4"));
}

// They see its last move and the victory before the final is announced to them.
TEST_F(Tables, AFinalWaitsForWhoWatchedTheLastRoom) {
  // Indexed by watches: 0 for who stopped watching, 1 for who stayed.
  double waits[2];
  for (bool watches : {false, true}) {
    TableClient& client = NewClient(0);
    client.Join(SeatInTournament());
    ASSERT_TRUE(Wait([&] { return client.gameState == GameState::Active; }));
    server::Guest& guest = server_.tables.GuestOf(*client.player);
    guest.room->Decide();
    client.isWatching = true;
    std::vector<std::shared_ptr<server::Room>> others;
    for (const char* room : {"1", "2", "3"}) {
      client.Say("AS", wire::AddSpectator{.roomId = guest.tournament->Id() + room}, 0);
      clock_.Pass(1);
      // Each room is held here, as guest.watched moves on to the next one and all three must still
      // be decided later.
      others.push_back(guest.watched);
    }
    for (int room : {0, 1}) others[room]->Decide();
    clock_.Pass(20);
    // In the first run the watching stops before the last room is decided, so the two waits differ
    // only by the audience.
    if (!watches) guest.StopWatching();
    others[2]->Decide();
    double end = clock_.Now();
    ASSERT_TRUE(
        Wait([&] { return guest.tournament->State() == wire::TournamentState::Finals; }, 60));
    waits[watches] = clock_.Now() - end;
  }
  EXPECT_GT(waits[true], waits[false]);
}

// Whoever looks away for a moment finds the game still running.
TEST_F(Tables, AFinalOutlastsAShortLookAway) {
  TableClient& client = NewClient(0);
  client.Join(SeatInTournament());
  ASSERT_TRUE(Wait([&] { return client.gameState == GameState::Active; }));
  client.Quit();
  ASSERT_TRUE(Wait([&] { return client.tournamentState == wire::TournamentState::Finals; }));
  client.isWatching = true;
  client.Say("AS", wire::AddSpectator{.roomId = client.finalId}, 0);
  clock_.Pass(40);
  client.SayMessage("RS", wire::RemoveSpectatorMessage(), 0);
  // The end of the final arrives as GE, which Receive drops while this flag is set. It is cleared
  // before the clock moves again.
  client.isWatching = false;
  // After 11 seconds without an audience the final must still run, and after 41 it must be over.
  clock_.Pass(11);
  EXPECT_FALSE(client.result);
  clock_.Pass(30);
  EXPECT_TRUE(client.result) << "nobody watches any more";
}

}  // namespace
}  // namespace tests
