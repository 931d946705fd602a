/*
 * Tests what a game's configuration promises and how GameData keeps its players. The configuration
 * is asked for seats, prizes and club points, and is saved and read back. The tests of GameData
 * build a four-seat Ludo table, feed it players or the server's answers to a join or a room check,
 * and then compare who sits where, whose turn it is, how much time is left and whether the game is
 * over.
 */
#include "rules/game_data.h"

#include <gmock/gmock.h>

#include "tests/rules/test_table.h"
#include "wire/json.h"

namespace rules {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Seats follow from the mode, or in a private game from playerCount, where 0 gives two in the case
// below. Where prizes are paid without teams, they add up to the stakes in most modes: four
// players at 500 make 2000, split into 1500 and 500, and three make 1500, split into 1000 and 500.
// The third place gets nothing in any case.
TEST(GameConfiguration, CountsSeatsAndPays) {
  struct Case {
    GameMode mode;
    GameType type;
    int playerCount;
    bool teamup;
    MatchType match;
    int seats;
    int64_t first, second;
    int clubPoints;
  } cases[] = {
      {GameMode::FourPlayer, GameType::Ludo, 0, false, MatchType::None, 4, 1500, 500, 1},
      {GameMode::FourPlayer, GameType::Ludo, 0, true, MatchType::None, 4, 1000, 0, 3},
      {GameMode::Teamup, GameType::Vesko, 0, false, MatchType::None, 4, 1000, 0, 3},
      {GameMode::OneVsOne, GameType::Ludo, 0, true, MatchType::None, 2, 1000, 0, 0},
      {GameMode::OneVsOne, GameType::SnakeAndLadder, 0, false, MatchType::None, 2, 1000, 0, 4},
      {GameMode::Private, GameType::Ludo, 3, false, MatchType::None, 3, 1000, 500, -1},
      {GameMode::Private, GameType::SnakeAndLadder, 0, false, MatchType::None, 2, 1000, 0, -1},
      {GameMode::FourPlayer, GameType::SnakeAndLadder, 4, false, MatchType::Tournament, 4, 1000, 0,
       -1},
      {GameMode::FourPlayer, GameType::Ludo, 0, false, MatchType::Tournament, 4, 0, 0, -1},
      {GameMode::None, GameType::Ludo, 0, false, MatchType::None, 4, 1500, 500, 0},
  };
  for (const Case& c : cases) {
    GameConfiguration game;
    game.gameMode = c.mode;
    game.gameType = c.type;
    game.playerCount = c.playerCount;
    game.teamup = c.teamup;
    game.matchType = c.match;
    game.roomCost = 500;
    SCOPED_TRACE(testing::Message() << "mode " << int(c.mode) << ", game " << int(c.type));
    EXPECT_EQ(game.PlayerCount(), c.seats);
    EXPECT_EQ(game.WinAmount(1), c.first);
    EXPECT_EQ(game.WinAmount(2), c.second);
    EXPECT_EQ(game.WinAmount(3), 0);
    EXPECT_EQ(game.ClubPointsEntry(), c.clubPoints);
  }
}

// The beginning is compared letter by letter, so a field there that is renamed or moved fails the
// test. Enums are saved as numbers, such as 2 for Ludo.
TEST(GameConfiguration, IsSavedUnderItsNames) {
  GameConfiguration game;
  game.gameType = GameType::Ludo;
  game.playerNames = {"Ada", "Bo"};
  std::string text = wire::ToNamedJson(game);
  EXPECT_THAT(text, testing::StartsWith(R"({"gameMode":0,"gameType":2,"roomType":0,"matchType":0,)"
                                        R"("winType":0,"lbEventId":"","againstAI":false,)"));
  GameConfiguration read;
  ASSERT_TRUE(wire::FromNamedJson(text, read));
  EXPECT_EQ(read.playerNames, game.playerNames);
}

class Table : public TestTable {
 public:
  explicit Table(MatchType match = MatchType::None, bool remote = true)
      : TestTable(Game(match, remote), 1) {
    peopleTap = false;
    Create();
  }
  // Lists the four seats in order, with an empty string for a free one, so that gaps can be
  // compared too.
  std::vector<std::string> Seated() const {
    std::vector<std::string> ids;
    for (int seat = 0; seat < 4; ++seat) {
      const PlayerData* player = gameData->GetPlayer(seat);
      ids.push_back(player ? player->id : "");
    }
    return ids;
  }

