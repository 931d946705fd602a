// Whole games between clients without a screen and the real server.
#include <gmock/gmock.h>
#include <map>
#include <set>

#include "server/chance.h"
#include "server/table/people.h"
#include "server/table/results.h"
#include "tests/server/table_client.h"
#include "tests/server/test_phone.h"
#include "tests/support/temporary_data.h"

namespace tests {
namespace {

using wire::GameMode;
using wire::GameState;
using wire::GameType;
using wire::RoomType;

// The stake in every request that Wanted makes. The sums below are built on it: accounts are
// expected to begin with 100'000, so after one stake they hold 99'500.
constexpr int kBet = 500;

// Each test gets a server, a clock and a list of clients of its own. Time moves only when a test
// passes or steps the clock, so hours of play need no real waiting and the same seeds bring the
// same order of events.
class Tables : public testing::Test {
 protected:
  Tables() : server_(clock_, TemporaryData::Folder()) {}

  // The device name comes from the number of clients in the list, so after clients_.clear() the
  // names begin at "device 0" again while the server is still the same. The returned reference
  // survives later calls, because the list holds pointers and growing it moves only these. It ends
  // with clear().
  TableClient& NewClient(uint32_t seed = 1) {
    clients_.push_back(std::make_unique<TableClient>(
        server_, clock_, "device " + std::to_string(clients_.size()), seed));
    return *clients_.back();
  }
  // False when it never happens.
  template <class Test>
  bool Wait(Test test, double seconds = 3600) {
    // The limit is in seconds of the hand clock. The condition is looked at before each step, so
    // one that holds already costs no time, and one that comes true on the step across the limit
    // still counts. A clock that can't step ends the wait as well.
    double end = clock_.Now() + seconds;
    while (!test()) {
      if (clock_.Now() > end || !clock_.Step()) return false;
    }
    return true;
  }
  // A client is through when it has a result or is in no game any more. So true doesn't promise a
  // result for everybody, and with no clients at all it is true at once.
  bool PlayToTheEnd() {
    return Wait([&] {
      return std::ranges::all_of(clients_, [](const auto& client) {
        return client->result || client->gameState == GameState::InActive;
      });
    });
  }

