/*
 * Checks Snakes and Ladders at two levels: the path that a roll gives, worked out by Travel and
 * IsRide without a table, and the engine on a table in memory. The table tests share SnakeTable, a
 * remote game in which nobody taps by himself. Each test therefore makes the clicks and messages
 * itself, then looks at the token, the queue flag or the messages sent.
 */
#include <gmock/gmock.h>

#include "rules/snake/snake_rules.h"
#include "tests/rules/test_table.h"

namespace rules {
namespace {

using testing::ElementsAre;
using testing::ElementsAreArray;
using testing::IsEmpty;

TEST(Snakes, TravelByTheWholeRoll) {
  struct Case {
    // From 0 a 1 or a 6 enters at square 1 and a 4 does nothing. From 97 a 4 would pass 100, so
    // the path stays empty.
    int start;
    std::vector<int> dice, path;
    // A ride names its end first: {78, 99} is the snake from 99 down to 78, {13, 5} the ladder
    // from 5 up to 13.
    std::vector<Ride> snakes, ladders;
  } cases[] = {
      {0, {1}, {1}, {}, {}},
      {0, {6}, {1}, {}, {}},
      {0, {4}, {}, {}, {}},
      {0, {2, 6}, {1, 2, 3}, {}, {}},  // the greatest die first
      {97, {4}, {}, {}, {}},
      {97, {3}, {98, 99, 100}, {}, {}},
      {95, {4}, {96, 97, 98, 99, 78}, {{78, 99}}, {}},
      {3, {2}, {4, 5, 13}, {}, {{13, 5}}},
      {100, {1}, {}, {}, {}},
      {6, {6, 5}, {7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17, 7}, {{7, 17}}, {}},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(c.start);
    TokenData token;
    token.SetPosition(c.start, snake::GoalEnd);
    snake::Journey journey = snake::Travel(token, c.dice);
    EXPECT_THAT(journey.path, ElementsAreArray(c.path));
    EXPECT_EQ(journey.snakes, c.snakes);
    EXPECT_EQ(journey.ladders, c.ladders);
  }
}

// The last journey above walks over the snake's tail first, and slides to it at the end.
TEST(Snakes, SlideOnlyFromTheHead) {
  const int path[] = {7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17, 7};
  const Ride rides[] = {{7, 17}};
  // The number is a place in the path: 0 has no square before it, while 11 follows the head, 17,
  // at place 10.
  EXPECT_FALSE(snake::IsRide(path, 0, rides));
  EXPECT_TRUE(snake::IsRide(path, 11, rides));
}

class SnakeTable : public TestTable {
 public:
  SnakeTable() : TestTable(Game(), 1) {
    // Has to be off before the start, as the first turn would plan a tap at once.
    peopleTap = false;
    keepSent = true;
    Create();
    StartLocalGame(PlayerType::Self);
    gameConfiguration->isRemoteGame = true;
    gameData->selfIndex = 0;
    gameData->maxUndoCount = 1;
  }
  TokenData& Token() { return *gameData->GetPlayer(0)->GetToken(0); }
  void Roll(wire::List<int32_t> dices) {
    TurnSwitch({.activeIndex = 0, .dices = std::move(dices)});
    TapDice(0);
    Settle();
  }

 private:
  static GameConfiguration Game() {
    GameConfiguration game;
    game.gameMode = GameMode::OneVsOne;
    game.gameType = GameType::SnakeAndLadder;
    game.roomType = RoomType::Classic;
    return game;
  }
};

TEST(Snakes, MoveWhenTheUndoWindowCloses) {
  SnakeTable table;
  table.Token().SetPosition(97, snake::GoalEnd);
  table.Roll({3});
  EXPECT_EQ(table.Token().position, 97);
  EXPECT_FALSE(table.readQueue);
  // With peopleTap off no timer ends the window, so the test does by hand what the one in
  // EnableUndo would.
  table.undoWindow = false;
  table.gameEngine->Undo(false);
  EXPECT_EQ(table.Token().state, TokenState::Goal);
  EXPECT_EQ(table.gameData->GetPlayer(0)->rank, 1);
  EXPECT_TRUE(table.gameData->IsGameOver());
  EXPECT_THAT(table.sent, ElementsAre("DR 0 1"));
}

// Else nobody would hear that the server plays on.
TEST(Snakes, ReadOnWhenATurnThatWentOnHasNoTimeLeft) {
  SnakeTable table;
  table.TurnSwitch({.activeIndex = 0, .dices = {3}});
  table.gameEngine->ReStartTurn(0);
  table.gameEngine->TimeUp(0);
  EXPECT_TRUE(table.readQueue);
}

TEST(Snakes, AcceptReceivedMovesWithoutMoving) {
  SnakeTable table;
  // The start of 40 disagrees with the token, which stands at 0, and still is no cause to
  // reconnect.
  table.TokenMove({.tokenIndex = 0, .activeIndex = 2, .num = 5, .start = 40});
  EXPECT_EQ(table.reconnects, 0);
  EXPECT_EQ(table.gameData->GetPlayer(2)->GetToken(0)->position, 0);
}

}  // namespace
}  // namespace rules