 private:
  static GameConfiguration Game(MatchType match, bool remote) {
    GameConfiguration game;
    game.gameMode = GameMode::FourPlayer;
    game.gameType = GameType::Ludo;
    game.roomType = RoomType::Classic;
    game.matchType = match;
    game.isRemoteGame = remote;
    game.offlineColorIndex = 2;
    return game;
  }
};

// NewPlayer gives an id that is the index as text, which is why the tests expect ids such as "2".
PlayerInfo Entrant(int index, PlayerType type, TournamentStatus status) {
  PlayerInfo player = TestTable::NewPlayer(index, type);
  player.tournamentStatus = status;
  return player;
}

// A tournament's list holds entrants of several rooms, and just those of this player's room may be
// seated. Entrant 3 shares the room in the qualifier, even when already out on a rejoin; in the
// final, entrant 9 takes that place. If no entrant is this player, all four seats stay free.
TEST(GameData, SeatsTheOwnRoomOfATournament) {
  constexpr auto Out = TournamentStatus::Out, Qualifier = TournamentStatus::Qualifier,
                 Final = TournamentStatus::Final;
  struct Case {
    const char* what;
    TournamentState state;
    bool rejoin;
    PlayerType self;
    TournamentStatus selfStatus, rivalStatus;
    std::vector<std::string> seated;
  } cases[] = {
      {"joining",
       TournamentState::Matching,
       false,
       PlayerType::Self,
       Qualifier,
       Qualifier,
       {"2", "", "3", ""}},
      {"rejoining the qualifier",
       TournamentState::Qualifier,
       true,
       PlayerType::Self,
       Qualifier,
       Out,
       {"2", "", "3", ""}},
      {"rejoining the final",
       TournamentState::Finals,
       true,
       PlayerType::Self,
       Final,
       Out,
       {"2", "8", "", ""}},
      {"nobody is this player",
       TournamentState::Matching,
       false,
       PlayerType::Remote,
       Qualifier,
       Qualifier,
       {"", "", "", ""}},
      {"nor when rejoining",
       TournamentState::Finals,
       true,
       PlayerType::Remote,
       Final,
       Final,
       {"", "", "", ""}},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(c.what);
    Table table(MatchType::Tournament);
    table.tournamentState = c.state;
    // Starts with a wrong value, so that one left standing by Init would show: the result has to
    // be 1 or -1.
    table.gameData->selfArrayIndex = 3;
    wire::List<wire::Box<PlayerInfo>> players;
    players.push_back(Entrant(0, PlayerType::Remote, Qualifier));  // another room
    players.push_back(Entrant(2, c.self, c.selfStatus));
    players.push_back(Entrant(3, PlayerType::Remote, c.rivalStatus));
    if (c.state == TournamentState::Finals)
      players.push_back(Entrant(9, PlayerType::Remote, Final));
    // A rejoin arrives as a room check and a first join as a join answer. Both carry the same list
    // and have to seat it by the same rules.
    if (c.rejoin) {
      RoomCheckAck check;
      check.matchType = MatchType::Tournament;
      check.players = players;
      table.gameData->Init(check, 99);
    } else {
      wire::RoomJoinAck join;
      join.matchType = MatchType::Tournament;
      join.players = players;
      table.gameData->Init(join, 99);
    }
    std::vector<std::string> seated = c.seated;
    // The cases write 8 for the second finalist, whose index and id are 9.
    std::ranges::replace(seated, "8", "9");
    EXPECT_EQ(table.Seated(), seated);
    // This is the place in the list, not the seat: entrant 2 was pushed second, hence 1.
    EXPECT_EQ(table.gameData->selfArrayIndex, c.self == PlayerType::Self ? 1 : -1);
  }
}

// Follows one record through its changes. The same id at another seat moves the player and frees
// the old seat; another id at a taken seat replaces whoever sat there, along with the statistics.
TEST(GameData, KeepsOneRecordForEachPlayerAndSeat) {
  Table table;
  GameData& data = *table.gameData;
  table.AddPlayer(TestTable::NewPlayer(1, PlayerType::Self));
  PlayerInfo moved = TestTable::NewPlayer(1, PlayerType::Self);
  moved.index = 3;
  table.AddPlayer(moved);
  EXPECT_THAT(table.Seated(), ElementsAre("", "", "", "1"));
  EXPECT_EQ(data.selfIndex, 3);
  data.AddPlayerStat({.index = 3});
  moved.id = "newcomer";
  table.AddPlayer(moved);
  EXPECT_THAT(table.Seated(), ElementsAre("", "", "", "newcomer"));
  EXPECT_EQ(data.GetPlayerStat(3), nullptr) << "the card of who sat there before";
  EXPECT_EQ(data.GetPlayers().size(), 1u);
  // A player without an id is refused, and the result is null.
  moved.id = "";
  EXPECT_EQ(data.AddPlayer(moved, GameType::Ludo, 99), nullptr);
  // Removing the player must take the tokens along, or they would stay on the board without an
  // owner.
  data.RemovePlayer(3);
  EXPECT_THAT(data.GetPlayers(), IsEmpty());
  EXPECT_THAT(data.GetTokens(), IsEmpty());
  // Seats run from 0 to 3; the numbers just outside give null.
  EXPECT_EQ(data.GetPlayer(-1), nullptr);
  EXPECT_EQ(data.GetPlayer(4), nullptr);
}

// The first check brings no time left, so the full turn of 15 s counts. The second brings 6, which
// then goes first. An active seat without a player becomes -1.
TEST(GameData, TakesTheClockFromARoomCheck) {
  Table table;
  RoomCheckAck check;
  check.gameState = GameState::Active;
  check.turnTime = 15;
  check.players.push_back(TestTable::NewPlayer(0, PlayerType::Self));
  check.activeIndex = 3;
  table.gameData->Init(check, 99);
  EXPECT_EQ(table.gameData->timeLeft, 15);
  EXPECT_EQ(table.gameData->activeIndex, -1) << "nobody sits there";
  check.timeLeft = 6;
  table.gameData->Init(check, 99);
  EXPECT_EQ(table.gameData->timeLeft, 6);
}

// While a free undo is available, the price of 20 that comes with the turn gives way to 0. Without
// one, the 20 stands.
TEST(GameData, KeepsAnEarnedUndoFreeInATurnThatBeganBefore) {
  Table table;
  table.AddPlayer(TestTable::NewPlayer(0, PlayerType::Self));
  for (bool free : {true, false}) {
    table.gameData->freeUndoAvailable = free;
    table.gameData->SwitchTurn({.activeIndex = 0, .nextUndoCost = 20});
    EXPECT_EQ(table.gameData->nextUndoCost, free ? 0 : 20);
  }
}

// All four players count as Self on a shared device, so the type cannot tell whose view to take.
// The colour index 2 from the configuration decides.
TEST(GameData, SharedDeviceLooksFromItsOwnColour) {
  Table table(MatchType::None, false);
  for (int seat = 0; seat < 4; ++seat)
    table.AddPlayer(TestTable::NewPlayer(seat, PlayerType::Self));
  EXPECT_EQ(table.gameData->GetSelfIndex(), 2);
}

// Without teams the game ends when a single player is still active. With teams, seats 0 and 2 play
// against 1 and 3: it ends when one of a pair has left, as in the fourth case, or when both have
// finished, as in the fifth. A Partner on each side does not end it.
TEST(GameData, EndsWhenOneIsLeft) {
  using enum PlayerState;
  struct Case {
    bool team;
    PlayerState states[4];
    bool over;
  } cases[] = {
      {false, {Completed, Completed, Active, Completed}, true},
      {false, {Left, Completed, Active, Active}, false},
      {false, {Left, Left, Active, Left}, true},
      {true, {Active, Active, Left, Active}, true},
      {true, {Completed, Active, Completed, Active}, true},
      {true, {Partner, Active, Active, Partner}, false},
  };
  for (const Case& c : cases) {
    Table table;
    table.gameConfiguration->teamup = c.team;
    for (int seat = 0; seat < 4; ++seat) {
      table.AddPlayer(TestTable::NewPlayer(seat, PlayerType::Remote));
      // The state is set after seating, on the record that GameData itself keeps, since IsGameOver
      // reads it there.
      table.gameData->GetPlayer(seat)->playerState = c.states[seat];
    }
    EXPECT_EQ(table.gameData->IsGameOver(), c.over);
  }
}

}  // namespace
}  // namespace rules
