/*
 * Plays small Ludo positions on a LudoTable: a test places tokens, gives a seat its dice, lets the
 * engine act and compares squares, ranks and the active seat. A move shows on the board at once,
 * while a change of turn or the end of a game waits for later steps, so tests that look at those
 * call Settle first. The dice tests need no table and drive a LudoPlayerData from a dealt queue.
 * Square 0 is home and 99 the goal.
 */
#include <gmock/gmock.h>

#include "tests/rules/ludo/ludo_table.h"

namespace rules {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

constexpr RoomType Classic = RoomType::Classic, Master = RoomType::Master, Arrow = RoomType::Arrow,
                   QuickArrow = RoomType::QuickArrow, QuickClassic = RoomType::QuickClassic;

// Asks two functions about the same move: CanMove gives the end square or -1, GetPath the squares
// on the way. Seat 0 turns off the track after 51, so 50 by 3 runs 51, 53, 54, while seat 2 goes
// on from 52 to 1. In QuickClassic the column is shut until a capture: 51 by 2 ends on 1 before it
// and on 54 after.
TEST(LudoMoves, LeadAroundTheTrackAndHome) {
  struct Case {
    RoomType room;
    int seat, start, num;
    bool killed;
    std::vector<int> path;  // empty: the move is not allowed
  } cases[] = {
      {Classic, 0, 50, 3, false, {51, 53, 54}},
      {Classic, 2, 51, 3, false, {52, 1, 2}},
      {Classic, 0, 0, 5, false, {}},
      {Classic, 3, 0, 6, false, {40}},
      {Classic, 0, 57, 1, false, {99}},
      {Classic, 0, 57, 2, true, {}},
      {Classic, 0, 51, 6, false, {53, 54, 55, 56, 57, 99}},
      {Classic, 1, 12, 6, false, {58, 59, 60, 61, 62, 99}},
      {Classic, 0, 99, 1, false, {}},
      {QuickClassic, 0, 51, 2, false, {52, 1}},
      {QuickClassic, 0, 51, 2, true, {53, 54}},
      {QuickArrow, 3, 38, 1, false, {39}},
      {RoomType::Quick, 3, 38, 1, false, {68}},
  };
  for (const Case& c : cases) {
    LudoTable table(c.room, {{c.seat, 0, c.start}});
    const TokenData& token = table.At(c.seat, 0);
    SCOPED_TRACE(testing::Message() << "seat " << c.seat << " from " << c.start << " by " << c.num);
    EXPECT_EQ(table.gameEngine->CanMove(token, c.num, c.killed),
              c.path.empty() ? -1 : c.path.back());
    if (c.path.empty()) continue;
    EXPECT_THAT(GetPath(token, c.num, table.gameEngine->Room(), c.killed),
                testing::ElementsAreArray(c.path));
  }
}

// Plays one die and checks the end square, the tokens listed in `after` and whether the seat rolls
// again. The end can lie beyond the die: in an Arrow room 3 by 2 meets the arrow on 5 and ends on
// 6, with a capture possible on both squares. In `after`, square 0 means captured.
TEST(LudoMoves, Land) {
  struct Case {
    const char* what;
    RoomType room;
    std::vector<Spot> spots;
    Spot move;  // by the die in place of the square
    int end;
    std::vector<Spot> after;
    bool rollsAgain;
    bool team = false;
  } cases[] = {
      {"one opponent is captured",
       Classic,
       {{0, 0, 2}, {1, 0, 5}},
       {0, 0, 3},
       5,
       {{1, 0, 0}},
       true},
      {"two singles of one seat protect each other",
       Classic,
       {{0, 0, 2}, {1, 0, 5}, {1, 1, 5}},
       {0, 0, 3},
       5,
       {{1, 0, 5}, {1, 1, 5}},
       false},
      {"and so do two of different seats",
       Classic,
       {{0, 0, 2}, {1, 0, 5}, {2, 0, 5}},
       {0, 0, 3},
       5,
       {{1, 0, 5}, {2, 0, 5}},
       false},
      {"a safe square protects", Classic, {{0, 0, 6}, {1, 0, 9}}, {0, 0, 3}, 9, {{1, 0, 9}}, false},
      {"entering captures nobody", Classic, {{1, 0, 1}}, {0, 0, 6}, 1, {{1, 0, 1}}, false},
      {"a partner is a friend",
       Classic,
       {{0, 0, 2}, {2, 0, 5}},
       {0, 0, 3},
       5,
       {{2, 0, 5}},
       false,
       true},
      {"without teams it is not", Classic, {{0, 0, 2}, {2, 0, 5}}, {0, 0, 3}, 5, {{2, 0, 0}}, true},
      {"the goal rolls again", Classic, {{0, 0, 55}}, {0, 0, 3}, 99, {}, true},
      {"an arrow moves on and rolls again", Arrow, {{0, 0, 3}}, {0, 0, 2}, 6, {}, true},
      {"it captures at both ends",
       Arrow,
       {{0, 0, 3}, {1, 0, 5}, {2, 0, 6}},
       {0, 0, 2},
       6,
       {{1, 0, 0}, {2, 0, 0}},
       true},
      {"the home arrow ends in the column", Arrow, {{0, 0, 48}}, {0, 0, 1}, 53, {}, true},
      {"another seat's home arrow is none", Arrow, {{1, 0, 48}}, {1, 0, 1}, 49, {}, false},
      {"before a capture it stays closed", QuickArrow, {{0, 0, 48}}, {0, 0, 1}, 49, {}, false},
      {"the other arrows do not", QuickArrow, {{0, 0, 43}}, {0, 0, 1}, 45, {}, true},
      {"classic rooms have no arrows", Classic, {{0, 0, 3}}, {0, 0, 2}, 5, {}, false},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(c.what);
    LudoTable table(c.room, c.spots, c.team);
    EXPECT_TRUE(table.Move(c.move.seat, c.move.token, c.move.square));
    EXPECT_EQ(table.At(c.move.seat, c.move.token).position, c.end);
    for (const Spot& spot : c.after)
      EXPECT_EQ(table.At(spot.seat, spot.token).position, spot.square) << "seat " << spot.seat;
    EXPECT_EQ(table.RollsAgain(c.move.seat), c.rollsAgain);
  }
}

TEST(LudoMoves, QuickArrowOpensTheHomeArrowAfterACapture) {
  LudoTable table(QuickArrow, {{0, 0, 48}});
  // Without a capture the same move stops on 49, as a case of Land shows; with one, the arrow
  // carries it on to 53.
  table.Seat(0).killCount = 1;
  table.Move(0, 0, 1);
  EXPECT_EQ(table.At(0, 0).position, 53);
}

TEST(LudoPairs, FormMoveBlockAndSplit) {
  // Seat 0 joins its tokens on 19. The tokens on 17 and 18 stand behind that square and the one on
  // 26 ahead of it, so the block is tried from both sides.
  LudoTable table(Master, {{0, 0, 16}, {0, 1, 19}, {1, 0, 17}, {1, 1, 26}, {2, 0, 18}});
  table.Move(0, 0, 3);
  ASSERT_EQ(table.At(0, 0).partner, &table.At(0, 1)) << "the arriving token leads";

  const GameEngine& engine = *table.gameEngine;
  EXPECT_EQ(engine.CanMove(table.At(0, 1), 2, false), -1) << "the carried token does not move";
  EXPECT_EQ(engine.CanMove(table.At(0, 0), 3, false), -1) << "nor does a pair by an odd roll";
  EXPECT_EQ(engine.CanMove(table.At(0, 0), 4, false), 21);
  EXPECT_EQ(engine.CanMove(table.At(1, 0), 2, false), -1) << "a single token cannot land on it";
  EXPECT_EQ(engine.CanMove(table.At(1, 0), 5, false), -1) << "nor pass it";
  EXPECT_EQ(engine.CanMove(table.At(2, 0), 6, false), -1);
  // Builds a second pair by hand on 18, led by token 0. Half of a 2 brings it onto 19, half of a 4
  // would bring it past, to 20.
  table.At(2, 1).SetPosition(18, LudoShape.GoalEnd);
  table.At(2, 0).SetPartner(table.At(2, 1));
  EXPECT_EQ(engine.CanMove(table.At(2, 0), 2, false), 19) << "another pair can land on it";
  EXPECT_EQ(engine.CanMove(table.At(2, 0), 4, false), -1) << "but not pass it either";
  // The pair on 18 has to go, or it would itself bar the token on 17 from reaching 22 at the end
  // of the test.
  table.gameEngine->MoveAllTokenToHome(table.Seat(2));
  EXPECT_EQ(engine.CanMove(table.At(1, 1), 3, false), 29) << "ahead of it the way is free";

  table.Move(0, 0, 6);
  EXPECT_THAT(table.Squares(0), ElementsAre(22, 22, 0, 0)) << "a pair moves half the roll";
  EXPECT_FALSE(table.At(0, 0).doubled) << "and splits on a safe square";
  EXPECT_FALSE(table.At(0, 1).doubled);
  EXPECT_EQ(engine.CanMove(table.At(1, 0), 5, false), 22);
}

TEST(LudoPairs, OnlyAPairCapturesAPair) {
  LudoTable table(Master, {{0, 0, 16}, {0, 1, 16}, {1, 0, 19}, {1, 1, 19}});
  table.At(0, 0).SetPartner(table.At(0, 1));
  table.At(1, 0).SetPartner(table.At(1, 1));
  EXPECT_EQ(table.gameEngine->CanMove(table.At(0, 0), 6, false), 19);
  EXPECT_TRUE(table.gameEngine->CanKill(table.At(0, 0), 19, 0));
  EXPECT_TRUE(table.gameEngine->CanBeKilled(table.At(1, 0), 19, 1));
  table.Move(0, 0, 6);
  EXPECT_THAT(table.Squares(1), ElementsAre(0, 0, 0, 0));
  EXPECT_FALSE(table.At(1, 0).doubled || table.At(1, 1).doubled);
  // Two tokens went home, but a captured pair counts as one capture.
  EXPECT_EQ(table.Seat(0).killCount, 1);
}

// Follows one turn through a dealt queue. After two sixes the seat still rolls; the third takes
// all of them out of rolledDices, and with nothing to move the state becomes Active and not
// TokenMove.
TEST(LudoDice, SixesRollAgainAndTheThirdIsLost) {
  LudoPlayerData player;
  const int32_t dealt[] = {6, 6, 6, 2};
  player.StartTurn(dealt);
  player.RollDices(1, true);
  player.RollDices(1, true);
  EXPECT_EQ(player.playerState, PlayerState::DiceRoll);
  player.RollDices(1, true);
  EXPECT_EQ(player.playerState, PlayerState::Active);
  EXPECT_THAT(player.rolledDices, IsEmpty());
  EXPECT_THAT(player.dices, ElementsAre(2)) << "the next die stays in the queue";
}

// An earlier die survives a lost triple. When it captures, the seat rolls again, and one more six
// must not count as a fourth.
TEST(LudoDice, ASixAfterALostTripleCountsAsTheFirst) {
  LudoPlayerData player;
  const int32_t dealt[] = {6, 6, 6, 6, 3};
  player.StartTurn(dealt);
  // This is the earlier die. Since it outlasts the three lost sixes, there is still something to
  // move and the state becomes TokenMove, not Active.
  player.rolledDices = {4};
  for (int i = 0; i < 3; ++i) player.RollDices(1, true);
  EXPECT_THAT(player.rolledDices, ElementsAre(4));
  EXPECT_EQ(player.playerState, PlayerState::TokenMove);
  player.RemoveDice(4);
  player.RollDices(1, true);
  EXPECT_THAT(player.rolledDices, ElementsAre(6));
  EXPECT_EQ(player.playerState, PlayerState::DiceRoll);
}

TEST(LudoDice, ASeatAtHomeGetsItsSixByTheFourthRoll) {
  LudoTable table(Classic);
  // The dice are random here, so a single six would prove little; 200 rounds rule out luck.
  for (int round = 0; round < 200; ++round) {
    table.GiveTurn(0);
    table.Seat(0).lastOutOfHomeDice = 3;
    EXPECT_THAT(table.gameEngine->DiceClicked(0, 1), ElementsAre(6));
  }
}

// Both dice of a roll and what a capture adds to them.
TEST(LudoTurn, KeepsLeftoverDiceThroughAnExtraRoll) {
  LudoTable table(Classic, {{0, 0, 2}, {0, 1, 20}, {1, 0, 5}});
  table.Rolled(0, {6, 3});
  EXPECT_TRUE(table.gameEngine->MoveToken(0, 0, 3, 2));
  table.Settle();
  EXPECT_TRUE(table.RollsAgain(0));
  EXPECT_THAT(table.Seat(0).rolledDices, ElementsAre(6));
  // The start square 5 is right this time, so the die alone is the reason for the refusal.
  EXPECT_FALSE(table.gameEngine->MoveToken(0, 0, 3, 5)) << "the three is used up";
}

// `order` lists the seats that get the turn after each timeout. Two players sit on 0 and 2. Three
// take the own seat and the two after it, so own seat 1 gives 1, 2 and 3. With four, seat 2 has
// finished and is skipped.
TEST(LudoTurn, PassesOverFinishedAndEmptySeats) {
  struct Case {
    int players, own;
    std::vector<int> order;
  } cases[] = {{2, 0, {2, 0, 2}}, {3, 0, {1, 2, 0, 1}}, {3, 1, {2, 3, 1}}, {4, 0, {1, 3, 0}}};
  for (const Case& c : cases) {
    SCOPED_TRACE(testing::Message() << c.players << " players, own seat " << c.own);
    LudoTable table(Classic, {}, false, c.players);
    if (c.own == 1) {
      table.gameConfiguration->offlineColorIndex = 1;
      table.gameData->RemovePlayer(0);
      table.AddPlayer(TestTable::NewPlayer(3, PlayerType::Self));
    }
    if (c.players == 4) table.Seat(2).SetState(PlayerState::Completed);
    table.Rolled(c.own, {});
    for (int next : c.order) {
      table.gameEngine->TimeUp(table.gameData->activeIndex);
      // TimeUp leaves the change of turn to a waiting step, which has to run before activeIndex is
      // read.
      table.Settle();
      EXPECT_EQ(table.gameData->activeIndex, next);
    }
  }
}

// The clock runs out while the last token still moves: the next player must not lose the turn.
TEST(LudoTurn, EndsOnceWhenClockAndMoveEndTogether) {
  // The used-up die and the clock both end the turn of seat 0. If each switched, seat 1 would be
  // skipped and seat 2 would play.
  LudoTable table(Classic, {{0, 0, 2}});
  table.Rolled(0, {3});
  table.gameEngine->MoveToken(0, 0, 3, 2);
  table.gameEngine->TimeUp(0);
  table.Settle();
  EXPECT_EQ(table.gameData->activeIndex, 1);
}

// A bot still thinks when its time is up.
TEST(LudoTurn, DropsWhatABotDecidesTooLate) {
  LudoTable table(Classic, {{0, 0, 2}, {0, 1, 10}});
  table.Rolled(0, {3});
  table.Seat(0).playerType = PlayerType::Bot;
  table.gameEngine->RollComplete(0, 1, 15);
  table.gameEngine->TimeUp(0);
  table.Settle();
  EXPECT_EQ(table.gameData->activeIndex, 1);
  EXPECT_THAT(table.Squares(0), ElementsAre(2, 10, 0, 0));
  // The late decision is dropped quietly and is not taken for a message that does not fit the
  // table.
  EXPECT_EQ(table.reconnects, 0);
}

// The dice still tumble when the time is up or the player leaves.
TEST(LudoTurn, TakesNoLateRoll) {
  // The two ways differ in order: on a timeout TimeUp comes before RollComplete, while for a
  // player who left the roll completes first and the clock ends the turn afterwards. The 3 must
  // move nothing in either.
  for (bool leaves : {false, true}) {
    LudoTable table(Classic, {{0, 0, 2}});
    table.Rolled(0, {3});
    if (leaves) table.Seat(0).SetState(PlayerState::Left);
    if (!leaves) table.gameEngine->TimeUp(0);
    table.gameEngine->RollComplete(0, 1, 0);
    EXPECT_EQ(table.At(0, 0).position, 2);
    if (leaves) table.gameEngine->TimeUp(0);
    EXPECT_TRUE(table.gameEngine->DiceClicked(0, 1).empty());
    table.Settle();
    EXPECT_EQ(table.gameData->activeIndex, 1);
    EXPECT_FALSE(table.gameEngine->DiceClicked(1, 1).empty());
  }
}

TEST(LudoTurn, DropsItsSwitchOnceTheTableIsLeft) {
  LudoTable table(Classic);
  // Leaves a change of turn waiting. If it still ran after Create, the new game would pass to seat
  // 1.
  table.gameEngine->TimeUp(0);
  // Another game starts at once; the old step belongs to an engine that is gone.
  table.Create();
  table.StartLocalGame(PlayerType::Self);
  table.Settle();
  EXPECT_EQ(table.gameData->activeIndex, 0);
}

TEST(LudoTeam, FinishesTogether) {
  // One token in the goal finishes a seat in this room, and its other tokens go back home. Token 0
  // of seat 0 needs a 1 for that, token 0 of seat 2 a 2.
  LudoTable table(RoomType::Quick, {{0, 0, 57}, {0, 1, 20}, {2, 0, 66}, {2, 1, 30}}, true);
  table.Move(0, 0, 1);
  EXPECT_EQ(table.Seat(0).playerState, PlayerState::Partner);
  EXPECT_TRUE(table.RollsAgain(0));
  EXPECT_EQ(table.Seat(0).rank, 0) << "one of a team is not ranked yet";
  EXPECT_THAT(table.Squares(0), ElementsAre(99, 0, 0, 0));

  // With its partner's token: by way of a tap, which is always reported.
  table.Rolled(0, {1});
  table.gameEngine->TokenClicked(2, 1, 1);
  // The message names seat 0, which has the turn, although the moving token belongs to seat 2.
  EXPECT_THAT(table.sent, testing::Contains("TM 0 1 1 30"));
  EXPECT_EQ(table.At(2, 1).position, 31);

  // Seat 0 still rolls, but the mover is now seat 2, so this takes its token 0 from 66 to the
  // goal.
  table.Move(0, 0, 2);
  EXPECT_EQ(table.Seat(0).rank, 1);
  EXPECT_EQ(table.Seat(2).rank, 2);
  EXPECT_THAT(table.Squares(2), ElementsAre(99, 0, 0, 0));
  table.Settle();
  ASSERT_TRUE(table.result);
  EXPECT_THAT(table.result->ranks, ElementsAre(1, 4, 2, 4));
  EXPECT_EQ(table.result->gameEndMessage, "Well Done!");
}

TEST(LudoTeam, AWholeTeamLeavesTogether) {
  LudoTable table(Classic, {}, true);
  table.Seat(1).SetState(PlayerState::Left);
  table.gameEngine->SetOfflineranks(1);
  // Seat 1 gets rank 4 and its partner, seat 3, drops out with it on rank 3, which leaves 1 and 2
  // to the other team.
  EXPECT_THAT(table.gameData->GetRanks(), ElementsAre(1, 4, 2, 3));
}

TEST(LudoRanks, LeaversTakeTheLastAndWinnersTheFirst) {
  LudoTable table(Classic);
  table.Seat(3).SetState(PlayerState::Left);
  table.gameEngine->SetOfflineranks(3);
  EXPECT_FALSE(table.gameData->IsGameOver());
  table.Seat(0).goalCount = 3;
  table.At(0, 0).SetPosition(57, LudoShape.GoalEnd);
  table.Move(0, 0, 1);
  EXPECT_EQ(table.Seat(0).rank, 1);
  EXPECT_EQ(table.Seat(3).rank, 4);

  // A rebuilt table goes on from the ranks that it finds.
  struct Case {
    // Ranks are given out from both ends, and 0 means none yet. With 1 and 4 taken, the next
    // winner gets 2 and the next leaver 3.
    std::vector<int> ranks;
    int next, last;
  } cases[] = {
      {{0, 0, 0, 0}, 1, 4}, {{1, 0, 0, 4}, 2, 3}, {{0, 0, 0, 4}, 1, 3}, {{1, 2, 0, 0}, 3, 4}};
  for (const Case& c : cases) {
    for (int seat = 0; seat < 4; ++seat) table.Seat(seat).rank = c.ranks[seat];
    table.gameEngine->Initialize();
    EXPECT_EQ(table.gameEngine->GetNextRank(), c.next);
    EXPECT_EQ(table.gameEngine->GetLastRank(), c.last);
  }
}

}  // namespace
}  // namespace rules
