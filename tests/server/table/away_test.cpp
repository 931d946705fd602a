// What the server does for players whose line breaks, or who close the game: before it begins, and
// after it has ended without them.
#include "tests/server/table/tables.h"

namespace tests {
namespace {

// Nobody pays for a game that begins without them.
TEST_F(Tables, WaitForThoseWhoComeBack) {
  wire::RoomJoin wanted = SeatFor(GameMode::OneVsOne);
  for (double awayAt : {1.0, 4.0}) {
    SCOPED_TRACE(awayAt);
    TableClient& client = NewClient();
    client.Join(wanted);
    clock_.Pass(awayAt);
    client.Disconnect();
    clock_.Pass(100);
    EXPECT_EQ(client.Account().coins, 100'000);
    TableClient& other = NewClient();
    other.Join(wanted);
    clock_.Pass(1);
    EXPECT_EQ(other.gameData->GetPlayers().size(), 1u) << "not with somebody who is away";
    other.Quit();
    client.Return();
    clock_.Pass(10);
    EXPECT_EQ(client.gameState, GameState::Active);
    client.Quit();
    clock_.Pass(1);
  }
}

// Their phone has reached the server, but has not asked for the table yet.
TEST_F(Tables, BeginWithWhoIsJustComingBack) {
  struct Start {
    wire::RoomJoin wanted;
    int others;
    double pause;  // from the last one to the start
  };
  for (const Start& start :
       {Start{SeatFor(GameMode::OneVsOne), 1, 3.4}, {SeatInTournament(), 7, 7}}) {
    SCOPED_TRACE(testing::Message() << "with " << start.others << " others");
    TableClient& client = NewClient();
    client.Join(start.wanted);
    ASSERT_TRUE(Wait([&] {
      auto isArrival = [](auto& json) { return json.find("\"PU\":\"PA\"") != json.npos; };
      return std::ranges::count_if(client.received, isArrival) == start.others;
    }));
    clock_.Pass(start.pause - 0.2);
    client.Disconnect();
    client.Connect();
    clock_.Pass(0.5);
    client.Return();
    EXPECT_TRUE(Wait([&] { return client.gameState == GameState::Active; }, 20));
    EXPECT_EQ(client.Account().coins, 100'000 - kBet);
  }
}

// Their friend taps "Start" in that moment.
TEST_F(Tables, BeginWithAFriendWhoIsJustComingBack) {
  TableClient &host = NewClient(), &guest = NewClient();
  host.Join(SeatFor(GameMode::Private));
  clock_.Pass(1);
  guest.Join(SeatBeside(host));
  clock_.Pass(10);
  guest.Disconnect();
  guest.Connect();
  host.SayNext("SG", wire::GameCancel());
  clock_.Pass(1);
  guest.Return();
  clock_.Pass(5);
  EXPECT_EQ(guest.gameState, GameState::Active);
  EXPECT_EQ(guest.Account().coins, 100'000 - kBet);
}

// Nobody was away.
TEST_F(Tables, KeepTheSearchOfWhoTakesAnotherPhone) {
  clock_.Pass(3600);
  NewClient().Join(SeatFor(GameMode::OneVsOne));
  clock_.Pass(1);
  TableClient other(server_, clock_, "device 0", 1);
  other.Say("RC", wire::RoomCheck(), 1);
  clock_.Pass(30);
  EXPECT_EQ(other.Account().coins, 100'000 - kBet);
}

// They have another phone at hand, which last saw a different game.
TEST_F(Tables, FreeTheSeatOfWhoAsksForAnotherTable) {
  TableClient& client = NewClient();
  client.Join(SeatFor(GameMode::OneVsOne));
  clock_.Pass(1);
  client.Disconnect();
  client.Connect();
  client.Say("RC", wire::RoomCheck{.roomId = "1"}, 1);
  clock_.Pass(30);
  EXPECT_EQ(client.Account().coins, 100'000);
}

// Who opens the game again hours after they closed it in a search is not taken to a table.
TEST_F(Tables, ForgetWhoLeftTheSearchLongAgo) {
  for (const wire::RoomJoin& wanted : {SeatFor(GameMode::OneVsOne), SeatInTournament()}) {
    SCOPED_TRACE(NameOf(wanted));
    TableClient& client = NewClient();
    client.Join(wanted);
    clock_.Pass(1);
    client.Disconnect();
    clock_.Pass(2 * 3600);
    // The line may break once more before they ask.
    client.Connect();
    client.Disconnect();
    client.Return();
    clock_.Pass(60);
    EXPECT_EQ(client.Account().coins, 100'000);
  }
}

// Nor are two friends who looked for opponents.
TEST_F(Tables, ForgetTheTeamThatLeftTheSearchLongAgo) {
  wire::RoomJoin wanted = SeatFor(GameMode::Teamup);
  wanted.teamUp = true;
  TableClient &client = NewClient(), &partner = NewClient();
  client.Join(wanted);
  clock_.Pass(1);
  wanted.roomId = client.gameData->roomId;
  partner.Join(wanted);
  clock_.Pass(1);
  ASSERT_EQ(partner.gameData->GetPlayers().size(), 2u);
  for (const auto& each : clients_) each->Disconnect();
  clock_.Pass(2 * 3600);
  client.Return();
  clock_.Pass(60);
  EXPECT_EQ(client.Account().coins, 100'000);
}

// Else the server would keep a table for everybody who ever played.
TEST_F(Tables, AResultWaitsForDaysButNotForEver) {
  TableClient &me = NewClient(1), &other = NewClient(2);
  for (int days : {2, 20}) {
    SCOPED_TRACE(days);
    me.Join(SeatFor(GameMode::OneVsOne));
    ASSERT_TRUE(Wait([&] { return me.gameState == GameState::Active; }));
    me.Disconnect();
    clock_.Pass(days * 24 * 3600);
    other.Join(SeatFor(GameMode::OneVsOne, kQuickLudo));
    clock_.Pass(1);
    me.Return();
    clock_.Pass(1);
    EXPECT_EQ(me.result.has_value(), days == 2);
  }
}

}  // namespace
}  // namespace tests
