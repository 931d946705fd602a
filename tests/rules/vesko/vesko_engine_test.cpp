/*
 * Plays scripted rounds of Vesko and checks where tokens stand, which moves are offered, whose
 * turn comes, what goes to the server and what the bot picks. A test places tokens, and Roll
 * queues two dice, taps for the active seat and lets the game settle, so that moves without a
 * choice have already been made when it returns. If a choice is left it appears in offered, and
 * Choose plays one of its entries and settles again. Online tests also read the sent messages, and
 * the message tests feed the table as the server would.
 */
#include "rules/vesko/vesko_engine.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <array>
#include <deque>
#include <limits>

#include "tests/rules/test_table.h"

namespace rules {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

GameConfiguration VeskoGame(RoomType room, int players = 4, bool team = false) {
  GameConfiguration game;
  game.gameType = GameType::Vesko;
  game.gameMode = players == 2 ? GameMode::OneVsOne : GameMode::FourPlayer;
  game.roomType = room;
  game.playerCount = players;
  game.teamup = team;
  return game;
}

using Squares = std::array<int, 4>;

// A Vesko table whose dice and taps the test decides. Every seat is played at this device.
class Table : public TestTable {
 public:
  // Create comes before StartLocalGame, and selfIndex is set last, once gameData is there. With
  // peopleTap off, nothing is tapped except through Roll, Choose and TapDice. keepSent makes the
  // online tests' checks of sent possible.
  explicit Table(const GameConfiguration& game) : TestTable(game, 1) {
    Create();
    peopleTap = false;
    keepSent = true;
    StartLocalGame(PlayerType::Self);
    gameData->selfIndex = 0;
  }

  PlayerData& Seat(int index) { return *gameData->GetPlayer(index); }
  int Active() const { return gameData->activeIndex; }
  // Square 0 is home and 99 the goal. Equal numbers mean the same square for different seats: a
  // token of seat 0 that reaches 4 meets one of seat 1 placed on 4.
  void Place(int seat, Squares squares) {
    for (int i = 0; i < 4; ++i)
      Seat(seat).GetToken(i)->SetPosition(squares[i], gameEngine->GetGoalEnd());
  }
  Squares At(int seat) {
    Squares squares;
    for (int i = 0; i < 4; ++i) squares[i] = Seat(seat).GetToken(i)->position;
    return squares;
  }

  // The active seat rolls these values; what follows by itself follows.
  void Roll(int first, int second) {
    // Cleared first, so that an empty offered after the roll means that nothing was left to
    // choose. rollsOffered is cleared here but not in Choose, so it counts over the whole roll,
    // including its later dice.
    offered = {};
    rollsOffered = 0;
    Draw({first, second});
    // In a remote game the dice are dealt to the seat beforehand instead of being drawn at the
    // tap, so they must be in its hand before TapDice. A tap with an empty hand asks for dice
    // instead, as ReportsEveryTapButNoForcedMove shows.
    if (gameConfiguration->isRemoteGame) Seat(Active()).UpdateDice(std::array{first, second});
    TapDice(Active());
    Settle();
  }
  void Choose(int tokenIndex, int num) {
    offered = {};
    gameEngine->TokenClicked(Active(), tokenIndex, num);
    Settle();
  }

  void Draw(std::deque<int> values) { drawn_ = std::move(values); }
  // Hands out the queued values as they are, without a look at the range. Once the queue is empty,
  // every further draw gives the lowest value, which keeps the rest of the game repeatable.
  int Random(int low, int /*high*/) override {
    if (drawn_.empty()) return low;
    int value = drawn_.front();
    drawn_.pop_front();
    return value;
  }
  void ShowFloatMessage(std::string_view tag) override { messages.emplace_back(tag); }
  std::vector<std::string> messages;

