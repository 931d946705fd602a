// Who gets a seat, beside whom, and when the game begins.
#include <set>

#include "server/competitions.h"
#include "server/table/people.h"
#include "tests/server/table/tables.h"

namespace tests {
namespace {

TEST_F(Tables, SeatsAreRefused) {
  struct Case {
    const char* what;
    wire::RoomJoin wanted;
    int error;
    // Counted from the moment the client asks. With 0 the event ends in that very second and is
    // already over.
    int eventLeft = 1'000;  // seconds
  };
  wire::RoomJoin good = SeatFor(GameMode::OneVsOne);
  // Works on a copy, so that each case differs from the good seat only in what its lambda changes.
  // The parameter is auto because every lambda has a type of its own.
  auto with = [&](auto change) {
    wire::RoomJoin wanted = good;
    change(wanted);
    return wanted;
  };
  auto inEvent = [&](auto change) {
    wire::RoomJoin wanted = good;
    // A seat in the event goes without a stake. The id is the one by which the loop below knows
    // whom to enter in the event.
    wanted.roomCost = 0;
    wanted.lbEventId = "wins";
    change(wanted);
    return wanted;
  };
  // Each player has 10,000 coins. A stake of 7 gets 5 because nobody offers it, while 25,000 gets
  // 2: that stake exists, but is too dear. A stake of exactly 10,000 is accepted, though it leaves
  // nothing.
  const Case cases[] = {
      {"good", good, 0},
      {"a stake that nobody offered", with([](auto& w) { w.roomCost = 7; }), 5},
      {"a stake below nothing", with([](auto& w) { w.roomCost = -500; }), 5},
      {"too little gold", with([](auto& w) { w.roomCost = 25'000; }), 2},
      {"all their gold", with([](auto& w) { w.roomCost = 10'000; }), 0},
      {"an unknown game", with([](auto& w) { w.gameType = GameType::Parchisi; }), 5},
      {"an unknown room", with([](auto& w) { w.roomType = RoomType::VeskoLong; }), 5},
      {"a game that four can't play", SeatFor(GameMode::FourPlayer, kSnakes), 5},
      {"an event not joined", with([](auto& w) { w.lbEventId = "today"; }), 7},
      {"the event's room", inEvent([](auto&) {}), 0},
      {"another kind of points", inEvent([](auto& w) { w.winType = wire::WinType::Kill; }), 5},
      {"an event among friends", inEvent([](auto& w) { w.gameMode = GameMode::Private; }), 5},
      {"an event that is over", inEvent([](auto&) {}), 8, 0},
      {"a big bet that is over", with([](auto& w) { w.bigBetId = "none"; }), 9},
  };
  for (const Case& c : cases) {
    TableClient& client = NewClient();
    server::Player& player = *client.player;
    player.user.coins = 10'000;
    // Whoever asks for "today" is not entered in any event here, and is therefore refused with 7.
    if (c.wanted.lbEventId == "wins") {
      player.user.lbEventId = "wins";
      // The event takes the mode and the room of the good seat, so that a case fails only by its
      // own change.
      player.user.lbEventInfo = wire::LbEvent{.gameMode = good.gameMode, .roomType = good.roomType};
      player.eventEnd = server_.clock.UnixSeconds() + c.eventLeft;
    }
    client.Join(c.wanted);
    clock_.Pass(1);
    EXPECT_EQ(client.joinError, c.error) << c.what;
  }
}

TEST_F(Tables, ABigBetIsPlayedForItsStakeUnlessItHasAPause) {
  for (const auto& bet : server::BigBets(clock_)) {
    // A bet is open when nothing is left until its start.
    bool isOpen = bet->time->startDuration == 0;
    for (int cost : {bet->roomCost, -bet->roomCost}) {
      TableClient& client = NewClient();
      client.Join({.roomCost = cost,
                   .gameMode = bet->gameMode,
                   .gameType = GameType::Ludo,
                   .roomType = bet->roomType,
                   .bigBetId = bet->id});
      clock_.Pass(1);
      // The comparison groups as (isOpen and cost above 0) ? 0 : 9. An open bet of 1,000 is
      // accepted for 1,000 and refused for -1,000, and one that pauses is refused for both.
      EXPECT_EQ(client.joinError, isOpen && cost > 0 ? 0 : 9) << bet->id << " for " << cost;
    }
  }
}

TEST_F(Tables, StrangersMeetOnlyForTheSameGame) {
  // The teams are copied before the stake of the other is raised, so each of the two differs from
  // the plain seat in one thing only.
  wire::RoomJoin dearer = SeatFor(GameMode::FourPlayer), teams = dearer;
  dearer.roomCost = 2'000;
  teams.teamUp = true;
  for (const wire::RoomJoin& wanted :
       {SeatFor(GameMode::FourPlayer), dearer, teams, SeatFor(GameMode::FourPlayer, kQuickLudo),
        SeatFor(GameMode::FourPlayer, kVesko), SeatFor(GameMode::OneVsOne)}) {
    NewClient().Join(wanted);
  }
  // One second is too short for a bot, so a second player at a table could only be one of the
  // other clients.
  clock_.Pass(1);
  for (const auto& client : clients_) EXPECT_EQ(client->gameData->GetPlayers().size(), 1u);
}

TEST_F(Tables, WhoSpendsTheStakeMeanwhileGoesHome) {
  TableClient& client = NewClient();
  client.Join(SeatFor(GameMode::OneVsOne));
  clock_.Pass(1);
  // The stake is not taken while the player waits, so it can still be spent. With 499 coins left
  // the game can't begin for them: they are sent home and keep the 499.
  client.player->user.coins = kBet - 1;
  clock_.Pass(30);
  EXPECT_TRUE(client.wasSent);
  EXPECT_EQ(client.Account().coins, kBet - 1);
}

TEST_F(Tables, ABotComesAfterThreeSeconds) {
  TableClient& client = NewClient();
  client.Join(SeatFor(GameMode::OneVsOne));
  clock_.Pass(2.9);
  EXPECT_EQ(client.gameData->GetPlayers().size(), 1u);
  // Now 3.2 seconds have passed.
  clock_.Pass(0.3);
  EXPECT_EQ(client.gameData->GetPlayers().size(), 2u);
  clock_.Pass(5);
  EXPECT_EQ(client.gameState, GameState::Active);
}

TEST_F(Tables, NoBotLooksLikeSomebodyThere) {
  // Faces are drawn by chance, so a single round could pass by luck although two players may look
  // alike.
  for (int i = 0; i < 40; ++i) {
    clients_.clear();
    TableClient& client = NewClient();
    client.Join(SeatFor(GameMode::FourPlayer));
    clock_.Pass(3.2);
    // The wait shows them as they come, and the board where they sit.
    EXPECT_TRUE(client.gameData->GetPlayer(1));
    clock_.Pass(4.8);
    std::set<std::string> faces;
    for (const auto& player : client.gameData->GetPlayers()) faces.insert(player->avatarId);
    EXPECT_EQ(faces.size(), 4u);
    // NewClient calls the client of each round "device 0", so the seat is given up before the next
    // round asks for one.
    client.Quit();
    clock_.Pass(1);
  }
}

// A table takes two players of the same code for one.
TEST(Bots, HaveDifferentCodes) {
  std::set<std::string> codes;
  for (int i = 0; i < 1000; ++i) codes.insert(server::MakeBot().gameCode);
  EXPECT_EQ(codes.size(), 1000u);
}

TEST_F(Tables, WhoChangesTheirMindFindsTheOthersAgain) {
  TableClient &player = NewClient(), &other = NewClient();
  wire::RoomJoin wanted = SeatFor(GameMode::FourPlayer);
  player.Join(wanted);
  clock_.Pass(0.1);
  other.Join(wanted);
  clock_.Pass(1);
  other.SayNext("GC", wire::GameCancel());
  clock_.Pass(1);
  // This is 2.1 seconds after the first player asked, before bots fill the table.
  other.Join(wanted);
  clock_.Pass(0.1);
  EXPECT_EQ(other.gameConfiguration->roomId, player.gameConfiguration->roomId);
}

// Whatever somebody at their table does once a second.
TEST_F(Tables, NobodyKeepsOthersFromPlaying) {
  for (const wire::RoomJoin& wanted :
       {SeatFor(GameMode::OneVsOne), SeatFor(GameMode::FourPlayer), SeatInTournament()}) {
    struct Trick {
      const char* name;
      std::function<void(TableClient& joker)> play;
    };
    const Trick tricks[] = {
        {"comes and goes",
         [&](TableClient& joker) {
           joker.SayNext("GC", wire::GameCancel());
           joker.Join(wanted);
         }},
        {"breaks the line",
         [](TableClient& joker) {
           joker.Disconnect();
           joker.Connect();
         }},
        {"asks for a seat", [&](TableClient& joker) { joker.Join(wanted); }},
        {"asks for the table", [](TableClient& joker) { joker.CheckRoom(); }},
        {"asks for the table and breaks the line",
         [this](TableClient& joker) {
           joker.CheckRoom();
           clock_.Pass(0.1);
           joker.Disconnect();
           joker.Connect();
         }},
        {"invites", [](TableClient& joker) { joker.SayNext("GI", wire::GameInvite()); }},
    };
    // The clients of earlier tricks stay in the list, so the names go on counting and each trick
    // gets two devices that have not played yet.
    for (const Trick& trick : tricks) {
      TableClient &player = NewClient(), &joker = NewClient();
      player.Join(wanted);
      clock_.Pass(0.1);
      joker.Join(wanted);
      // A trick comes about once a second. If it could put off the start each time, the player
      // would still be waiting after sixty rounds.
      for (int i = 0; i < 60 && player.gameState != GameState::Active; ++i) {
        clock_.Pass(1);
        trick.play(joker);
      }
      EXPECT_EQ(player.gameState, GameState::Active)
          << NameOf(wanted) << ", where somebody " << trick.name;
    }
  }
}

// Nor does a friend at a private table who comes and goes, or taps "Start" again and again.
TEST_F(Tables, NobodyKeepsFriendsFromPlaying) {
  for (int people : {3, 4}) {
    // The pointers stay good while more clients are added, because clients_ owns each one through
    // a pointer.
    std::vector<TableClient*> friends{&NewClient()};
    friends[0]->Join(SeatFor(GameMode::Private));
    clock_.Pass(1);
    wire::RoomJoin code = SeatBeside(*friends[0]);
    while (std::ssize(friends) < people) friends.push_back(&NewClient());
    for (int i = 1; i < people; ++i) friends[i]->Join(code);
    for (int i = 0; i < 60 && friends[0]->gameState != GameState::Active; ++i) {
      clock_.Pass(0.8);
      // The host asks every 0.8 seconds with four friends, and every 2.4 with three. If each
      // message began the wait anew, the game might never start.
      friends[0]->SayNext("SG", wire::GameCancel());
      // Four friends stay and only the host's messages disturb the start. With three, the last one
      // also leaves and comes back in each round.
      if (people == 4) continue;
      clock_.Pass(0.8);
      friends[2]->SayNext("GC", wire::GameCancel());
      clock_.Pass(0.8);
      friends[2]->Join(code);
    }
    EXPECT_EQ(friends[0]->gameState, GameState::Active) << people << " friends";
  }
}

}  // namespace
}  // namespace tests
