// Two friends with a code are a team, and play against another one or against bots.
#include <set>

#include "server/chance.h"
#include "tests/server/table/tables.h"

namespace tests {
namespace {

struct Teams : Tables {
  // Whoever is left over stays alone. Partners follow one another.
  std::vector<TableClient*> Join(int people, Kind kind = kLudo) {
    std::vector<TableClient*> all;
    while (std::ssize(all) < people) {
      bool isHost = all.size() % 2 == 0;
      wire::RoomJoin wanted = isHost ? SeatFor(GameMode::Teamup, kind) : SeatBeside(*all.back());
      all.push_back(&NewClient(static_cast<uint32_t>(all.size())));
      all.back()->Join(wanted);
      if (isHost) clock_.Pass(1);
    }
    return all;
  }
};

TEST_F(Teams, FindEachOther) {
  for (int people : {4, 2, 1}) {
    SCOPED_TRACE(people);
    clients_.clear();
    Join(people, kQuickLudo);
    server::Club& club = server_.clubs.Add({.name = "ROOKS"});
    Enter(server_, club, *clients_[0]->player, "");
    ASSERT_TRUE(PlayToTheEnd());
    for (const auto& client : clients_) {
      EXPECT_EQ(client->result->ranks, clients_[0]->result->ranks);
      EXPECT_EQ(client->coins, client->Account().coins);
    }
    std::set<int> places;
    for (const auto& player : club.lines.back().result) places.insert(player->Rank);
    EXPECT_EQ(places, (std::set<int>{1, 2, 3, 4})) << "in the news of the club";
    if (people == 1) continue;
    EXPECT_EQ((clients_[0]->Seat() + 2) % 4, clients_[1]->Seat()) << "partners sit opposite";
    EXPECT_EQ(clients_[0]->coins, clients_[1]->coins);
    if (people == 4) {
      EXPECT_EQ(clients_[0]->coins + clients_[2]->coins, 200'000);
    }
  }
}

// Whoever leaves has lost their stake, but their partner can still win.
TEST_F(Teams, GoOnWithoutWhoLeaves) {
  int won = 0;
  for (uint32_t seed = 0; seed < 6; ++seed) {
    server::Chance().Seed(seed);
    clients_.clear();
    std::vector<TableClient*> people = Join(4, kQuickLudo);
    ASSERT_TRUE(Wait([&] { return people[0]->gameState == GameState::Active; }));
    people[0]->Quit();
    ASSERT_TRUE(PlayToTheEnd());
    EXPECT_EQ(people[0]->Account().coins, 100'000 - kBet);
    won += people[1]->Account().coins == 100'000 + kBet;
  }
  EXPECT_GT(won, 0);
}

// Their team has moved to the other one's table meanwhile.
TEST_F(Teams, AreFoundByWhoWasAwayWhenTheyMet) {
  for (int away = 0; away < 4; ++away) {
    SCOPED_TRACE(away);
    std::vector<TableClient*> people = Join(4);
    clock_.Pass(0.5);
    people[away]->Disconnect();
    clock_.Pass(5);
    people[away]->Return();
    clock_.Pass(10);
    for (const TableClient* client : people) {
      EXPECT_EQ(client->gameState, GameState::Active);
      EXPECT_EQ(client->Account().coins, 100'000 - kBet);
    }
  }
}

// One of a team knows the code of the table where they have met another one.
TEST_F(Teams, AreNotKeptFromPlaying) {
  std::vector<TableClient*> people = Join(4);
  TableClient &player = *people[0], &joker = *people[1];
  ASSERT_TRUE(Wait([&] { return player.gameData->GetPlayers().size() == 4; }, 5));
  wire::RoomJoin code = SeatBeside(player);
  for (int i = 0; i < 60 && player.gameState != GameState::Active; ++i) {
    clock_.Pass(1);
    joker.SayNext("GC", wire::GameCancel());
    joker.Join(code);
  }
  EXPECT_EQ(player.gameState, GameState::Active);
}

TEST_F(Teams, LetNoStrangerTakeTheSeatOfAnInvitedFriend) {
  TableClient& host = *Join(1, kQuickLudo)[0];
  clock_.Pass(289);
  host.SayNext("GI", wire::GameInvite());
  clock_.Pass(290);
  EXPECT_EQ(host.gameData->GetPlayers().size(), 1u);
  clock_.Pass(20);
  EXPECT_EQ(host.gameData->GetPlayers().size(), 4u) << "the player can play without one";
}

}  // namespace
}  // namespace tests
