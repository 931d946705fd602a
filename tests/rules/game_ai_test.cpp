/*
 * Tests the bot in two ways: by single decisions on a prepared board, and by whole games in which
 * it takes the server's part. For a decision, the table hands over a roll, lets the bot think and
 * catches its move with the time it took. For a game, the bot gets the join request, fills the
 * seats and plays on until there is a result.
 */
#include "rules/game_ai.h"

#include <gmock/gmock.h>

#include "tests/rules/ludo/ludo_table.h"

namespace rules {
namespace {

using testing::ElementsAre;

// A Ludo table that holds what the bot of seat 0 decides, with the time it took.
class BotTable : public LudoTable {
 public:
  using LudoTable::LudoTable;

  void Choose(std::vector<int> dice) {
    Rolled(0, std::move(dice));
    Seat(0).playerType = PlayerType::Bot;
    // Until the move comes, chosenAt holds the moment of asking; TokenMove then turns it into the
    // time taken. A table therefore serves for one decision.
    chosenAt = now;
    gameEngine->RollComplete(0, 1, 15);
    Settle();
  }
  void TokenMove(const wire::TokenMove& move) override {
    chosen = move;
    chosenAt = now - chosenAt;
  }
  wire::TokenMove chosen;
  double chosenAt = 0;
};

TEST(Bot, PrefersCapturesThenTheGoalThenSafety) {
  // A spot names seat, token and place, and token and num are the expected move. In the last case
  // the token at 15 reaches the rival at 24 with 6 and 3, and the move must name the 3.
  struct Case {
    const char* what;
    std::vector<Spot> spots;
    std::vector<int> dice;
    int token, num;
    double minPause, maxPause;
  } cases[] = {
      {"one token takes its first die", {{0, 2, 10}}, {3, 5}, 2, 3, 0.5, 1.5},
      {"a capture before the goal", {{0, 0, 55}, {0, 1, 10}, {1, 0, 13}}, {3}, 1, 3, 1, 3},
      {"of two captures the lower token's",
       {{0, 0, 20}, {0, 1, 10}, {1, 0, 13}, {2, 0, 23}},
       {3},
       0,
       3,
       1,
       3},
      {"the goal before a rescue", {{0, 0, 10}, {0, 1, 55}, {1, 0, 8}}, {3}, 1, 3, 1, 3},
      {"a rescue before a release", {{0, 0, 13}, {1, 0, 10}}, {6, 1}, 0, 1, 1, 3},
      {"a rescue into danger takes longer", {{0, 0, 13}, {0, 1, 55}, {1, 0, 10}}, {2}, 0, 2, 2, 4},
      {"of two tokens at home the higher", {{0, 0, 99}, {0, 1, 99}}, {6}, 3, 6, 1, 3},
      {"an exposed token before a sheltered one", {{0, 0, 9}, {0, 1, 29}}, {2}, 1, 2, 1, 3},
      {"a capture by both dice counts for the last",
       {{0, 0, 30}, {0, 1, 15}, {1, 0, 24}},
       {6, 3},
       1,
       3,
       1,
       3},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(c.what);
    BotTable table(RoomType::Classic, c.spots);
    table.Choose(c.dice);
    EXPECT_EQ(table.chosen.tokenIndex, c.token);
    EXPECT_EQ(table.chosen.num, c.num);
    EXPECT_GE(table.chosenAt, c.minPause);
    EXPECT_LE(table.chosenAt, c.maxPause);
  }
}

// A game against the bot, which answers in place of the server.
class BotGame : public TestTable {
 public:
  BotGame(GameMode mode, uint32_t seed) : TestTable(Game(mode), seed) {
    Create();
    gameAI = MakeGameAI(*this);
    wire::RoomJoin join;
    join.gameMode = mode;
    join.gameType = GameType::Ludo;
    join.roomType = RoomType::Quick;
    gameAI->JoinRoom(join);
  }
  // Notes the time and passes the message on, without which the table would not get its start.
  void GameStart(const wire::GameStart& start) override {
    startedAt = now;
    TestTable::GameStart(start);
  }
  double startedAt = 0;

 private:
  // Static, because it runs for the base class before this object is built.
  static GameConfiguration Game(GameMode mode) {
    GameConfiguration game;
    game.gameMode = mode;
    game.gameType = GameType::Ludo;
    game.isRemoteGame = true;
    game.againstAI = true;
    return game;
  }
};

TEST(Bot, SeatsItselfDealsAndPlaysToTheEnd) {
  for (uint32_t seed = 0; seed < 100; ++seed) {
    bool two = seed % 2 == 0;
    BotGame table(two ? GameMode::OneVsOne : GameMode::FourPlayer, seed);
    table.keepSent = true;
    while (!table.result) ASSERT_TRUE(table.Step()) << "stuck at seed " << seed;
    // The start depends on the seats to fill: 4 s for two players, 8 s for four.
    EXPECT_EQ(table.startedAt, two ? 4 : 8);
    std::vector<std::string> ids;
    for (const auto& player : table.gameData->GetPlayers()) ids.push_back(player->id);
    if (two)
      EXPECT_THAT(ids, ElementsAre("me", "123451"));
    else
      EXPECT_THAT(ids, ElementsAre("me", "123453", "123452", "123451"));
    EXPECT_EQ(table.reconnects, 0);
    for (const std::string& message : table.sent)
      EXPECT_EQ(message.substr(0, 2), "DR") << "only rolls are reported";
  }
}

// One step seats the first bot beside the player. Once the table is inactive, the two seatings
// still to come must not happen, so the count stays at 2.
TEST(Bot, StopsSeatingWhenTheTableIsLeft) {
  BotGame table(GameMode::FourPlayer, 1);
  table.Step();
  table.gameState = GameState::InActive;
  table.Settle();
  EXPECT_EQ(table.gameData->GetPlayers().size(), 2u);
}

}  // namespace
}  // namespace rules