  // The order of these members matters. The folder is there before the server that is built on it,
  // and since members go in reverse order, the clients are gone before the server and the clock
  // they were given.
  TemporaryData data_;
  HandClock clock_;
  server::Server server_;
  std::vector<std::unique_ptr<TableClient>> clients_;
};

struct Kind {
  GameType type;
  RoomType room;
};
// Tests pick from this list by position: 0 is the classic Ludo room, 1 the quick one, and 9 the
// game for two. Add new kinds at the end, or those tests play something else.
constexpr Kind kKinds[] = {
    {GameType::Ludo, RoomType::Classic},    {GameType::Ludo, RoomType::Quick},
    {GameType::Ludo, RoomType::Master},     {GameType::Ludo, RoomType::Arrow},
    {GameType::Ludo, RoomType::QuickArrow}, {GameType::Ludo, RoomType::QuickClassic},
    {GameType::Vesko, RoomType::Classic},   {GameType::Vesko, RoomType::Quick},
    {GameType::Vesko, RoomType::VeskoLong}, {GameType::SnakeAndLadder, RoomType::Classic},
};

wire::RoomJoin Wanted(Kind kind, GameMode mode) {
  // There is no room code in it. Private and team games that start from this request open a table
  // of their own; to reach a friend's table, a test adds the roomId of that table.
  return {.roomCost = kBet, .gameMode = mode, .gameType = kind.type, .roomType = kind.room};
}

// What a client shows of the game.
std::vector<int> Shown(const TableClient& client) {
  std::vector<int> state;
  // Clients are compared by this list. The seat number is part of it, so that two clients who miss
  // different players don't look alike by chance. Empty seats add nothing.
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
  // The two checks enclose the moment: still alone after 2.9 seconds, and in company after 3.2. By
  // 8.2 seconds the game has to run.
  clock_.Pass(2.9);
  EXPECT_EQ(client.gameData->GetPlayers().size(), 1u);
  clock_.Pass(0.3);
  EXPECT_EQ(client.gameData->GetPlayers().size(), 2u);
  clock_.Pass(5);
  EXPECT_EQ(client.gameState, GameState::Active);
}

// Whatever somebody at their table does once a second.
TEST_F(Tables, NobodyKeepsOthersFromPlaying) {
  // Each trick is done by the second client, with the request that brought both to the table, so
  // that it can ask for the same kind of seat again.
  const std::function<void(TableClient&, const wire::RoomJoin&)> tricks[] = {
      [](TableClient& joker, const wire::RoomJoin& wanted) {
        joker.SayNext("GC", wire::GameCancel());
        joker.Join(wanted);
      },
      [](TableClient& joker, const wire::RoomJoin&) {
        joker.Disconnect();
        joker.Connect();
      },
      [](TableClient& joker, const wire::RoomJoin& wanted) { joker.Join(wanted); },
      [](TableClient& joker, const wire::RoomJoin&) { joker.CheckRoom(); },
      [this](TableClient& joker, const wire::RoomJoin&) {
        // Here the server gets a tenth of a second to deal with the question before the line
        // breaks, unlike in the trick where the line just goes and comes.
        joker.CheckRoom();
        clock_.Pass(0.1);
        joker.Disconnect();
        joker.Connect();
      },
      [](TableClient& joker, const wire::RoomJoin&) { joker.SayNext("GI", wire::GameInvite()); },
  };
  wire::RoomJoin duel = Wanted(kKinds[0], GameMode::OneVsOne), four = duel, tournament = duel;
  four.gameMode = GameMode::FourPlayer;
  tournament.matchType = wire::MatchType::Tournament;
  // Three requests with six tricks make 18 tables. The list isn't cleared, so each table has two
  // clients whom the server hasn't met before.
  for (const wire::RoomJoin& wanted : {duel, four, tournament}) {
    for (const auto& trick : tricks) {
      TableClient &player = NewClient(), &joker = NewClient();
      player.Join(wanted);
      clock_.Pass(0.1);
      joker.Join(wanted);
      // The joker goes on for up to 60 seconds, far beyond the time a table normally needs to
      // start. The loop ends early as soon as the first client plays.
      for (int i = 0; i < 60 && player.gameState != GameState::Active; ++i) {
        clock_.Pass(1);
        trick(joker, wanted);
      }
      // The number shown is the position of the trick in the list. That works because the loop
      // variable is a reference into the array; a copy would have an unrelated address.
      EXPECT_EQ(player.gameState, GameState::Active) << &trick - tricks;
    }
  }
}

// Nor does a friend at a private table who comes and goes, or taps "Start" again and again.
TEST_F(Tables, NobodyKeepsFriendsFromPlaying) {
  // With three people there is a free seat for the one who goes and comes back. With four the
  // table is full, and only the repeated "Start" is tried.
  for (int people : {3, 4}) {
    std::vector<TableClient*> friends{&NewClient()};
    friends[0]->Join(Wanted(kKinds[0], GameMode::Private));
    clock_.Pass(1);
    // The code can be read only after the host has been seated, which is why a second passes
    // before this.
    wire::RoomJoin code{.gameMode = GameMode::Private,
                        .gameType = GameType::Ludo,
                        .roomId = friends[0]->gameConfiguration->roomId};
    while (std::ssize(friends) < people) friends.push_back(&NewClient());
    for (int i = 1; i < people; ++i) friends[i]->Join(code);
    for (int i = 0; i < 60 && friends[0]->gameState != GameState::Active; ++i) {
      clock_.Pass(0.8);
      friends[0]->SayNext("SG", wire::GameCancel());
      // A round with three people takes 2.4 seconds: "Start", then leaving, then coming back. If
      // each of these put the start off again, 60 rounds would pass without a game.
      if (people == 4) continue;
      clock_.Pass(0.8);
      friends[2]->SayNext("GC", wire::GameCancel());
      clock_.Pass(0.8);
      friends[2]->Join(code);
    }
    EXPECT_EQ(friends[0]->gameState, GameState::Active) << people;
  }
}

// One of a team knows the code of the table where they have met another one.
TEST_F(Tables, NobodyKeepsTeamsFromPlaying) {
  wire::RoomJoin code{.gameMode = GameMode::Teamup, .gameType = GameType::Ludo};
  // Clients 0 and 1 become the first team, 2 and 3 the second. The same request serves both
  // partners, with the code of their own host put in each time.
  for (int team = 0; team < 2; ++team) {
    TableClient& host = NewClient();
    host.Join(Wanted(kKinds[0], GameMode::Teamup));
    clock_.Pass(0.1);
    code.roomId = host.gameConfiguration->roomId;
    NewClient().Join(code);
  }
  TableClient &player = *clients_[0], &joker = *clients_[1];
  // Both teams have to sit at one table before the joker begins, or the test would only show a
  // team that waits alone.
  ASSERT_TRUE(Wait([&] { return player.gameData->GetPlayers().size() == 4; }, 5));
  // The code is read again, because a team that meets another may have been moved to the other
  // one's table. The joker has to come back to the table where all four sit.
  code.roomId = player.gameConfiguration->roomId;
  for (int i = 0; i < 60 && player.gameState != GameState::Active; ++i) {
    clock_.Pass(1);
    joker.SayNext("GC", wire::GameCancel());
    joker.Join(code);
  }
  EXPECT_EQ(player.gameState, GameState::Active);
}

// On a line that jams, what a client repeated until it heard an answer arrives when the game runs,
// or when it is over.
TEST_F(Tables, ARepeatedRequestCostsNoSecondStake) {
  wire::RoomJoin duel = Wanted(kKinds[0], GameMode::OneVsOne), tournament = duel;
  wire::RoomJoin teams = Wanted(kKinds[0], GameMode::FourPlayer);
  tournament.matchType = wire::MatchType::Tournament;
  teams.teamUp = true;
  for (const wire::RoomJoin& wanted : {duel, teams, tournament}) {
    // The phone has the same name in all three rounds, so the balance is set anew each time and
    // the expected sums don't depend on the round before.
    server::TestPhone phone(server_, "jammed");
    phone.isDeaf = true;
    server::Player& me = *phone.player;
    me.user.coins = 100'000;
    // Thirty seconds are enough for bots to come and the game to begin, so the stake of an
    // accepted request has been taken when this returns.
    auto ask = [&] {
      phone.Say("ga", "RJ", wanted);
      clock_.Pass(30);
    };
    ask();
    EXPECT_EQ(me.user.coins, 100'000 - kBet);
    // The same request while the game runs: the balance stays at 99'500, not 99'000.
    ask();
    EXPECT_EQ(me.user.coins, 100'000 - kBet);
    server_.tables.GuestOf(me).room->Decide();
    // Read again after the game is decided, since the result may have paid a prize. From here on
    // only the difference counts.
    int64_t coins = me.user.coins;
    ask();
    EXPECT_EQ(me.user.coins, coins);
    // Now it has heard, and asks for the next one.
    for (int beats = 0; beats < 10; ++beats) phone.OnBeatAnswered();
    ask();
    EXPECT_EQ(me.user.coins, coins - kBet);
  }
}

// Another refusal would reach the client when it asks for the next game, and count for that one.
TEST_F(Tables, ARepeatedRequestIsRefusedOnce) {
  server::TestPhone phone(server_, "slow");
  phone.isDeaf = true;
  wire::RoomJoin wanted = Wanted(kKinds[0], GameMode::Private);
  wanted.roomId = "unknown";
  // One refusal for the first request, and none for the two that repeat it. The counts are for
  // each request alone.
  for (size_t answers : {1, 0, 0}) {
    phone.Say("ga", "RJ", wanted);
    EXPECT_EQ(phone.Heard<wire::RoomJoinAck>("RJA").size(), answers);
  }
}

// The line breaks before the client hears of its seat, and the next one, too; the game is over when
// it is back. At the table it asks for the same seat, and in the lobby for another one.
TEST_F(Tables, AGameOfWhichNobodyHeardCostsNoSecondStake) {
  wire::RoomJoin duel = Wanted(kKinds[0], GameMode::OneVsOne), tournament = duel;
  tournament.matchType = wire::MatchType::Tournament;
  for (bool isInLobby : {false, true}) {
    for (const wire::RoomJoin& wanted : {duel, tournament}) {
      // The phone is held by a pointer so that destroying it can stand for the broken line. The
      // player belongs to the server, and the reference below is used long after the phone has
      // gone.
      auto lost = std::make_unique<server::TestPhone>(server_, "lost");
      lost->isDeaf = true;
      server::Player& me = *lost->player;
      me.user.coins = 100'000;
      lost->Say("ga", "RJ", wanted);
      clock_.Pass(30);
      EXPECT_EQ(me.user.coins, 100'000 - kBet);
      lost.reset();
      // What a phone asks on its return depends on where it is. From the lobby it asks without a
      // kind of match. At the table it names the tournament, and for a plain duel it asks nothing
      // before it repeats its request.
      auto check = [&](server::TestPhone& phone) {
        if (isInLobby) return phone.Say("ga", "RC", wire::RoomCheck());
        if (wanted.matchType == wire::MatchType::Tournament)
          phone.Say("ga", "RC", wire::RoomCheck{.matchType = wanted.matchType});
      };
      // The second phone is deaf too and breaks off after its question. An answer that was sent to
      // it must not count as heard.
      lost = std::make_unique<server::TestPhone>(server_, "lost");
      lost->isDeaf = true;
      check(*lost);
      lost.reset();
      // A reference to the player's room, not a copy of the pointer, so the second round of the
      // loop looks at the room where the player is by then. There may be none, hence the check for
      // null.
      const std::shared_ptr<server::Room>& room = server_.tables.GuestOf(me).room;
      for (int rooms = 0; rooms < 2; ++rooms) {  // the final, too
        if (room && room->State() == GameState::Active) room->Decide();
        clock_.Pass(60);
      }
      // Prizes may have been paid by now, so the later checks compare with this balance and not
      // with 99'500.
      int64_t coins = me.user.coins;

      server::TestPhone phone(server_, "lost");
      // at(0) throws when there is no answer at all, which fails the test instead of reading past
      // the end.
      auto ask = [&] {
        phone.Say("ga", "RJ", wanted);
        clock_.Pass(30);
        return phone.Heard<wire::RoomJoinAck>("RJA").at(0).errorMessage;
      };
      check(phone);
      // At the table the first request is taken for the old game: it is told that this one is
      // over, and pays nothing. Only the next request buys a seat. In the lobby the very first one
      // does.
      if (!isInLobby) {
        EXPECT_EQ(ask(), "GAME_ALREADY_OVER");
        EXPECT_EQ(me.user.coins, coins);
      }
      EXPECT_EQ(ask(), "");
      EXPECT_EQ(me.user.coins, coins - kBet);
    }
  }
}

// There nobody knows of the one before.
TEST_F(Tables, TheSameRequestFromAnotherPhoneAsksForAnotherGame) {
  wire::RoomJoin wanted = Wanted(kKinds[0], GameMode::OneVsOne);
  auto lost = std::make_unique<server::TestPhone>(server_, "lost");
  lost->isDeaf = true;
  lost->Say("ga", "RJ", wanted);
  clock_.Pass(30);
  // The first game has to be over. Otherwise the player would still have a seat, and the request
  // from the second phone would ask for that one.
  server_.tables.GuestOf(*lost->player).room->Decide();
  lost.reset();
  server::TestPhone phone(server_, "lost");
  // The name stays, so it is the same player; only the device differs. With the same device the
  // request would count as a repetition.
  phone.join.deviceId = "another";
  phone.Say("ga", "RJ", wanted);
  EXPECT_EQ(phone.Heard<wire::RoomJoinAck>("RJA").at(0).errorMessage, "");
}

TEST_F(Tables, WhoChangesTheirMindFindsTheOthersAgain) {
  TableClient &player = NewClient(), &other = NewClient();
  wire::RoomJoin wanted = Wanted(kKinds[0], GameMode::FourPlayer);
  player.Join(wanted);
  clock_.Pass(0.1);
  other.Join(wanted);
  // Everything happens before a bot would come: the other leaves after 1.1 seconds, is back after
  // 2.1 and is checked after 2.2. So the seat they find again is one that was still open.
  clock_.Pass(1);
  other.SayNext("GC", wire::GameCancel());
  clock_.Pass(1);
  other.Join(wanted);
  clock_.Pass(0.1);
  EXPECT_EQ(other.gameConfiguration->roomId, player.gameConfiguration->roomId);
}

// A table takes two players of the same code for one.
TEST(Bots, HaveDifferentCodes) {
  std::set<std::string> codes;
  // A set drops what it has already, so a single code that appears twice leaves 999.
  for (int i = 0; i < 1000; ++i) codes.insert(server::MakeBot().gameCode);
  EXPECT_EQ(codes.size(), 1000u);
}

TEST_F(Tables, NoBotLooksLikeSomebodyThere) {
  // Faces are drawn by chance, so one table proves little. Forty of them make a bot with somebody
  // else's face likely to turn up.
  for (int i = 0; i < 40; ++i) {
    clients_.clear();
    TableClient& client = NewClient();
    client.Join(Wanted(kKinds[0], GameMode::FourPlayer));
    clock_.Pass(3.2);
    // The wait shows them as they come, and the board where they sit.
    EXPECT_TRUE(client.gameData->GetPlayer(1));
    clock_.Pass(4.8);
    // Four different faces at a table of four also means that no bot wears the face of the person.
    std::set<std::string> faces;
    for (const auto& player : client.gameData->GetPlayers()) faces.insert(player->avatarId);
    EXPECT_EQ(faces.size(), 4u);
    // The next round has the same device name. Without leaving first, its client could be taken
    // back to this table.
    client.Quit();
    clock_.Pass(1);
  }
}

// From one person among bots to a table full of people.
TEST_F(Tables, WholeGamesEndAlikeForEverybody) {
  for (const Kind& kind : kKinds) {
    for (GameMode mode : {GameMode::OneVsOne, GameMode::FourPlayer}) {
      // This game is for two only; the server refuses it for four, as SeatsAreRefused checks.
      if (kind.type == GameType::SnakeAndLadder && mode != GameMode::OneVsOne) continue;
      int seats = mode == GameMode::OneVsOne ? 2 : 4;
      for (uint32_t seed = 0; seed < 12; ++seed) {
        SCOPED_TRACE(testing::Message() << "game " << int(kind.type) << ", room " << int(kind.room)
                                        << ", mode " << int(mode) << ", seed " << seed);
        // The server's chance and the clients' own seeds are both set from the round, so the
        // numbers in the trace are enough to play a failed game again.
        server::Chance().Seed(seed);
        clients_.clear();
        // The number of people goes round with the seed, and bots take the other seats. With four
        // seats, seed 0 brings one person, seed 3 brings four, and seed 4 one again.
        for (int i = 0; i <= int(seed) % seats; ++i) {
          // Four numbers are set aside for each seed, so no two clients share one: seed 2 uses 8
          // to 11, and seed 3 begins at 12.
          TableClient& client = NewClient(seed * 4 + i);
          // Every third seed also plays with undo, so that taking back moves is tried at tables
          // with people and with bots.
          client.undoEvery = seed % 3 == 0 ? 4 : 0;
          client.Join(Wanted(kind, mode));
        }
        ASSERT_TRUE(PlayToTheEnd()) << "it stands still";
        for (const auto& client : clients_) {
          EXPECT_EQ(client->restored, 0) << "the server refused something";
          EXPECT_EQ(client->checks, 0) << "the client lost the thread";
          // The board is compared as well as the ranks, because clients could agree on who won and
          // still have drawn different games.
          EXPECT_EQ(Shown(*client), Shown(*clients_[0]));
          EXPECT_EQ(client->result->ranks, clients_[0]->result->ranks);
          // The client counts its coins itself. A difference to the account means that a stake or
          // prize was booked on one side only.
          EXPECT_EQ(client->coins, client->Account().coins);
        }
        // The checks above don't stop the test, so it ends here at the first bad game. Otherwise
        // hundreds of games could report the same fault.
        if (HasFailure()) return;
      }
    }
  }
}

TEST_F(Tables, CutConnectionsChangeNoResult) {
  engine::Random random(5);
  for (const Kind& kind : kKinds) {
    for (uint32_t seed = 0; seed < 12; ++seed) {
      SCOPED_TRACE(testing::Message() << "game " << int(kind.type) << ", room " << int(kind.room)
                                      << ", seed " << seed);
      server::Chance().Seed(seed);
      clients_.clear();
      for (int i = 0; i < 2; ++i) NewClient(seed * 2 + i).Join(Wanted(kind, GameMode::OneVsOne));
      bool ends = false;
      // The limit keeps a game that stands still from running for ever. With up to 30 seconds
      // between cuts, 500 are more than a game needs.
      for (int cuts = 0; cuts < 500 && !ends; ++cuts) {
        clock_.Pass(random.Float(0.1f, 30));
        // The upper bound of Int isn't part of the range: Int(0, 2) picks client 0 or 1.
        TableClient& client = *clients_[random.Int(0, 2)];
        client.Disconnect();
        // One break in five lasts 10 to 60 seconds, in which the game has to go on without the
        // client. The others are shorter than two seconds, and may end before anybody has noticed.
        clock_.Pass(random.Int(0, 5) == 0 ? random.Float(10, 60) : random.Float(0, 2));
        client.Return();
        ends = clients_[0]->result && clients_[1]->result;
      }
      ASSERT_TRUE(ends) << "it stands still";
      EXPECT_EQ(clients_[0]->result->ranks, clients_[1]->result->ranks);
      for (const auto& client : clients_) EXPECT_EQ(client->coins, client->Account().coins);
      if (HasFailure()) return;
    }
  }
}

// Two friends with a code are a team, and play against another one or against bots.
TEST_F(Tables, TeamsFindEachOther) {
  wire::RoomJoin wanted = Wanted(kKinds[1], GameMode::Teamup);
  // Two full teams, one team that meets bots, and somebody without a partner.
  for (int people : {4, 2, 1}) {
    SCOPED_TRACE(people);
    clients_.clear();
    // A step of two makes one host per team. With four people, clients 0 and 2 are hosts, and 1
    // and 3 join them by code.
    for (int i = 0; i < people; i += 2) {
      TableClient& host = NewClient(i);
      host.Join(wanted);
      clock_.Pass(1);
      if (people == 1) continue;
      wire::RoomJoin code{.gameMode = GameMode::Teamup,
                          .gameType = GameType::Ludo,
                          .roomId = host.gameConfiguration->roomId};
      NewClient(i + 1).Join(code);
    }
    server::Club& club = server_.clubs.Add({.name = "ROOKS"});
    // One member is enough for the club to hear of the game. Its news is read below to see that
    // all four players got places of their own, though teams win together.
    Enter(server_, club, *server_.players.FindById(clients_[0]->Account().userId), "");
    ASSERT_TRUE(PlayToTheEnd());
    for (const auto& client : clients_) {
      EXPECT_EQ(client->result->ranks, clients_[0]->result->ranks);
      EXPECT_EQ(client->coins, client->Account().coins);
    }
    std::set<int> places;
    for (const auto& player : club.lines.back().result) places.insert(player->Rank);
    EXPECT_EQ(places, (std::set<int>{1, 2, 3, 4})) << "in the news of the club";
    if (people == 1) continue;
    // Seats are counted round the table, so two further on is opposite: from seat 3 it is (3 + 2)
    // % 4 = 1.
    EXPECT_EQ((clients_[0]->Seat() + 2) % 4, clients_[1]->Seat()) << "partners sit opposite";
    EXPECT_EQ(clients_[0]->coins, clients_[1]->coins);
    // With four people every stake is theirs, so what one team wins the other has lost: 100'500
    // and 99'500 add up to 200'000. With bots at the table there is no second team to add.
    if (people == 4) {
      EXPECT_EQ(clients_[0]->coins + clients_[2]->coins, 200'000);
    }
  }
}

// Their team has moved to the other one's table meanwhile.
TEST_F(Tables, WhoIsAwayWhenTeamsMeetFindsTheirTable) {
  // Everybody takes a turn at being away: hosts and partners, from the team that moves as well as
  // from the one that stays.
  for (int away = 0; away < 4; ++away) {
    SCOPED_TRACE(away);
    TableClient* people[4];
    for (int i = 0; i < 4; i += 2) {
      people[i] = &NewClient();
      people[i]->Join(Wanted(kKinds[0], GameMode::Teamup));
      clock_.Pass(1);
      people[i + 1] = &NewClient();
      people[i + 1]->Join({.gameMode = GameMode::Teamup,
                           .gameType = GameType::Ludo,
                           .roomId = people[i]->gameConfiguration->roomId});
    }
    clock_.Pass(0.5);
    // The line breaks half a second after the last one has sat down, and the client is away for
    // five seconds, while the teams are put together.
    people[away]->Disconnect();
    clock_.Pass(5);
    people[away]->Return();
    clock_.Pass(10);
    for (const TableClient* client : people) {
      EXPECT_EQ(client->gameState, GameState::Active);
      // Paid once, and by everybody. Moving to another table must neither skip the stake nor take
      // it twice.
      EXPECT_EQ(client->Account().coins, 100'000 - kBet);
    }
  }
}

TEST_F(Tables, NoStrangerTakesTheSeatOfAnInvitedFriend) {
  TableClient& host = NewClient();
  host.Join(Wanted(kKinds[1], GameMode::Teamup));
  // The invitation makes the wait begin again. The host is still alone 580 seconds after joining,
  // which is 290 after inviting; 20 seconds later strangers may come.
  clock_.Pass(290);
  host.SayNext("GI", wire::GameInvite());
  clock_.Pass(290);
  EXPECT_EQ(host.gameData->GetPlayers().size(), 1u);
  clock_.Pass(20);
  EXPECT_EQ(host.gameData->GetPlayers().size(), 4u) << "the player can play without one";
}

TEST_F(Tables, PrivateGamesStartWhenTheirPlayersWant) {
  TableClient& host = NewClient();
  host.Join(Wanted(kKinds[0], GameMode::Private));
  clock_.Pass(60);
  EXPECT_EQ(host.gameData->GetPlayers().size(), 1u) << "no bot comes";

  wire::RoomJoin code{.gameMode = GameMode::Private,
                      .gameType = GameType::Ludo,
                      .roomId = host.gameConfiguration->roomId};
  NewClient().Join(code);
  TableClient& third = NewClient();
  third.Join(code);
  clock_.Pass(1);
  third.Quit();
  clock_.Pass(1);
  EXPECT_TRUE(third.wasSent);
  // The third one has come and gone again, and the seat is free. The game must start with the two
  // who are there.
  EXPECT_EQ(host.gameData->GetPlayers().size(), 2u);
  server::Club& club = server_.clubs.Add({.name = "ROOKS"});
  Enter(server_, club, *server_.players.FindById(host.Account().userId), "");
  // Two players are enough to start, and no bot fills the table: the line in the club names two
  // people, not four.
  host.SayNext("SG", wire::GameCancel());
  ASSERT_TRUE(PlayToTheEnd());
  EXPECT_EQ(host.result->ranks, clients_[1]->result->ranks);
  ASSERT_EQ(club.lines.size(), 1u) << "the club hears of it";
  ASSERT_EQ(club.lines[0].result.size(), 2u);
  EXPECT_EQ(club.lines[0].result[0]->clubName, "ROOKS");

  // Whoever comes to the last seat and goes at once leaves nobody alone in a game.
  TableClient& alone = NewClient();
  // A game for two, so the visitor takes the last seat and the table is full, which is what would
  // start it.
  alone.Join(Wanted(kKinds[9], GameMode::Private));
  clock_.Pass(1);
  TableClient& visitor = NewClient();
  visitor.Join({.gameMode = GameMode::Private,
                .gameType = GameType::SnakeAndLadder,
                .roomId = alone.gameConfiguration->roomId});
  clock_.Pass(0.5);
  visitor.Quit();
  clock_.Pass(5);
  // The start was under way when the visitor left. The host must be waiting again, not playing.
  EXPECT_EQ(alone.gameState, GameState::Matching);

  TableClient& late = NewClient();
  // The code of the first table is still known, but can't be used any more. This is another error
  // than the one for a code that doesn't exist, which follows.
  late.Join(code);
  clock_.Pass(1);
  EXPECT_EQ(late.joinError, 4) << "there is no space";
  code.roomId = "1";
  late.Join(code);
  clock_.Pass(1);
  EXPECT_EQ(late.joinError, 3) << "there is no such code";
}

TEST_F(Tables, AClubSeesEverybodyWhoPlayedAlsoThoseWhoLeft) {
  server::Club& club = server_.clubs.Add({.name = "ROOKS"});
  // The first time this has no code and opens the table. After that, each round puts in the code
  // of the first client's table, so the other three go there.
  wire::RoomJoin code = Wanted(kKinds[0], GameMode::Private);
  for (int i = 0; i < 4; ++i) {
    NewClient().Join(code);
    clock_.Pass(1);
    code.roomId = clients_[0]->gameConfiguration->roomId;
    Enter(server_, club, *server_.players.FindById(clients_[i]->Account().userId), "");
  }
  clock_.Pass(5);
  // Client 1 stays to the end. The others leave one after the other, in a mixed order, so that
  // neither seats nor the order of joining can give the right places by chance.
  for (int leaver : {2, 0, 3}) {
    ASSERT_EQ(clients_[leaver]->gameState, GameState::Active);
    clients_[leaver]->Quit();
    clock_.Pass(1);
  }
  // All four belong to the club, and still it hears of the game once.
  ASSERT_EQ(club.lines.size(), 1u);
  std::map<int, wire::Text> places;
  for (const auto& player : club.lines[0].result) {
    EXPECT_EQ(player->clubName, "ROOKS");
    places[player->Rank] = player->name;
  }
  int place = 0;
  // From first to last place: the one who stayed, then the leavers, latest first. Client 2 went
  // first and comes fourth.
  for (int client : {1, 3, 0, 2}) {
    EXPECT_EQ(places[++place], clients_[client]->Account().name) << "who leaves first is last";
  }
}

// Anybody can write an invitation, with any stake.
TEST_F(Tables, WhoIsInvitedSeesTheStakeBeforeTheyPay) {
  TableClient &host = NewClient(), &guest = NewClient(), &third = NewClient();
  host.Join(Wanted(kKinds[0], GameMode::Private));
  clock_.Pass(10);
  wire::RoomJoin invitation = Wanted(kKinds[0], GameMode::Private);
  invitation.roomId = host.gameConfiguration->roomId;
  // The invitation says 100, the table costs 500. The guest gets the same error as for an unknown
  // code, rather than a seat at a price they weren't told.
  invitation.roomCost = kBet / 5;
  guest.Join(invitation);
  clock_.Pass(1);
  EXPECT_EQ(guest.joinError, 3);
  // An invitation without a stake is let in, but then the guest must have time to see what the
  // table costs. So the host's "Start" right afterwards has to wait.
  invitation.roomCost = 0;
  guest.Join(invitation);
  clock_.Pass(0.1);
  host.SayNext("SG", wire::GameCancel());
  clock_.Pass(2.5);
  EXPECT_EQ(guest.gameState, GameState::Matching);
  // This newcomer makes the wait begin again. The first guest has been there for 5.1 seconds at
  // the next check, but the third one only for 2.5.
  third.Join(invitation);
  clock_.Pass(2.5);
  EXPECT_EQ(guest.gameState, GameState::Matching) << "nor does the next one pay at once";
  // Now the last one has had 3.5 seconds, and the game that was started long ago begins without
  // another "Start".
  clock_.Pass(1);
  for (const auto& client : clients_) {
    EXPECT_EQ(client->gameState, GameState::Active);
    EXPECT_EQ(client->Account().coins, 100'000 - kBet);
  }
}

TEST_F(Tables, CodesAreNotFoundByTrying) {
  TableClient &host = NewClient(), &stranger = NewClient();
  host.Join(Wanted(kKinds[0], GameMode::Private));
  clock_.Pass(1);
  // Each try takes a tenth of a second, so twenty wrong codes pass within two seconds.
  auto join = [&](const std::string& code) {
    stranger.Join({.gameMode = GameMode::Private, .gameType = GameType::Ludo, .roomId = code});
    clock_.Pass(0.1);
    return stranger.joinError;
  };
  for (int i = 0; i < 20; ++i) EXPECT_EQ(join(std::to_string(i)), 3);
  // After so many wrong codes even the right one is refused, and with the same error, so the
  // answer doesn't tell that it was right.
  EXPECT_EQ(join(host.gameConfiguration->roomId), 3);
  // A minute later tries count anew, and a single wrong code before the right one does no harm.
  clock_.Pass(60);
  EXPECT_EQ(join("1"), 3);
  EXPECT_EQ(join(host.gameConfiguration->roomId), 0) << "people mistype";
}

// Each has accepted the invitation of the other.
TEST_F(Tables, FriendsWhoSetOutForEachOtherMeet) {
  // The delay lies between the two who leave, and again between the two who come back: in the same
  // moment, shortly after, and well apart.
  for (double delay : {0.0, 0.3, 1.5}) {
    clients_.clear();
    TableClient &one = NewClient(), &other = NewClient();
    one.Join(Wanted(kKinds[0], GameMode::Private));
    other.Join(Wanted(kKinds[0], GameMode::Private));
    clock_.Pass(10);
    // The codes are kept before the tables are left. Each one then asks for a table that its owner
    // has given up.
    wire::RoomJoin toOther = Wanted(kKinds[0], GameMode::Private), toOne = toOther;
    toOther.roomId = other.gameConfiguration->roomId;
    toOne.roomId = one.gameConfiguration->roomId;
    one.Quit();
    clock_.Pass(delay);
    other.Quit();
    clock_.Pass(1);
    NewClient().Join(Wanted(kKinds[0], GameMode::OneVsOne));  // tables are cleared away
    one.Join(toOther);
    clock_.Pass(delay);
    other.Join(toOne);
    clock_.Pass(1);
    EXPECT_EQ(one.gameData->GetPlayers().size(), 2u) << delay;
    EXPECT_EQ(other.gameData->GetPlayers().size(), 2u) << delay;
    // Two players on each screen isn't enough, so the codes are compared too: both have to be at
    // the same table, whichever of the two it is.
    EXPECT_EQ(one.gameConfiguration->roomId, other.gameConfiguration->roomId);
  }
}

TEST_F(Tables, FriendsWhoMissedEachOtherAreCalled) {
  for (double delay : {0.0, 0.3, 1.5}) {
    clients_.clear();
    TableClient &one = NewClient(), &other = NewClient();
    // Two different games, so the friends can't simply be put together at one table as in the test
    // above. Each ends up waiting for the other's game.
    wire::RoomJoin toOne = Wanted({GameType::Ludo, RoomType::Classic}, GameMode::Private),
                   toOther = Wanted({GameType::Vesko, RoomType::Classic}, GameMode::Private);
    one.Join(toOne);
    other.Join(toOther);
    clock_.Pass(10);
    toOne.roomId = one.gameConfiguration->roomId;
    toOther.roomId = other.gameConfiguration->roomId;
    one.Quit();
    other.Quit();
    clock_.Pass(1);
    one.Join(toOther);
    clock_.Pass(delay);
    other.Join(toOne);
    clock_.Pass(1);
    ASSERT_EQ(other.joinError, 0) << "who comes last waits as well";
    wire::Message<wire::Invite> call;
    // Every invitation found overwrites the one before, so the latest stays. The payload is still
    // null when there was none.
    for (const std::string& json : other.received) {
      if (json.find("\"iv\"") != json.npos) wire::FromJson(json, call);
    }
    ASSERT_TRUE(call.Payload) << delay;
    // The call leads to the table where the first friend waits now, which has the code the other
    // one used to have.
    EXPECT_EQ(call.Payload->roomId, toOther.roomId);
    EXPECT_EQ(call.Payload->userId, one.Account().userId);
    other.Quit();
    clock_.Pass(1);
    // Following the call brings them together.
    other.Join(toOther);
    clock_.Pass(1);
    EXPECT_EQ(one.gameData->GetPlayers().size(), 2u) << delay;
  }
}

TEST_F(Tables, SeatsAreRefused) {
  struct Case {
    const char* what;
    wire::RoomJoin wanted;
    int error;
  };
  wire::RoomJoin good = Wanted(kKinds[0], GameMode::OneVsOne);
  // Changes one thing in a request that is good otherwise, so the expected error can come from
  // that change alone.
  auto with = [&](auto change) {
    wire::RoomJoin wanted = good;
    change(wanted);
    return wanted;
  };
  // The same for the room of an event, which costs no coins. The name "wins" also tells the loop
  // below to enter the player for that event.
  auto inEvent = [&](auto change) {
    wire::RoomJoin wanted = good;
    wanted.roomCost = 0;
    wanted.lbEventId = "wins";
    change(wanted);
    return wanted;
  };
  // Error 0 stands for a seat. Both plain and event requests have such a case, which shows that
  // the unchanged request is accepted.
  const Case cases[] = {
      {"good", good, 0},
      {"a stake that nobody offered", with([](auto& w) { w.roomCost = 7; }), 5},
      {"a stake below nothing", with([](auto& w) { w.roomCost = -500; }), 5},
      {"too little gold", with([](auto& w) { w.roomCost = 25'000; }), 2},
      {"an unknown game", with([](auto& w) { w.gameType = GameType::Parchisi; }), 5},
      {"an unknown room", with([](auto& w) { w.roomType = RoomType::VeskoLong; }), 5},
      {"a game that four can't play", Wanted(kKinds[9], GameMode::FourPlayer), 5},
      {"an event not joined", with([](auto& w) { w.lbEventId = "today"; }), 7},
      {"the event's room", inEvent([](auto&) {}), 0},
      {"another kind of points", inEvent([](auto& w) { w.winType = wire::WinType::Kill; }), 5},
      {"an event among friends", inEvent([](auto& w) { w.gameMode = GameMode::Private; }), 5},
      {"a big bet that is over", with([](auto& w) { w.bigBetId = "none"; }), 9},
  };
  for (const Case& c : cases) {
    TableClient& client = NewClient();
    server::Player& player = *server_.players.FindById(client.Account().userId);
    // Enough for the usual stake, too little for 25'000. That case therefore fails for want of
    // coins and not because nobody offers the stake.
    player.user.coins = 20'000;
    // Only these cases get an event. The player who asks for "today" has joined none and is
    // refused for that.
    if (c.wanted.lbEventId == "wins") {
      player.user.lbEventId = "wins";
      player.user.lbEventInfo = wire::LbEvent{.gameMode = good.gameMode, .roomType = good.roomType};
      player.eventEnd = server_.clock.UnixSeconds() + 1'000;
    }
    client.Join(c.wanted);
    clock_.Pass(1);
    EXPECT_EQ(client.joinError, c.error) << c.what;
  }
}

// Two friends who lose to each other in turn make no coins.
TEST_F(Tables, LostCoinsComeBackAFewTimesADay) {
  TableClient& client = NewClient();
  server::Player& player = *server_.players.FindById(client.Account().userId);
  rules::GameConfiguration game;
  game.gameMode = GameMode::Private;
  game.roomCost = 5'000;
  // Loses the given number of games, asks for the lost coins after each, and returns what came
  // back. Reward is called directly, so no game has to be played.
  auto winBack = [&](int games) {
    int64_t before = player.user.coins;
    while (games-- > 0) {
      server::Reward(clock_, player, game, {.rank = 4});
      client.SayText(R"({"RH":"us","PU":"GGEAR"})");
      clock_.Pass(1);
    }
    return player.user.coins - before;
  };
  // A tenth of the stake comes back for each loss: 500 of 5'000, so 1'000 for two.
  EXPECT_EQ(winBack(2), 2 * 500);
  // Without a limit, 100 losses would bring 50'000. A day later the first ones pay again.
  EXPECT_LE(winBack(100), 5'000);
  clock_.Pass(24 * 3600);
  EXPECT_EQ(winBack(2), 2 * 500);
}

// Else the server would keep a table for everybody who ever played.
TEST_F(Tables, AResultWaitsForDaysButNotForEver) {
  TableClient &me = NewClient(1), &other = NewClient(2);
  for (int days : {2, 20}) {
    SCOPED_TRACE(days);
    me.Join(Wanted(kKinds[0], GameMode::OneVsOne));
    ASSERT_TRUE(Wait([&] { return me.gameState == GameState::Active; }));
    me.Disconnect();
    clock_.Pass(days * 24 * 3600);
    // Somebody else opens a table before the return, because old tables are cleared away when new
    // ones are wanted. Without that, even the old result might still lie there.
    other.Join(Wanted(kKinds[1], GameMode::OneVsOne));
    clock_.Pass(1);
    me.Return();
    clock_.Pass(1);
    // After two days away the result is still shown, after twenty it is gone.
    EXPECT_EQ(me.result.has_value(), days == 2);
  }
}

// Whoever stays has won; whoever leaves has lost the stake.
TEST_F(Tables, LeavingLosesTheGame) {
  for (GameMode mode : {GameMode::OneVsOne, GameMode::FourPlayer}) {
    clients_.clear();
    int seats = mode == GameMode::OneVsOne ? 2 : 4;
    for (int i = 0; i < seats; ++i) NewClient(i).Join(Wanted(kKinds[0], mode));
    clock_.Pass(20);
    // Client 0 stays, and the others leave one by one. When the last of them goes, the game is
    // decided.
    for (int i = 1; i < seats; ++i) {
      clients_[i]->Quit();
      clock_.Pass(5);
      EXPECT_EQ(clients_[i]->Account().coins, 100'000 - kBet);
      EXPECT_EQ(clients_[i]->coins, 100'000 - kBet) << "and is shown no prize";
      // The offer to win back a tenth is taken twice, but pays only once: 99'500 becomes 99'550.
      for (int ads = 0; ads < 2; ++ads) clients_[i]->SayText(R"({"RH":"us","PU":"GGEAR"})");
      clock_.Pass(1);
      EXPECT_EQ(clients_[i]->Account().coins, 100'000 - kBet + 50) << "which is offered once";
      // Those who leave a game that goes on are sent away at once. The last one to leave ends it,
      // and gets a result instead.
      EXPECT_NE(clients_[i]->wasSent, i == seats - 1) << "the last one sees the result";
    }
    ASSERT_TRUE(clients_[0]->result);
    EXPECT_EQ(clients_[0]->result->ranks[clients_[0]->Seat()], 1);
    EXPECT_EQ(clients_[0]->result->gameEndMessage, seats == 2 ? "OPPONENT_LEFT" : "PLAYER_LEFT");
    // With two seats the winner gains the other's stake and has 100'500. With four it is three
    // stakes less one, so 101'000: the prize for the second place is paid from the same pot.
    EXPECT_EQ(clients_[0]->Account().coins, 100'000 + (seats - 1) * kBet - (seats == 4 ? kBet : 0));
  }
}

// Nobody has to watch the others finish. In an event their win goes on with the streak.
TEST_F(Tables, WhoIsThroughTakesThePrizeAlong) {
  // Plays a game for four, lets whoever reaches the given rank leave at once, and returns that
  // client. Null means that nobody reached it, that the others never finished, or that the leaver
  // wasn't sent away.
  auto play = [&](int rank, const wire::RoomJoin& wanted) -> TableClient* {
    clients_.clear();
    for (int i = 0; i < 4; ++i) {
      NewClient(i);
      server::Player& player = *server_.players.Find("", "device " + std::to_string(i));
      // The account is found by device name. This works only because the list was just cleared and
      // the names begin at 0.
      player.user.lbEventId = wanted.lbEventId;
      // The event has to have the same mode and room as the request, or the seat would be refused.
      player.user.lbEventInfo =
          wire::LbEvent{.gameMode = wanted.gameMode, .roomType = wanted.roomType};
      player.user.lbEventStreak = 1;
      player.user.lbEventStreakLost = false;
      player.eventEnd = clock_.UnixSeconds() + 7200;
      clients_[i]->Join(wanted);
    }
    TableClient* leaver = nullptr;
    // The result of Wait isn't needed: when time runs out, leaver is still null, and that is
    // checked below.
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
  wire::RoomJoin game = Wanted(kKinds[1], GameMode::FourPlayer), event = game;
  event.roomCost = 0;
  event.lbEventId = "wins_1";
  for (int rank : {1, 2}) {
    SCOPED_TRACE(rank);
    TableClient* leaver = play(rank, game);
    ASSERT_TRUE(leaver);
    // The first gains two stakes, 101'000 in all. The second gets the stake back and stands at
    // 100'000 again.
    EXPECT_EQ(leaver->Account().coins, 100'000 + (rank == 1 ? 2 * kBet : 0));
    for (const auto& client : clients_) {
      // The others played on after the departure, and their result must still give the leaver the
      // rank they had reached.
      EXPECT_TRUE(!client->result || client->result->ranks[leaver->Seat()] == rank);
    }
    leaver = play(rank, event);
    ASSERT_TRUE(leaver);
    // The streak began at 1. A win makes it 2; a second place leaves the number alone, but marks
    // the streak as lost.
    EXPECT_EQ(leaver->Account().lbEventStreak, rank == 1 ? 2 : 1);
    EXPECT_EQ(leaver->Account().lbEventStreakLost, rank != 1);
  }
}

// Clients take the price at once.
TEST_F(Tables, GiftsCostTheSameOnBothSides) {
  for (int i = 0; i < 4; ++i) NewClient(i).Join(Wanted(kKinds[0], GameMode::FourPlayer));
  clock_.Pass(20);
  TableClient &giver = *clients_[0], &leaver = *clients_[1];
  auto give = [&](const char* gift, int64_t price) {
    // The client's own count goes down before the server knows of the gift. If the server took
    // another price, or none, the two would differ after a second.
    giver.coins -= price;
    giver.SayNext(
        "GM", wire::GiftPayload{.receiver = leaver.Seat(), .sender = giver.Seat(), .giftId = gift});
    clock_.Pass(1);
    EXPECT_EQ(giver.coins, giver.Account().coins) << gift;
  };
  give("1", 100);
  leaver.Quit();
  // The receiver has left, but the giver's client has already taken the price, so the server must
  // take it too.
  give("1", 100);
  // An unknown gift has a price as well, which both sides have to agree on.
  give("of another version", 50);

  // A tournament's game ends while the gift is on its way.
  wire::RoomJoin wanted = Wanted(kKinds[0], GameMode::OneVsOne);
  wanted.matchType = wire::MatchType::Tournament;
  TableClient& entrant = NewClient(4);
  entrant.Join(wanted);
  // A tournament has five rooms, the last of them being the final. After four ends the entrant's
  // own game is over, and the final is not.
  ASSERT_TRUE(Wait([&] { return entrant.roomEnds.size() == 4; }));
  entrant.coins -= 100;
  entrant.SayNext("GM", wire::GiftPayload{.receiver = 2, .giftId = "1"});
  clock_.Pass(1);
  EXPECT_EQ(entrant.coins, entrant.Account().coins);
}

TEST_F(Tables, BuddiesAreThoseWhoBothWantIt) {
  for (const char* device : {"one", "other"}) {
    clients_.push_back(std::make_unique<TableClient>(server_, clock_, device, 1));
    clients_.back()->Join(Wanted(kKinds[0], GameMode::OneVsOne));
  }
  clock_.Pass(20);
  TableClient &one = *clients_[0], &other = *clients_[1];
  // Both lists are asked, since a friendship entered on one side only would be wrong.
  auto areBuddies = [&] {
    return one.Account().gameBuddy.contains(other.Account().fbid) &&
           other.Account().gameBuddy.contains(one.Account().fbid);
  };
  // A yes without a question before it must change nothing.
  other.SayNext("BR", wire::BuddyResponse{.accepted = true, .index = one.Seat()});
  clock_.Pass(1);
  EXPECT_FALSE(areBuddies()) << "nobody had asked";
  one.SayNext("AB", wire::AddBuddy{.index = other.Seat()});
  clock_.Pass(1);
  // The asker goes before the answer comes. The question has to outlive their seat.
  one.Quit();
  clock_.Pass(1);
  EXPECT_FALSE(areBuddies());
  other.SayNext("BR", wire::BuddyResponse{.accepted = true, .index = one.Seat()});
  clock_.Pass(1);
  EXPECT_TRUE(areBuddies()) << "also when the asker has left";
}

// A game ends with its server. Nobody loses a stake by that.
TEST_F(Tables, StakesComeBackWithTheNextServer) {
  TableClient& client = NewClient();
  client.Join(Wanted(kKinds[0], GameMode::OneVsOne));
  clock_.Pass(20);
  std::string id = client.Account().userId;
  EXPECT_EQ(client.Account().coins, 100'000 - kBet);
  // Saved in the middle of the game, with the stake taken. The next server reads the same folder
  // and finds a game that nobody can finish.
  server_.players.Save();
  // The second server starts from what the first one saved. If the stake were not marked as given
  // back, it would pay again and the sum would be 100'500.
  for (int i = 0; i < 2; ++i) {
    server::Server next(clock_, TemporaryData::Folder());
    EXPECT_EQ(next.players.FindById(id)->user.coins, 100'000);
    next.players.Save();
  }
}

// Nor do those who are through to a final. Who went home, or lost, has lost theirs.
TEST_F(Tables, FinalistsGetTheirStakesBackWithTheNextServer) {
  wire::RoomJoin wanted = Wanted(kKinds[0], GameMode::OneVsOne);
  wanted.matchType = wire::MatchType::Tournament;
  for (int i = 0; i < 8; ++i) NewClient(i).Join(wanted);
  auto isThrough = [](const auto& client) { return client->hasWonRoom; };
  ASSERT_TRUE(Wait([&] { return std::ranges::any_of(clients_, isThrough); }));
  TableClient& leaver = **std::ranges::find_if(clients_, isThrough);
  // This one won the first game but goes home before the final. The flag for the won room stays
  // set, so the count of four below includes them.
  leaver.Quit();
  ASSERT_TRUE(Wait([&] { return std::ranges::count_if(clients_, isThrough) == 4; }));
  for (double pause : {1.0, 10.0}) {  // before the final, and in it
    clock_.Pass(pause);
    server_.players.Save();
    server::Server next(clock_, TemporaryData::Folder());
    for (const auto& client : clients_) {
      const wire::UserPayload& user = client->Account();
      // Three of the eight get their stake back: the four winners without the leaver. Everybody
      // else keeps the balance they have.
      bool isPlaying = client->hasWonRoom && client.get() != &leaver;
      EXPECT_EQ(next.players.FindById(user.userId)->user.coins,
                user.coins + (isPlaying ? kBet : 0));
    }
  }
}

// Nobody pays for a game that begins without them.
TEST_F(Tables, WaitForThoseWhoComeBack) {
  wire::RoomJoin wanted = Wanted(kKinds[0], GameMode::OneVsOne);
  // Away during the search in the first round, and in the second after bots have come but before
  // the game begins.
  for (double awayAt : {1.0, 4.0}) {
    TableClient& client = NewClient();
    client.Join(wanted);
    clock_.Pass(awayAt);
    client.Disconnect();
    clock_.Pass(100);
    // The table had 100 seconds to start and would have taken the stake. It must have waited
    // instead.
    EXPECT_EQ(client.Account().coins, 100'000);
    TableClient& other = NewClient();
    other.Join(wanted);
    clock_.Pass(1);
    EXPECT_EQ(other.gameData->GetPlayers().size(), 1u) << "not with somebody who is away";
    other.Quit();
    // Coming back takes up the search again, and the game begins with the client there.
    client.Return();
    clock_.Pass(10);
    EXPECT_EQ(client.gameState, GameState::Active);
    client.Quit();
    clock_.Pass(1);
  }
}

// Who opens the game again hours after they closed it in a search is not taken to a table.
TEST_F(Tables, ForgetWhoLeftTheSearchLongAgo) {
  for (auto match : {wire::MatchType::None, wire::MatchType::Tournament}) {
    TableClient& client = NewClient();
    wire::RoomJoin wanted = Wanted(kKinds[0], GameMode::OneVsOne);
    wanted.matchType = match;
    client.Join(wanted);
    clock_.Pass(1);
    client.Disconnect();
    clock_.Pass(2 * 3600);
    // The line may break once more before they ask.
    client.Connect();
    // Connecting alone isn't asking for the table. This short visit must not make the server think
    // that they were here a moment ago.
    client.Disconnect();
    client.Return();
    clock_.Pass(60);
    // A minute would be enough for a game to start and take the stake. Nothing may have been paid.
    EXPECT_EQ(client.Account().coins, 100'000);
  }
  // Nor two friends who looked for opponents.
  wire::RoomJoin wanted = Wanted(kKinds[0], GameMode::Teamup);
  wanted.teamUp = true;
  TableClient& client = NewClient();
  client.Join(wanted);
  clock_.Pass(1);
  wanted.roomId = client.gameData->roomId;
  TableClient& partner = NewClient();
  partner.Join(wanted);
  clock_.Pass(1);
  ASSERT_EQ(partner.gameData->GetPlayers().size(), 2u);
  // Both partners are gone for two hours, but only one returns, who must not be taken into a game
  // with the other's empty seat.
  for (TableClient* each : {&client, &partner}) each->Disconnect();
  clock_.Pass(2 * 3600);
  client.Return();
  clock_.Pass(60);
  EXPECT_EQ(client.Account().coins, 100'000);
}

// Nobody was away.
TEST_F(Tables, KeepTheSearchOfWhoTakesAnotherPhone) {
  clock_.Pass(3600);
  NewClient().Join(Wanted(kKinds[0], GameMode::OneVsOne));
  clock_.Pass(1);
  // The same device name as the first client, so it is the same player on a second connection. It
  // stays outside the list, because the list would give it a name of its own.
  TableClient other(server_, clock_, "device 0", 1);
  other.Say("RC", wire::RoomCheck(), 1);
  clock_.Pass(30);
  // The stake is paid, which shows that the search went on and became a game.
  EXPECT_EQ(other.Account().coins, 100'000 - kBet);
}

// They have another phone at hand, which last saw a different game.
TEST_F(Tables, FreeTheSeatOfWhoAsksForAnotherTable) {
  TableClient& client = NewClient();
  client.Join(Wanted(kKinds[0], GameMode::OneVsOne));
  clock_.Pass(1);
  client.Disconnect();
  client.Connect();
  // The room they name isn't the one where they sit. The seat is given up for it, and half a
  // minute later nothing has been paid for a game there.
  client.Say("RC", wire::RoomCheck{.roomId = "1"}, 1);
  clock_.Pass(30);
  EXPECT_EQ(client.Account().coins, 100'000);
}

// Their phone has reached the server, but has not asked for the table yet.
TEST_F(Tables, BeginWithWhoIsJustComingBack) {
  struct Start {
    wire::MatchType match;
    int others;
    double pause;  // from the last one to the start
  };
  for (Start start : {Start{wire::MatchType::None, 1, 3.4}, {wire::MatchType::Tournament, 7, 7}}) {
    TableClient& client = NewClient();
    wire::RoomJoin wanted = Wanted(kKinds[0], GameMode::OneVsOne);
    wanted.matchType = start.match;
    client.Join(wanted);
    ASSERT_TRUE(Wait([&] {
      // Each arrival at the table is told to the client, so counting these messages shows when the
      // last of the others has come. The pause is measured from that moment.
      auto isArrival = [](auto& json) { return json.find("\"PU\":\"PA\"") != json.npos; };
      return std::ranges::count_if(client.received, isArrival) == start.others;
    }));
    // The cut comes 0.2 seconds before the start and the return 0.3 after it. For the duel that is
    // 3.2 and 3.7 seconds after the last arrival, with the start at 3.4 in between.
    clock_.Pass(start.pause - 0.2);
    client.Disconnect();
    client.Connect();
    clock_.Pass(0.5);
    client.Return();
    EXPECT_TRUE(Wait([&] { return client.gameState == GameState::Active; }, 20));
    EXPECT_EQ(client.Account().coins, 100'000 - kBet);
  }

  // Their friend taps "Start" in that moment.
  TableClient &host = NewClient(), &guest = NewClient();
  host.Join(Wanted(kKinds[0], GameMode::Private));
  clock_.Pass(1);
  guest.Join({.gameMode = GameMode::Private,
              .gameType = GameType::Ludo,
              .roomId = host.gameConfiguration->roomId});
  clock_.Pass(10);
  guest.Disconnect();
  guest.Connect();
  // The guest is connected but hasn't asked for the table yet. The game may begin, and must keep
  // the seat and take the stake just once.
  host.SayNext("SG", wire::GameCancel());
  clock_.Pass(1);
  guest.Return();
  clock_.Pass(5);
  EXPECT_EQ(guest.gameState, GameState::Active);
  EXPECT_EQ(guest.Account().coins, 100'000 - kBet);
}

// The server plays for somebody who does nothing, until they want their seat back.
TEST_F(Tables, SeatsArePlayedForTheIdle) {
  TableClient& idle = NewClient();
  idle.peopleTap = false;
  idle.Join(Wanted(kKinds[1], GameMode::OneVsOne));
  clock_.Pass(1);
  // The player is looked up anew on each call, so no pointer is kept while the game data changes.
  auto type = [&] { return idle.gameData->GetPlayer(idle.Seat())->playerType; };
  // Nobody taps, so within a minute the server has to take over and show the seat as one it plays.
  ASSERT_TRUE(Wait([&] { return type() == wire::PlayerType::SelfBot; }, 60));
  idle.peopleTap = true;
  idle.SayNext("CH", wire::GameCancel());
  ASSERT_TRUE(Wait([&] { return type() == wire::PlayerType::Self; }, 1));
  ASSERT_TRUE(PlayToTheEnd());
  EXPECT_EQ(idle.restored, 0);

  // This time nobody asks for the seat back. The game still has to reach its end.
  idle.peopleTap = false;
  idle.Join(Wanted(kKinds[1], GameMode::OneVsOne));
  ASSERT_TRUE(PlayToTheEnd());
  EXPECT_EQ(idle.restored, 0);
}

TEST_F(Tables, TournamentsArePlayedToTheirEnd) {
  wire::RoomJoin wanted = Wanted(kKinds[0], GameMode::OneVsOne);
  wanted.matchType = wire::MatchType::Tournament;
  // A special event has just been announced, and opens in between.
  clock_.Sleep(64 * 3600);
  for (int people : {1, 3, 8}) {
    for (uint32_t seed = 0; seed < 6; ++seed) {
      SCOPED_TRACE(testing::Message() << people << " people, seed " << seed);
      server::Chance().Seed(seed);
      clients_.clear();
      for (int i = 0; i < people; ++i) {
        NewClient(seed * 8 + i).Join(wanted);
        wire::UserPayload& user = server_.players.Find("", "device " + std::to_string(i))->user;
        // Set back for each round, since the accounts may have a past: with no statistics and an
        // empty vault, whatever is found afterwards comes from this tournament.
        user.xp = 100'000;
        user.vaultLevel = 1;
        user.vaultCoins = 0;
        user.gameStat = nullptr;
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
        // Four rooms of the first round and the final. Everybody is told of all of them, also
        // those who are out.
        EXPECT_EQ(client->roomEnds.size(), 5u);
        EXPECT_EQ(client->result->ranks, clients_[0]->result->ranks);
        EXPECT_EQ(client->coins, client->Account().coins);
        EXPECT_EQ(client->restored + client->checks, 0);
        EXPECT_TRUE(client->hasWonRoom || client->result->tournWinReward.empty());
        // The seat says something about the final only for those who play in it. Without the first
        // condition, a loser's old seat number could point at the winner's rank.
        bool hasWon = client->hasWonRoom && client->result->ranks[client->Seat()] == 1;
        // Statistics, vault, quest and special prize all follow from the same win, so each has to
        // be there for the winner and for nobody else.
        EXPECT_EQ(client->Account().gameStat->tournamentWon, hasWon);
        EXPECT_EQ(client->Account().vaultCoins > 0, hasWon);
        EXPECT_EQ(client->result->quest1Progress, hasWon);
        auto isAmmo = [](const auto& prize) {
          return prize->type == wire::GameCurrencyType::SpecialEventPrimaryAmmo;
        };
        EXPECT_EQ(std::ranges::any_of(client->result->tournWinReward, isAmmo), hasWon);
        finalists += client->hasWonRoom;
      }
      // Eight people fill the first round, so its four winners are people. With fewer, bots may
      // take places in the final.
      if (people == 8) {
        EXPECT_EQ(finalists, 4);
      }
      if (HasFailure()) return;
    }
  }
}

// With cuts, and with people who give up.
TEST_F(Tables, TournamentsGoOnWhateverPeopleDo) {
  engine::Random random(3);
  wire::RoomJoin wanted = Wanted(kKinds[0], GameMode::OneVsOne);
  wanted.matchType = wire::MatchType::Tournament;
  for (uint32_t seed = 0; seed < 30; ++seed) {
    SCOPED_TRACE(seed);
    server::Chance().Seed(seed);
    clients_.clear();
    for (int i = 0; i < 4; ++i) NewClient(seed * 4 + i).Join(wanted);
    // Works for the pointers in the list as well as for the plain address used in the loop. Being
    // sent away counts as an end, since some give up.
    auto isDone = [](const auto& client) { return client->result || client->wasSent; };
    for (int i = 0; i < 3000 && !std::ranges::all_of(clients_, isDone); ++i) {
      TableClient& client = *clients_[random.Int(0, 4)];
      if (isDone(&client)) continue;
      client.Disconnect();
      clock_.Pass(random.Int(0, 5) == 0 ? random.Float(10, 60) : random.Float(0, 2));
      client.Return();
      clock_.Pass(random.Float(0, 30));
      // One chance in sixty for each cut, and only in a running game, so most rounds see few
      // people leave.
      if (random.Int(0, 60) == 0 && client.gameState == GameState::Active) client.Quit();
    }
    ASSERT_TRUE(std::ranges::all_of(clients_, isDone)) << "it stands still";
    for (const auto& client : clients_) {
      // Whoever was sent away has no result, and their own count isn't compared.
      if (client->result) {
        EXPECT_EQ(client->coins, client->Account().coins);
      }
    }
    if (HasFailure()) return;
  }
}

TEST_F(Tables, TheFinalHasAnAudience) {
  wire::RoomJoin wanted = Wanted(kKinds[0], GameMode::OneVsOne);
  wanted.matchType = wire::MatchType::Tournament;
  for (int i = 0; i < 8; ++i) NewClient(i).Join(wanted);
  ASSERT_TRUE(Wait([&] { return clients_[0]->tournamentState == wire::TournamentState::Finals; }));
  clock_.Pass(1);
  std::vector<TableClient*> out, in;
  // Winners of the first round play in the final, and the others can watch it.
  for (const auto& client : clients_) (client->hasWonRoom ? in : out).push_back(client.get());
  ASSERT_EQ(out.size(), 4u);
  TableClient& watcher = *out[0];
  // Searches from the newest message back, so an older one of the same kind doesn't hide the
  // latest. Empty when there was none.
  auto last = [](TableClient& client, std::string_view code) {
    std::string sign = "\"PU\":\"" + std::string(code) + "\"";
    auto text =
        std::ranges::find_if(client.received.rbegin(), client.received.rend(),
                             [&](const auto& each) { return each.find(sign) != each.npos; });
    return text == client.received.rend() ? "" : *text;
  };

  watcher.isWatching = true;
  watcher.Say("AS", wire::AddSpectator{.roomId = watcher.finalId}, 0);
  clock_.Pass(1);
  // The watcher is told that they are in, and the players are told who has come.
  EXPECT_THAT(last(watcher, "ASA"), testing::HasSubstr("\"ER\":0"));
  EXPECT_THAT(last(*in[0], "ASB"), testing::HasSubstr(watcher.Account().userId));
  // What a watcher sends reaches the players too.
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
  // An earlier departure was reported in the same words. Without clearing, the check below would
  // find that one.
  in[0]->received.clear();
  // The connection is taken away without a word of goodbye, and the players must hear of it all
  // the same.
  watcher.server.Remove(watcher);
  EXPECT_NE(last(*in[0], "RSB"), "") << "nobody watches on a phone that is off";

  out[1]->Say("AS", wire::AddSpectator{.roomId = "nowhere"}, 0);
  clock_.Pass(1);
  EXPECT_THAT(last(*out[1], "ASA"), testing::HasSubstr("\"ER\":4"));
}

// Whoever looks away for a moment finds the game still running.
TEST_F(Tables, AFinalOutlastsAShortLookAway) {
  wire::RoomJoin wanted = Wanted(kKinds[0], GameMode::OneVsOne);
  wanted.matchType = wire::MatchType::Tournament;
  TableClient& client = NewClient(0);
  client.Join(wanted);
  ASSERT_TRUE(Wait([&] { return client.gameState == GameState::Active; }));
  // Leaving the first game puts the client out, but the final can still be watched.
  client.Quit();
  ASSERT_TRUE(Wait([&] { return client.tournamentState == wire::TournamentState::Finals; }));
  client.isWatching = true;
  client.Say("AS", wire::AddSpectator{.roomId = client.finalId}, 0);
  clock_.Pass(40);
  client.SayMessage("RS", wire::RemoveSpectatorMessage(), 0);
  client.isWatching = false;
  // The final is still undecided 11 seconds after the last watcher has gone, and over by 41. The
  // server thus waits a while before it finishes a game that nobody sees.
  clock_.Pass(11);
  EXPECT_FALSE(client.result);
  clock_.Pass(30);
  EXPECT_TRUE(client.result) << "nobody watches any more";
}

// A message as nobody would send it.
std::string Damaged(std::string text, engine::Random& random) {
  constexpr std::string_view kSigns = "0123456789-{}[]\",:nullPYSQ";
  // One in four messages is cut short, one in four stays whole, which makes it a late or doubled
  // one, and half are changed inside. The text must not be empty.
  switch (random.Int(0, 4)) {
    case 0:
      return text.substr(0, random.Int(0, static_cast<int>(text.size())));
    case 1:
      return text;
    default:
      for (int i = random.Int(1, 4); i > 0; --i) {
        size_t at = random.Int(0, static_cast<int>(text.size()));
        // Only the first eleven signs are used here, digits and the minus. The message can still
        // be read but says something wrong: "12" may become "17" or "-2".
        if (std::isdigit(text[at])) text[at] = kSigns[random.Int(0, 11)];
        // One time in eight any sign is put anywhere, which mostly breaks the form of the message.
        if (random.Int(0, 8) == 0) text[at] = kSigns[random.Int(0, std::ssize(kSigns))];
      }
      return text;
  }
}

// Late, doubled, damaged and foreign messages, from both players and from somebody without a seat.
TEST_F(Tables, NonsenseSpoilsNoGame) {
  engine::Random random(7);
  for (uint32_t seed = 0; seed < 60; ++seed) {
    // Sixty seeds go round the ten kinds, so each is played six times.
    const Kind& kind = kKinds[seed % std::size(kKinds)];
    SCOPED_TRACE(testing::Message()
                 << "game " << int(kind.type) << ", room " << int(kind.room) << ", seed " << seed);
    server::Chance().Seed(seed);
    clients_.clear();
    for (int i = 0; i < 2; ++i) NewClient(seed * 2 + i).Join(Wanted(kind, GameMode::OneVsOne));
    // Never asks for a seat itself, but says what the two players have said.
    TableClient& stranger = NewClient();
    auto hasEnded = [&] { return clients_[0]->result && clients_[1]->result; };
    for (int i = 0; i < 20'000 && !hasEnded(); ++i) {
      clock_.Pass(random.Float(0, 2));
      const auto& texts = clients_[random.Int(0, 2)]->sent;
      std::string text = Damaged(texts[random.Int(0, std::ssize(texts))], random);
      // Quitting, cancelling and joining are valid wishes even when repeated, and would end the
      // game by right. They are kept from the players and said only by the stranger, whom they
      // can't cost a seat at this table.
      bool isOnPurpose = text.find("\"QG\"") != text.npos || text.find("\"GC\"") != text.npos ||
                         text.find("\"RJ\"") != text.npos;
      if (random.Int(0, 2) == 0)
        stranger.SayText(text);
      else if (!isOnPurpose)
        clients_[random.Int(0, 2)]->SayText(text);
    }
    ASSERT_TRUE(hasEnded()) << "it stands still";
    EXPECT_EQ(clients_[0]->result->ranks, clients_[1]->result->ranks);
    if (HasFailure()) return;
  }
}

// Phones take a second invitation to a table for its end.
TEST_F(Tables, AClubIsInvitedToATableOnce) {
  server::Club& club = server_.clubs.Add({.name = "ROOKS"});
  server::TestPhone reader(server_, "reader", club);
  TableClient& host = NewClient();
  Enter(server_, club, *host.player, "");
  // What the club said when the host came in is read and dropped, so only invitations are counted
  // below.
  reader.Read();
  reader.heard.clear();
  host.Join(Wanted(kKinds[0], GameMode::Private));
  for (int i = 0; i < 2; ++i) {
    clock_.Pass(1);
    host.SayNext("GI", wire::GameInvite{.type = "club-game-invite"});
  }
  clock_.Pass(1);
  EXPECT_EQ(reader.Heard<wire::ClubChatMessage>("PMA").size(), 1u);
}

// Anybody says anything, in every kind of room and between them; afterwards others still can play.
TEST_F(Tables, NonsenseStopsNoServer) {
  server::Chance().Seed(15);
  engine::Random random(11);
  // Kinds of messages that clients send rarely or not at all by themselves while they play:
  // watching, starting, gifts, buddies, invitations. Damaging them gives other rooms, seats and
  // numbers.
  std::vector<std::string> texts = {
      R"({"RH":"ga","PU":"AS","PY":{"RI":"1234560"}})",
      R"({"RH":"ga","PU":"RS"})",
      R"({"RH":"ga","PU":"EM","PY":{"AI":-1,"EM":3}})",
      R"({"RH":"ga","PU":"CH","SQ":2})",
      R"({"RH":"ga","PU":"SG","SQ":2})",
      R"({"RH":"ga","PU":"PS","SQ":2,"PY":{"IN":9}})",
      R"({"RH":"ga","PU":"GM","SQ":2,"PY":{"R":1,"G":"1","A":true}})",
      R"({"RH":"ga","PU":"GC","SQ":2,"PY":{"IN":0}})",
      R"({"RH":"ga","PU":"AB","SQ":2,"PY":{"IN":2}})",
      R"({"RH":"ga","PU":"BR","SQ":2,"PY":{"IN":2,"AC":true}})",
      R"({"RH":"ga","PU":"GI","SQ":2,"PY":{"TY":"club-game-invite"}})"};
  for (int i = 0; i < 8; ++i) NewClient(i);
  for (int i = 0; i < 20'000; ++i) {
    clock_.Pass(random.Float(0, 1));
    TableClient& client = *clients_[random.Int(0, 8)];
    if (random.Int(0, 100) == 0) {
      // Any kind with any of the modes 1 to 4, including pairs that the server refuses.
      wire::RoomJoin wanted = Wanted(kKinds[random.Int(0, std::ssize(kKinds))],
                                     static_cast<GameMode>(random.Int(1, 5)));
      if (random.Int(0, 3) == 0) wanted.matchType = wire::MatchType::Tournament;
      client.Join(wanted);
    }
    const auto& sent = clients_[random.Int(0, 8)]->sent;
    // One in three comes from the list above, the others from what some client has really said.
    // One who has said nothing yet leaves only the list.
    bool isOwn = sent.empty() || random.Int(0, 3) == 0;
    client.SayText(Damaged(
        isOwn ? texts[random.Int(0, std::ssize(texts))] : sent[random.Int(0, std::ssize(sent))],
        random));
    // Cuts are rarer than returns, one in 50 against one in 20, so most clients are connected most
    // of the time.
    if (random.Int(0, 50) == 0) client.Disconnect();
    if (random.Int(0, 20) == 0) client.Return();
  }
  clients_.clear();
  for (int i = 0; i < 2; ++i) {
    // New names, so these two have accounts and seats untouched by the nonsense. Only the state of
    // the server itself could keep them from playing.
    clients_.push_back(
        std::make_unique<TableClient>(server_, clock_, "new " + std::to_string(i), i));
    clients_[i]->Join(Wanted(kKinds[0], GameMode::OneVsOne));
  }
  EXPECT_TRUE(PlayToTheEnd());
}

}  // namespace
}  // namespace tests
