// Friends meet at a private table by its code, and begin when they want.
#include "tests/server/table/tables.h"

namespace tests {
namespace {

// Names the stake, which a code that was typed does not.
wire::RoomJoin InvitationTo(const TableClient& host) {
  // SeatBeside copies only the mode, the game type and the code from the host's table, so the
  // stake and the room type are added here. The stake is a fixed kBet, which holds as long as the
  // host sat down through SeatFor.
  wire::RoomJoin wanted = SeatBeside(host);
  wanted.roomCost = kBet;
  wanted.roomType = host.gameConfiguration->roomType;
  return wanted;
}

TEST_F(Tables, PrivateGamesStartWhenTheirPlayersWant) {
  TableClient& host = NewClient();
  host.Join(SeatFor(GameMode::Private));
  // A minute is many times the three seconds after which a bot joins a player who waits for a
  // stranger.
  clock_.Pass(60);
  EXPECT_EQ(host.gameData->GetPlayers().size(), 1u) << "no bot comes";

  wire::RoomJoin code = SeatBeside(host);
  // Nobody keeps a reference to this guest; further down it is clients_[1].
  NewClient().Join(code);
  TableClient& third = NewClient();
  third.Join(code);
  clock_.Pass(1);
  third.Quit();
  clock_.Pass(1);
  EXPECT_TRUE(third.wasSent);
  EXPECT_EQ(host.gameData->GetPlayers().size(), 2u);
  server::Club& club = server_.clubs.Add({.name = "ROOKS"});
  // Only the host enters the club, yet the club's line must list both players of the game.
  Enter(server_, club, *host.player, "");
  host.SayNext("SG", wire::GameCancel());
  // The third client never gets a result. It counts as done because leaving has made its state
  // InActive, without which this wait would run out.
  ASSERT_TRUE(PlayToTheEnd());
  EXPECT_EQ(host.result->ranks, clients_[1]->result->ranks);
  for (const auto& client : clients_) {
    EXPECT_EQ(client->player->league.score, 0) << "friends could let each other win";
  }
  ASSERT_EQ(club.lines.size(), 1u) << "the club hears of it";
  ASSERT_EQ(club.lines[0].result.size(), 2u);
  EXPECT_EQ(club.lines[0].result[0]->clubName, "ROOKS");

  // The table's game is over by now, but its code is still known: a latecomer gets 4, not the 3 of
  // an unknown code.
  TableClient& late = NewClient();
  late.Join(code);
  clock_.Pass(1);
  EXPECT_EQ(late.joinError, 4) << "there is no space";
  code.roomId = "1";
  late.Join(code);
  clock_.Pass(1);
  EXPECT_EQ(late.joinError, 3) << "there is no such code";
}

// Whoever comes and goes at once leaves nobody alone in a game: neither at a full table, which
// starts by itself, nor where the host has tapped "Start".
TEST_F(Tables, APrivateGameDoesNotStartForOneAlone) {
  for (Kind kind : {kSnakes, kLudo}) {
    SCOPED_TRACE(NameOf(kind));
    TableClient &host = NewClient(), &visitor = NewClient();
    host.Join(SeatFor(GameMode::Private, kind));
    clock_.Pass(1);
    visitor.Join(SeatBeside(host));
    clock_.Pass(0.5);
    // With two players the table for snakes is full and starts by itself. The one for Ludo has
    // seats left, so the host has to ask for the start.
    if (kind.type == GameType::Ludo) host.SayNext("SG", wire::GameCancel());
    visitor.Quit();
    clock_.Pass(5);
    EXPECT_EQ(host.gameState, GameState::Matching);
  }
}

// Anybody can write an invitation, with any stake.
TEST_F(Tables, WhoIsInvitedSeesTheStakeBeforeTheyPay) {
  TableClient &host = NewClient(), &guest = NewClient(), &third = NewClient();
  host.Join(SeatFor(GameMode::Private));
  clock_.Pass(10);
  wire::RoomJoin invitation = InvitationTo(host);
  // 100 instead of the table's 500. An invitation that names the wrong stake is refused with 3,
  // like an unknown code.
  invitation.roomCost = kBet / 5;
  guest.Join(invitation);
  clock_.Pass(1);
  EXPECT_EQ(guest.joinError, 3);
  // A stake of 0 names none, as with a typed code. The code then leads to the table, where 499
  // coins are too few for 500, hence the 2.
  invitation.roomCost = 0;
  guest.player->user.coins = kBet - 1;
  guest.Join(invitation);
  clock_.Pass(0.1);
  EXPECT_EQ(guest.joinError, 2);
  guest.player->user.coins = 100'000;
  guest.Join(invitation);
  clock_.Pass(0.1);
  host.SayNext("SG", wire::GameCancel());
  clock_.Pass(2.5);
  EXPECT_EQ(guest.gameState, GameState::Matching);
  // The third comes 2.5 seconds after the host's message. At 5 seconds the game has still not
  // begun, and at 6 it has, so whoever comes last also gets more than 2.5 seconds to see the
  // stake.
  third.Join(invitation);
  clock_.Pass(2.5);
  EXPECT_EQ(guest.gameState, GameState::Matching) << "nor does the next one pay at once";
  clock_.Pass(1);
  for (const auto& client : clients_) {
    EXPECT_EQ(client->gameState, GameState::Active);
    // The table's stake is paid, not the 0 of the invitation: 99,500 coins are left.
    EXPECT_EQ(client->Account().coins, 100'000 - kBet);
  }
}

TEST_F(Tables, CodesAreNotFoundByTrying) {
  TableClient &host = NewClient(), &stranger = NewClient();
  host.Join(SeatFor(GameMode::Private));
  clock_.Pass(1);
  auto join = [&](const std::string& code) {
    stranger.Join({.gameMode = GameMode::Private, .gameType = GameType::Ludo, .roomId = code});
    clock_.Pass(0.1);
    return stranger.joinError;
  };
  for (int i = 0; i < 20; ++i) EXPECT_EQ(join(std::to_string(i)), 3);
  // The twenty wrong codes took two seconds. After them even the right code gets the answer for a
  // wrong one, so the stranger can't tell that it was right.
  EXPECT_EQ(join(host.gameConfiguration->roomId), 3);
  clock_.Pass(60);
  EXPECT_EQ(join("1"), 3);
  // After a minute's pause one wrong code does not bar the right one that follows at once.
  EXPECT_EQ(join(host.gameConfiguration->roomId), 0) << "people mistype";
}

// Each has accepted the invitation of the other.
TEST_F(Tables, FriendsWhoSetOutForEachOtherMeet) {
  for (double delay : {0.0, 0.3, 1.5}) {
    clients_.clear();
    TableClient &one = NewClient(), &other = NewClient();
    one.Join(SeatFor(GameMode::Private));
    other.Join(SeatFor(GameMode::Private));
    clock_.Pass(10);
    // Both are taken while the hosts still sit at their tables, since the code is read from the
    // table's configuration.
    wire::RoomJoin toOne = InvitationTo(one), toOther = InvitationTo(other);
    one.Quit();
    clock_.Pass(delay);
    other.Quit();
    clock_.Pass(1);
    NewClient().Join(SeatFor(GameMode::OneVsOne));  // tables are cleared away
    // Each goes to the table that the other has left. Without help from the server they would pass
    // each other and wait at two tables.
    one.Join(toOther);
    clock_.Pass(delay);
    other.Join(toOne);
    clock_.Pass(1);
    EXPECT_EQ(one.gameData->GetPlayers().size(), 2u) << delay;
    EXPECT_EQ(other.gameData->GetPlayers().size(), 2u) << delay;
    EXPECT_EQ(one.gameConfiguration->roomId, other.gameConfiguration->roomId) << delay;
  }
}

// They had tables for different games.
TEST_F(Tables, FriendsWhoMissedEachOtherAreCalled) {
  for (double delay : {0.0, 0.3, 1.5}) {
    SCOPED_TRACE(delay);
    clients_.clear();
    TableClient &one = NewClient(), &other = NewClient();
    one.Join(SeatFor(GameMode::Private));
    // Another game than the first table's, so the two can't simply be put together as in the test
    // above.
    other.Join(SeatFor(GameMode::Private, kVesko));
    clock_.Pass(10);
    wire::RoomJoin toOne = InvitationTo(one), toOther = InvitationTo(other);
    one.Quit();
    other.Quit();
    clock_.Pass(1);
    one.Join(toOther);
    clock_.Pass(delay);
    other.Join(toOne);
    clock_.Pass(1);
    ASSERT_EQ(other.joinError, 0) << "who comes last waits as well";
    wire::Message<wire::Invite> call;
    for (const std::string& json : other.received) {
      // A later call overwrites an earlier one. If none came, the payload stays empty and the
      // assertion below stops the test before it is read.
      if (json.find("\"iv\"") != json.npos) wire::FromJson(json, call);
    }
    ASSERT_TRUE(call.Payload);
    // The first friend now waits at the table that the second one had left, so the call carries
    // the second one's own old code.
    EXPECT_EQ(call.Payload->roomId, toOther.roomId);
    EXPECT_EQ(call.Payload->userId, one.Account().userId);
    other.Quit();
    clock_.Pass(1);
    other.Join(toOther);
    clock_.Pass(1);
    EXPECT_EQ(one.gameData->GetPlayers().size(), 2u);
  }
}

}  // namespace
}  // namespace tests