 private:
  std::deque<int> drawn_;
};

// The 6 brings token 2 from home to square 1, and the 3 then moves by itself to 4, because no
// other token can use it. In the second roll two tokens can use either die, so the test has to
// choose twice: 22 + 2 = 24, then 24 + 5 = 29.
TEST(VeskoTurn, EachDieMovesOneTokenOnce) {
  Table table(VeskoGame(RoomType::Classic));
  table.Roll(6, 3);
  ASSERT_EQ(table.offered.size(), 4);
  EXPECT_EQ(table.offered[2].moves, (Moves{{6, 1}})) << "only a six leaves home";
  table.Choose(2, 6);
  EXPECT_EQ(table.At(0), (Squares{0, 0, 4, 0})) << "the other die has one way to go";
  EXPECT_EQ(table.Active(), 1);

  table.Place(1, {12, 0, 22, 0});
  table.Roll(5, 2);
  ActiveTokens both = {{0, {{5, 17}, {2, 14}}}, {2, {{5, 27}, {2, 24}}}};
  EXPECT_EQ(table.offered, both) << "dice in the order rolled";
  table.Choose(2, 2);
  EXPECT_EQ(table.offered, (ActiveTokens{{0, {{5, 17}}}, {2, {{5, 29}}}}));
  table.Choose(2, 5);
  EXPECT_EQ(table.At(1), (Squares{12, 0, 29, 0}));
  EXPECT_EQ(table.Active(), 2);
}

// With 4 and 4 each token gets one entry, not two. After token 1 went from 12 to 16 the second 4
// is offered anew from there, as 20. The double's extra roll may not be offered while a die is
// still open.
TEST(VeskoTurn, EqualDiceAreOneChoiceTwice) {
  Table table(VeskoGame(RoomType::Classic));
  table.Place(0, {2, 12, 0, 0});
  table.Roll(4, 4);
  ActiveTokens both = {{0, {{4, 6}}}, {1, {{4, 16}}}};
  EXPECT_EQ(table.offered, both);
  table.Choose(1, 4);
  EXPECT_EQ(table.offered, (ActiveTokens{{0, {{4, 6}}}, {1, {{4, 20}}}}));
  EXPECT_EQ(table.rollsOffered, 0) << "the owed roll comes after the last die";
  table.Choose(0, 4);
  EXPECT_EQ(table.rollsOffered, 1);
  EXPECT_EQ(table.Active(), 0);
}

// Each case rolls once and expects exactly one offered roll afterwards, either the owed one for
// seat 0 or the ordinary one for seat 1. From 44 a single step is left to the goal, so a 1 arrives
// at 99 while a 2 or a 5 does not fit.
TEST(VeskoTurn, OwesOneRollForAllThatHappenedInARoll) {
  struct {
    const char* what;
    Squares own, opponent;
    int first, second;
    bool owed;
    Squares after;
  } cases[] = {
      {"nothing happened", {2, 0, 0, 0}, {9, 0, 0, 0}, 2, 1, false, {5, 0, 0, 0}},
      {"a double that moves nothing", {0, 0, 0, 0}, {}, 4, 4, true, {0, 0, 0, 0}},
      {"a capture", {2, 0, 0, 0}, {4, 0, 0, 0}, 2, 1, true, {5, 0, 0, 0}},
      {"two captures with a double", {2, 0, 0, 0}, {4, 7, 0, 0}, 2, 2, true, {6, 0, 0, 0}},
      {"two opponents are safe", {2, 0, 0, 0}, {4, 4, 0, 0}, 2, 1, false, {5, 0, 0, 0}},
      {"a goal, the other die is dropped", {44, 0, 0, 0}, {}, 1, 5, true, {99, 0, 0, 0}},
      {"past the goal, both are dropped", {44, 0, 0, 0}, {}, 2, 5, false, {44, 0, 0, 0}},
  };
  for (const auto& c : cases) {
    Table table(VeskoGame(RoomType::Classic));
    table.Place(0, c.own);
    table.Place(1, c.opponent);
    table.Roll(c.first, c.second);
    // Nothing is offered where the dice leave no choice, as with a double and a single token on
    // the way or with dice that do not fit. Choosing then would be a move out of turn.
    if (!table.offered.empty()) table.Choose(0, c.first);
    EXPECT_EQ(table.At(0), c.after) << c.what;
    EXPECT_EQ(table.rollsOffered, 1) << c.what;
    EXPECT_EQ(table.Active(), c.owed ? 0 : 1) << c.what;
    if (!c.owed) continue;
    EXPECT_THAT(table.Seat(0).rolledDices, IsEmpty()) << c.what;
    // With all tokens home, 1 and 2 move nothing and are no double. If the turn now passes on, the
    // earlier roll owed just one more, however many reasons it had.
    table.Place(0, {0, 0, 0, 0});
    table.Roll(1, 2);
    EXPECT_EQ(table.Active(), 1) << c.what << ": owed once";
  }
}

// Token 0 goes from 2 to 6 with the first double, takes the opponent on 7 and ends on 10, then
// reaches 12 and 16 with two more doubles. The 1 and 3 in between start the count again, so only
// the 6 and 6 are the third in a row, and neither die is played.
TEST(VeskoTurn, ThirdDoubleInARowIsLost) {
  Table table(VeskoGame(RoomType::Classic));
  table.Place(0, {2, 0, 0, 0});
  table.Place(1, {7, 0, 0, 0});
  table.Roll(2, 2);
  table.Roll(1, 3);  // brings another roll for the capture, not for a double
  table.Choose(0, 1);
  table.Roll(1, 1);
  table.Roll(2, 2);
  EXPECT_EQ(table.At(0)[0], 16);
  EXPECT_THAT(table.messages, IsEmpty());
  table.Roll(6, 6);
  EXPECT_EQ(table.At(0), (Squares{16, 0, 0, 0}));
  EXPECT_THAT(table.messages, ElementsAre("TURN_OVER_DD"));
  EXPECT_EQ(table.Active(), 1);
}

// The 1 captures on 70, and the 4 is played in the same roll: 71, 81, 82, 83. The opened column
// must therefore be known before the second die moves, not just at the next roll.
TEST(VeskoTurn, ColumnOpensWithinTheRollThatCaptures) {
  Table table(VeskoGame(RoomType::VeskoLong));
  table.Place(0, {69, 0, 0, 0});
  table.Place(1, {70, 0, 0, 0});
  table.Roll(1, 4);
  table.Choose(0, 1);
  EXPECT_EQ(table.At(0)[0], 83) << "71, then three squares of the column";
  EXPECT_EQ(table.At(1)[0], 0);
}

TEST(VeskoTeam, FirstToFinishPlaysThePartnersTokens) {
  Table table(VeskoGame(RoomType::Quick, 4, true));
  table.Place(0, {44, 7, 0, 0});
  table.Place(2, {14, 0, 0, 0});
  // Opens seat 0's own column, so that the 1 can bring its token from 44 to the goal.
  table.Seat(0).killCount = 1;
  table.Roll(1, 3);
  table.Choose(0, 1);
  EXPECT_EQ(table.At(0), (Squares{99, 0, 0, 0})) << "the others go home";
  EXPECT_EQ(table.At(2), (Squares{17, 0, 0, 0}))
      << "the other die goes to the partner, whose column is closed without a capture of its own";
  EXPECT_EQ(table.Seat(0).rank, 0);
  EXPECT_EQ(table.Active(), 0);
  EXPECT_EQ(table.rollsOffered, 1);

  table.Place(1, {20, 0, 0, 0});
  table.Roll(3, 5);
  // Seat 0 is still the active one, but the token indices and squares are those of seat 2: 17 + 3
  // = 20 and 17 + 5 = 22.
  EXPECT_EQ(table.offered, (ActiveTokens{{0, {{3, 20}, {5, 22}}}}));
  table.Choose(0, 3);
  EXPECT_EQ(table.At(1)[0], 0);
  EXPECT_EQ(table.Seat(2).killCount, 1) << "a capture counts for the tokens' owner";

  table.Place(2, {52, 0, 0, 0});
  // No Choose follows, so the winning move has to play itself. The ranks are listed by seat: 1 and
  // 2 for the partners on seats 0 and 2, and 4 for both losers.
  table.Roll(1, 2);
  ASSERT_TRUE(table.result);
  EXPECT_THAT(table.result->ranks, ElementsAre(1, 4, 2, 4));
}

GameConfiguration OnlineGame() {
  GameConfiguration game = VeskoGame(RoomType::Classic);
  game.isRemoteGame = true;
  return game;
}

// The tap on the dice and the chosen move are sent, the latter with its die 1 and its starting
// square 2. The 3 that is left moves the token from 3 to 6 without a message. A later tap with no
// dice in hand sends FD instead of DR.
TEST(VeskoOnline, ReportsEveryTapButNoForcedMove) {
  Table table(OnlineGame());
  table.Place(0, {2, 0, 0, 0});
  table.Roll(3, 1);
  table.Choose(0, 1);
  EXPECT_THAT(table.sent, ElementsAre("DR 0 2", "TM 0 0 1 2"));
  EXPECT_EQ(table.At(0)[0], 6);
  EXPECT_EQ(table.Active(), 0) << "the server switches the turn";

  table.sent.clear();
  table.Seat(0).UpdateDice({});
  table.TapDice(0);
  EXPECT_THAT(table.sent, ElementsAre("FD 0 2"));
  EXPECT_TRUE(table.readQueue);
}

// A lone token would play 3 and 3 at once, but while the roll can be taken back nothing may move
// and the queue of messages is not read. DR is held back as well: after the undo only UN has been
// sent, and DR follows for the new dice.
TEST(VeskoUndo, WindowHoldsTheForcedMoveBack) {
  Table table(OnlineGame());
  table.gameData->maxUndoCount = 1;
  table.Place(0, {2, 0, 0, 0});
  table.Roll(3, 3);
  EXPECT_TRUE(table.undoWindow);
  EXPECT_FALSE(table.readQueue);
  EXPECT_THAT(table.offered, IsEmpty());
  EXPECT_EQ(table.At(0)[0], 2);

  // Taken back: the server deals again and would allow one more, but the allowance is used up.
  table.undoWindow = false;
  table.gameEngine->Undo(true);
  EXPECT_THAT(table.sent, ElementsAre("UN 0 2"));
  UndoAck again;
  again.numDices = 2;
  again.dices = {1, 4};
  // The server's permission alone opens no second window, since maxUndoCount is 1 and one undo has
  // been spent.
  again.canNextUndo = true;
  table.UndoAck(again);
  table.Settle();
  EXPECT_FALSE(table.undoWindow);
  EXPECT_THAT(table.sent, ElementsAre("UN 0 2", "DR 0 2"));
  EXPECT_EQ(table.offered, (ActiveTokens{{0, {{1, 3}, {4, 6}}}}));
}

// Declining the undo sends no UN. The held dice are then reported and played, 2 to 5 to 8, and the
// roll owed for the double must survive the wait.
TEST(VeskoUndo, KeepingTheRollPlaysOn) {
  Table table(OnlineGame());
  table.gameData->maxUndoCount = 1;
  table.Place(0, {2, 0, 0, 0});
  table.Roll(3, 3);
  table.undoWindow = false;
  table.gameEngine->Undo(false);
  table.Settle();
  EXPECT_THAT(table.sent, ElementsAre("DR 0 2"));
  EXPECT_EQ(table.At(0)[0], 8);
  EXPECT_EQ(table.rollsOffered, 1) << "the double still owes a roll";
}

// Each message differs from a playable one in at least one field. The indices have to be checked
// before they reach an array, and num before it is added to a square, because the extreme values
// would otherwise run out of range. A refused move leads to one reconnect and leaves both seats as
// they were.
TEST(VeskoMessages, MovesThatDoNotFitChangeNothing) {
  constexpr int Max = std::numeric_limits<int>::max(), Min = std::numeric_limits<int>::min();
  const wire::TokenMove moves[] = {
      {.tokenIndex = 0, .activeIndex = 0, .num = 4, .start = 44},  // not rolled
      {.tokenIndex = 0, .activeIndex = 0, .num = 5, .start = 43},  // elsewhere
      {.tokenIndex = 0, .activeIndex = 0, .num = 5, .start = 44},  // past the goal
      {.tokenIndex = 1, .activeIndex = 0, .num = 5, .start = 0},   // out of home without a six
      {.tokenIndex = 2, .activeIndex = 0, .num = 2, .start = 99},  // from the goal
      {.tokenIndex = 4, .activeIndex = 0, .num = 5, .start = 0},
      {.tokenIndex = Min, .activeIndex = 0, .num = 5, .start = 0},
      {.tokenIndex = 0, .activeIndex = 1, .num = 5, .start = 3},  // not its turn
      {.tokenIndex = 0, .activeIndex = Max, .num = 5, .start = 44},
      {.tokenIndex = 3, .activeIndex = 0, .num = Max, .start = 9},
      {.tokenIndex = 3, .activeIndex = 0, .num = -1, .start = 9},
  };
  for (const wire::TokenMove& move : moves) {
    Table table(OnlineGame());
    const Squares own = {44, 0, 99, 9}, other = {3, 0, 0, 0};
    table.Place(0, own);
    table.Place(1, other);
    // The active seat is played from elsewhere, so its moves arrive as messages.
    table.Seat(0).playerType = PlayerType::Remote;
    table.Seat(0).UpdateDice(std::array{5, 2});
    table.DiceRoll({.activeIndex = 0, .numDices = 2});
    table.TokenMove(move);
    EXPECT_EQ(table.reconnects, 1) << move.tokenIndex << ' ' << move.num;
    EXPECT_EQ(table.At(0), own);
    EXPECT_EQ(table.At(1), other);
  }
}

// Two tokens share square 7 and one even names a partner. Only the chosen one moves to 9. The 1
// stays open, since either token could take it.
TEST(VeskoMessages, TokensNeverPair) {
  Table table(OnlineGame());
  PlayerInfo player = TestTable::NewPlayer(0, PlayerType::Self);
  player.tokens[0]->position = player.tokens[1]->position = 7;
  player.tokens[0]->partnerId = 2;
  table.AddPlayer(player);
  table.gameEngine->Initialize();
  table.Roll(2, 1);
  table.Choose(0, 2);
  EXPECT_EQ(table.At(0), (Squares{9, 7, 0, 0}));
}

// A table where the device plays seat 0; it records the bot's decisions.
class BotTable : public Table {
 public:
  using Table::Table;
  // Only records the move and does not pass it on, so the board stays as it was and chosen holds
  // the bot's answer to the placed position.
  void TokenMove(const wire::TokenMove& move) override { chosen = move; }
  wire::TokenMove chosen;
};

// Token 0 on 2 reaches 4, 7 or 9 with the dice 2 and 5, and 6 or 10 with a double 4. Where the
// opponent stands on one of these squares the capture wins, otherwise token 1 on 22 escapes from
// the opponent two squares behind it. With a single 4 left, 10 is out of reach and the threat
// counts again.
TEST(VeskoBot, RatesTheMoveByAllDice) {
  struct {
    const char* what;
    std::vector<int> rolled;
    int opponent;  // of token 0, which stands on 2; token 1 is threatened
    int tokenIndex, num;
  } cases[] = {
      {"no capture: the threatened token", {2, 5}, 15, 1, 5},
      {"capture by the sum", {2, 5}, 9, 0, 5},
      {"capture by a whole double", {4, 4}, 10, 0, 4},
      {"half a double left", {4}, 10, 1, 4},
      {"capture by one die first", {2, 5}, 4, 0, 2},
  };
  for (const auto& c : cases) {
    BotTable table(VeskoGame(RoomType::Classic));
    table.Seat(0).playerType = PlayerType::Bot;
    table.Place(0, {2, 22, 0, 0});
    table.Place(1, {c.opponent, 0, 0, 0});
    table.Place(3, {20, 0, 0, 0});
    table.Seat(0).rolledDices = c.rolled;
    table.gameEngine->ReStartTurn(0);
    table.Settle();
    EXPECT_EQ(table.chosen.tokenIndex, c.tokenIndex) << c.what;
    EXPECT_EQ(table.chosen.num, c.num) << c.what;
  }
}

// SwitchTurn passes the turn from seat 0 to seat 1, whose dice are then drawn. After a wait of 6
// the first die becomes a 6, so 3 and 5 turn into 6 and 5. A pair that already holds a 6 stays as
// drawn, and so does any pair after a wait of only 4.
TEST(VeskoBot, DealsAForcedSixOnlyWhereNoneWasDrawn) {
  struct {
    int waited, first, second;
    std::vector<int> dealt;
  } cases[] = {{6, 3, 5, {6, 5}}, {6, 2, 6, {2, 6}}, {4, 3, 5, {3, 5}}};
  for (const auto& c : cases) {
    Table table(VeskoGame(RoomType::Classic));
    table.Seat(1).lastOutOfHomeDice = c.waited;
    table.Draw({c.first, c.second});
    table.gameAI->SwitchTurn();
    table.Settle();
    EXPECT_EQ(table.Seat(1).dices, c.dealt);
  }
}

}  // namespace
}  // namespace rules
