// What those at a table give one another, and what their clubs hear of it.
#include <gmock/gmock.h>

#include <map>

#include "tests/server/table/tables.h"
#include "tests/server/test_phone.h"
#include "wire/social/buddy.h"

namespace tests {
namespace {

// Clients take the price at once.
TEST_F(Tables, GiftsCostTheSameOnBothSides) {
  for (int i = 0; i < 4; ++i) NewClient(i).Join(SeatFor(GameMode::FourPlayer));
  clock_.Pass(20);
  TableClient &giver = *clients_[0], &leaver = *clients_[1];
  auto give = [&](const char* gift, int64_t price, bool toAll = false) {
    // The client's own count is lowered before the server hears of the gift, and a second later
    // both must agree. A different price on the server would show as a difference.
    giver.coins -= price;
    giver.SayNext(
        "GM",
        wire::GiftPayload{
            .receiver = leaver.Seat(), .sender = giver.Seat(), .giftId = gift, .sendAll = toAll});
    clock_.Pass(1);
    EXPECT_EQ(giver.coins, giver.Account().coins) << gift;
  };
  give("1", 100);
  leaver.Quit();
  // The receiver has gone, but the gift still costs its 100, as the client has already taken them.
  give("1", 100);
  // Of the three others one has left, so a gift to all is paid twice, not three times.
  give("1", 2 * 100, true);  // two are left
  // The server does not know this gift and still has to take a price, 50.
  give("of another version", 50);
}

TEST_F(Tables, AGiftCostsTheSameWhenATournamentsGameEndsMeanwhile) {
  TableClient& entrant = NewClient(4);
  entrant.Join(SeatInTournament());
  // The gift is sent as soon as the client has heard of the end of all four rooms, before any more
  // time passes.
  ASSERT_TRUE(Wait([&] { return entrant.roomEnds.size() == 4; }));
  entrant.coins -= 100;
  entrant.SayNext("GM", wire::GiftPayload{.receiver = 2, .giftId = "1"});
  clock_.Pass(1);
  EXPECT_EQ(entrant.coins, entrant.Account().coins);
}

TEST_F(Tables, WhoHasLeftKeepsTheirCard) {
  for (const wire::RoomJoin& seat : {SeatFor(GameMode::FourPlayer), SeatInTournament()}) {
    SCOPED_TRACE(NameOf(seat));
    clients_.clear();
    TableClient &leaver = NewClient(), &other = NewClient();
    leaver.player->user.name = "Ada";
    for (const auto& client : clients_) client->Join(seat);
    ASSERT_TRUE(Wait([&] { return leaver.gameState == GameState::Active; }));
    leaver.SayNext("QG", wire::GameQuit{.index = leaver.Seat(), .forceQuit = true});
    clock_.Pass(1);
    // Messages from before the departure may hold the name as well, so only the answer to the next
    // question may count.
    other.received.clear();
    // Seat 0 is that of the leaver, who asked for a seat first.
    other.SayNext("PS", wire::GetPlayerStat{.index = 0});
    clock_.Pass(0.1);
    EXPECT_THAT(other.received, testing::Contains(testing::HasSubstr("Ada")));
  }
}

TEST_F(Tables, BuddiesAreThoseWhoBothWantIt) {
  TableClient &one = NewClient(), &other = NewClient();
  for (const auto& client : clients_) client->Join(SeatFor(GameMode::OneVsOne));
  clock_.Pass(20);
  // Both accounts must name the other. A friendship entered on one side only does not count.
  auto areBuddies = [&] {
    return one.Account().gameBuddy.contains(other.Account().fbid) &&
           other.Account().gameBuddy.contains(one.Account().fbid);
  };
  other.SayNext("BR", wire::BuddyResponse{.accepted = true, .index = one.Seat()});
  clock_.Pass(1);
  EXPECT_FALSE(areBuddies()) << "nobody had asked";
  one.SayNext("AB", wire::AddBuddy{.index = other.Seat()});
  // The refusal uses up the question, which is why it is asked again below before it can be
  // accepted.
  other.SayNext("BR", wire::BuddyResponse{.accepted = false, .index = one.Seat()});
  clock_.Pass(1);
  EXPECT_FALSE(areBuddies()) << "only one of them wants it";
  one.SayNext("AB", wire::AddBuddy{.index = other.Seat()});
  clock_.Pass(1);
  // In a game of two this also ends the game, so the answer comes when the asker is gone and the
  // result is known.
  one.Quit();
  clock_.Pass(1);
  EXPECT_FALSE(areBuddies());
  other.SayNext("BR", wire::BuddyResponse{.accepted = true, .index = one.Seat()});
  clock_.Pass(1);
  EXPECT_TRUE(areBuddies()) << "also when the asker has left";

  // The game is over, and its table still knows the one who stayed.
  other.received.clear();
  // The same device as the first client, now away from the table. The phone lives only for this
  // statement, and the other player must still hear of the removal.
  server::TestPhone(server_, "device 0")
      .Say("us", "RB", wire::RemoveBuddyUserserver{.buddyFbid = other.Account().fbid});
  EXPECT_THAT(other.received, testing::Contains(testing::HasSubstr(R"("PU":"UG")")));
}

// Phones take a second invitation to a table for its end.
TEST_F(Tables, AClubIsInvitedToATableOnce) {
  server::Club& club = server_.clubs.Add({.name = "ROOKS"});
  server::TestPhone reader(server_, "reader", club);
  TableClient& host = NewClient();
  Enter(server_, club, *host.player, "");
  reader.Read();
  // What the reader hears on opening the club is dropped, so that only the invitations are
  // counted.
  reader.heard.clear();
  host.Join(SeatFor(GameMode::Private));
  for (int i = 0; i < 2; ++i) {
    clock_.Pass(1);
    host.SayNext("GI", wire::GameInvite{.type = "club-game-invite"});
  }
  clock_.Pass(1);
  EXPECT_EQ(reader.Heard<wire::ClubChatMessage>("PMA").size(), 1u);
}

TEST_F(Tables, AClubSeesEverybodyWhoPlayedAlsoThoseWhoLeft) {
  server::Club& club = server_.clubs.Add({.name = "ROOKS"});
  wire::RoomJoin code = SeatFor(GameMode::Private);
  for (int i = 0; i < 4; ++i) {
    NewClient().Join(code);
    clock_.Pass(1);
    // The first client asks without a code and opens the table. The others get its code, which is
    // known only after the clock has run.
    code.roomId = clients_[0]->gameConfiguration->roomId;
    Enter(server_, club, *clients_[i]->player, "");
  }
  clock_.Pass(5);
  // Client 1 stays. Each must still be playing when they leave, and the third departure ends the
  // game.
  for (int leaver : {2, 0, 3}) {
    ASSERT_EQ(clients_[leaver]->gameState, GameState::Active);
    clients_[leaver]->Quit();
    clock_.Pass(1);
  }
  ASSERT_EQ(club.lines.size(), 1u);
  std::map<int, wire::Text> places;
  for (const auto& player : club.lines[0].result) {
    EXPECT_EQ(player->clubName, "ROOKS");
    places[player->Rank] = player->name;
  }
  int place = 0;
  // The places are the departures read backwards: 1 stayed and is first, then come 3, 0 and 2.
  for (int client : {1, 3, 0, 2}) {
    EXPECT_EQ(places[++place], clients_[client]->Account().name) << "who leaves first is last";
  }
}

}  // namespace
}  // namespace tests
