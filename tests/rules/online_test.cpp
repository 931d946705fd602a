// Tables that a server runs: what a client reports, and what it makes of messages.
#include <gmock/gmock.h>

#include <deque>
#include <limits>

#include "tests/rules/ludo/ludo_table.h"

namespace rules {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// One device of an online game. It takes the next message only when its rules allow.
struct Client {
  std::unique_ptr<TestTable> table;
  // Messages wait here as calls on the table, in the order in which the server passed them on.
  std::deque<std::function<void(TestTable&)>> inbox;

  // Does one thing: it delivers a message if the table is ready to read, and otherwise lets the
  // table take a step. The result tells Play whether this device still has something to do.
  bool Advance() {
    if (table->readQueue && !inbox.empty()) {
      auto message = std::move(inbox.front());
      inbox.pop_front();
      message(*table);
      return true;
    }
    return table->Step();
  }
};

// A server that deals dice and passes rolls and moves on, with one device for each seat.
class OnlineGame {
 public:
  static OnlineGame Start(const GameConfiguration& game, uint32_t seed) {
    OnlineGame online(seed);
    wire::RoomJoinAck join;
    join.gameMode = game.gameMode;
    join.gameType = game.gameType;
    join.roomType = game.roomType;
    join.teamUp = game.teamup;
    join.maxUndoCost = 3;
    // Two players sit opposite each other on seats 0 and 2; otherwise the four seats are filled.
    for (int seat = 0; seat < 4; seat += game.PlayerCount() == 2 ? 2 : 1)
      join.players.push_back(TestTable::NewPlayer(seat, PlayerType::Remote));
    for (size_t self = 0; self < join.players.size(); ++self) {
      Client& client = online.clients_.emplace_back();
      // The seeds differ from device to device, 20 to 23 for a game with seed 5, so a result that
      // hangs on a device's own random numbers can show up as a disagreement.
      client.table = std::make_unique<TestTable>(game, seed * 4 + uint32_t(self));
      client.table->Create();
      auto view = join;
      view.players[self]->playerType = PlayerType::Self;
      client.table->RoomJoinAck(view);
    }
    return online;
  }

  // Plays to the end; false when two devices disagree, one loses the thread or nothing goes on.
  bool Play() {
    // The callbacks keep `this` and references to the clients. They are set here and not in Start,
    // which returns the game by value and could leave them pointing at an old object.
    Listen();
    wire::GameStart start;
    start.gameState = GameState::Active;
    start.turnTime = 15;
    start.playerCount = clients_[0].table->gameConfiguration->PlayerCount();
    start.dices = Deal();
    PassOn(nullptr, [start](TestTable& table) { table.GameStart(start); });
    for (int turns = 0; turns < 5000; ++turns) {
      // A step of one device can fill the inbox of another, so this repeats until a whole pass
      // finds nothing to do. With |= each device gets its Advance in every pass.
      for (bool busy = true; busy;) {
        busy = false;
        for (Client& client : clients_) busy |= client.Advance();
      }
      for (Client& client : clients_) {
        // Devices may differ while moves are under way, so they are compared only when all are
        // idle. A reconnect means that one of them met a message that did not fit its table.
        if (client.table->reconnects > 0) return false;
        if (State(*client.table) != State(*clients_[0].table)) return false;
      }
      const GameData& data = *clients_[0].table->gameData;
      int next = NextSeat(data, data.activeIndex);
      // No seat is left to play, so the game is over. The states were just found equal, so the
      // first device can speak for all.
      if (next == -1) return true;
      wire::TurnSwitch turn{.activeIndex = next, .dices = Deal()};
      PassOn(nullptr, [turn](TestTable& table) { table.TurnSwitch(turn); });
    }
    return false;
  }

 private:
  explicit OnlineGame(uint32_t seed) : random_(seed) {}

  void Listen() {
    for (Client& client : clients_) {
      client.table->onDiceRoll = [this, &client](const wire::DiceRoll& roll) {
        PassOn(&client, [roll](TestTable& table) { table.DiceRoll(roll); });
      };
      client.table->onTokenMove = [this, &client](const wire::TokenMove& move) {
        PassOn(&client, [move](TestTable& table) { table.TokenMove(move); });
      };
    }
  }

  // To every device but the sender's.
  template <class Message>
  void PassOn(const Client* sender, Message message) {
    for (Client& client : clients_) {
      // The sender has already carried out its own roll or move and must not get it a second time.
      if (&client != sender) client.inbox.push_back(message);
    }
  }
  // Deals the dice of a whole turn, extra rolls included. This server hears rolls and moves but
  // answers no request for more dice, so 60 has to be plenty.
  wire::List<int32_t> Deal() {
    auto dices = wire::List<int32_t>::Empty();
    for (int i = 0; i < 60; ++i) dices.push_back(int32_t(random_() % 6 + 1));
    return dices;
  }
  // What the devices must agree on: the active seat, then rank, captures and state of each player,
  // then square and pairing of each token. The clock and waiting steps are left out.
  static std::vector<int> State(const TestTable& table) {
    std::vector<int> state = {table.gameData->activeIndex};
    for (const auto& player : table.gameData->GetPlayers()) {
      state.insert(state.end(), {player->rank, player->killCount, int(player->playerState)});
      for (const auto& token : player->tokenData)
        state.insert(state.end(), {token->position, token->doubled});
    }
    return state;
  }

  std::deque<Client> clients_;
  std::mt19937 random_;
};

GameConfiguration OnlineConfiguration(GameType type, RoomType room, int players, bool team) {
  GameConfiguration game;
  game.gameType = type;
  game.gameMode = players == 2 ? GameMode::OneVsOne : GameMode::FourPlayer;
  game.roomType = room;
  game.teamup = team;
  game.isRemoteGame = true;
  return game;
}

// Forced moves are not sent, so every device has to find the same ones.
TEST(Online, DevicesAgreeThroughoutTheGame) {
  for (RoomType room : {RoomType::Classic, RoomType::Quick, RoomType::Master, RoomType::Arrow,
                        RoomType::QuickArrow, RoomType::QuickClassic}) {
    for (int players : {2, 4, 5}) {
      for (uint32_t seed = 0; seed < 20; ++seed) {
        // Here 5 stands for four players in two teams: min(5, 4) gives the count and players == 5
        // turns teams on.
        auto game = OnlineConfiguration(GameType::Ludo, room, std::min(players, 4), players == 5);
        ASSERT_TRUE(OnlineGame::Start(game, seed).Play())
            << "room " << int(room) << ", " << players << " players, seed " << seed;
      }
    }
  }
  for (uint32_t seed = 0; seed < 100; ++seed) {
    auto vesko = OnlineConfiguration(GameType::Vesko, RoomType::Classic, 4, seed % 2 == 0);
    ASSERT_TRUE(OnlineGame::Start(vesko, seed).Play()) << "Vesko, seed " << seed;
    auto game = OnlineConfiguration(GameType::SnakeAndLadder, RoomType::Classic, 2, false);
    ASSERT_TRUE(OnlineGame::Start(game, seed).Play()) << "snakes, seed " << seed;
  }
}

// A Ludo table with a server, where seat 0 is the player's own.
class OnlineTable : public LudoTable {
 public:
  // The base class has started a local game with its tokens placed; only then is it turned into an
  // online one, with seats 1 to 3 played by others and two undos for each player.
  explicit OnlineTable(const std::vector<Spot>& spots = {}) : LudoTable(RoomType::Classic, spots) {
    gameConfiguration->isRemoteGame = true;
    gameData->selfIndex = 0;
    for (int seat : {1, 2, 3}) Seat(seat).playerType = PlayerType::Remote;
    gameData->maxUndoCount = 2;
  }
  // The player's seat rolls what it was dealt, up to the end of the dice animation.
  void Roll(wire::List<int32_t> dices) {
    GiveTurn(0, std::move(dices));
    TapDice(0);
    Settle();
  }
};

// Each case changes the table before the roll. The 3 has one possible move, from 10 to 13, so the
// token's square tells whether the move was held back for an offer.
TEST(Undo, IsOfferedOnlyWhenAllowed) {
  struct Case {
    const char* what;
    std::function<void(OnlineTable&)> change;
    bool offered;
  } cases[] = {
      {"a fresh roll", [](OnlineTable&) {}, true},
      {"exactly four seconds left", [](OnlineTable& table) { table.clock = 4; }, false},
      {"switched off by the player", [](OnlineTable& table) { table.undoWanted = false; }, false},
      {"switched off by the table", [](OnlineTable& table) { table.gameData->undoDisabled = true; },
       false},
      {"all undos used", [](OnlineTable& table) { table.Seat(0).undoCount = 2; }, false},
      {"the last one used in a turn that ran out",
       [](OnlineTable& table) {
         // Two is the table's limit. That one of them fell in the same turn must not open the
         // window again.
         table.Seat(0).undoCount = 2;
         table.Seat(0).sameTurnUndoCount = 1;
       },
       false},
      {"somebody else's roll",
       [](OnlineTable& table) { table.Seat(0).playerType = PlayerType::SelfBot; }, false},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(c.what);
    OnlineTable table({{0, 0, 10}});
    c.change(table);
    table.Roll({3});
    EXPECT_EQ(table.undoWindow, c.offered);
    EXPECT_EQ(table.At(0, 0).position, c.offered ? 10 : 13) << "an offer holds the move back";
    // A roll on offer is not reported yet, and a seat that is not the player's own reports
    // nothing.
    EXPECT_EQ(table.sent.empty(), c.offered || !table.Seat(0).IsSelf());
  }
}

// An undo is requested with UN and takes effect with the answer. Of the two dice in it numDices
// says how many are rolled: the 5 replaces the 3, the 2 stays for later. While canNextUndo is set
// the window opens again; without it the forced move follows, from 10 to 15.
TEST(Undo, TakesTheRollBackAndRollsAgain) {
  OnlineTable table({{0, 0, 10}});
  table.Roll({3});
  // Closed by hand, so that an open window further down can only come from the answer.
  table.undoWindow = false;
  table.gameEngine->Undo(true);
  EXPECT_THAT(table.sent, ElementsAre("UN 0 1"));

  UndoAck undo;
  undo.numDices = 1;
  undo.dices = {5, 2};
  undo.canNextUndo = true;
  table.UndoAck(undo);
  EXPECT_THAT(table.Seat(0).rolledDices, ElementsAre(5));
  table.Settle();
  EXPECT_TRUE(table.undoWindow) << "the server allows one more for this roll";
  table.UndoAck(undo);
  EXPECT_EQ(table.Seat(0).undoCount, 1) << "which is not paid again";

  undo.canNextUndo = false;
  table.undoWindow = false;
  table.UndoAck(undo);
  table.Settle();
  EXPECT_FALSE(table.undoWindow);
  EXPECT_THAT(table.sent, ElementsAre("UN 0 1")) << "a roll without undo needs no commit";
  EXPECT_EQ(table.At(0, 0).position, 15);
}

TEST(Undo, ATapOnATokenKeepsTheRoll) {
  // The second token makes the move a choice, so it waits for a tap.
  OnlineTable table({{0, 0, 10}, {0, 1, 20}});
  table.Roll({3});
  table.gameEngine->TokenClicked(0, 1, 3);
  // The roll was held back during the offer and has to go out before the move that uses it.
  EXPECT_THAT(table.sent, ElementsAre("DR 0 1", "TM 0 1 3 20"));
  EXPECT_FALSE(table.undoWindow);
}

// A move counts as a choice when two tokens can use the die or two dice are open. With one token
// on the track and a single 3 there is one possible move, which the other devices find by
// themselves. `sent` is compared as a whole, so an extra message fails too.
TEST(Messages, ReportOnlyMovesThatWereAChoice) {
  struct Case {
    std::vector<Spot> spots;
    std::vector<int> dice;
    int tap;
    std::vector<std::string> sent;
  } cases[] = {
      {{{0, 0, 10}}, {3}, 3, {}},
      {{{0, 0, 10}}, {3, 4}, 4, {"TM 0 0 4 10"}},
      {{{0, 0, 10}, {0, 1, 11}}, {3}, 3, {"TM 0 0 3 10"}},
      {{{0, 0, 10}, {0, 1, 99}, {0, 2, 99}, {0, 3, 99}}, {6}, 6, {"TM 0 0 6 10"}},
      {{{0, 0, 10}}, {3}, 5, {}},  // a die that was not rolled
  };
  for (const Case& c : cases) {
    OnlineTable table(c.spots);
    table.Rolled(0, c.dice);
    table.gameEngine->TokenClicked(0, 0, c.tap);
    EXPECT_EQ(table.sent, c.sent);
  }
}

TEST(Messages, AskForDiceThatWereNotDealt) {
  OnlineTable table({{0, 0, 10}});
  table.Roll({});
  EXPECT_THAT(table.sent, ElementsAre("FD 0 1"));
  EXPECT_TRUE(table.readQueue) << "the answer has to get through";
  // The answer brings two dice for one roll: the 4 is rolled and the 5 joins the queue.
  table.ExtraDiceRoll({.activeIndex = 0, .numDices = 1, .dices = {4, 5}});
  EXPECT_THAT(table.Seat(0).rolledDices, ElementsAre(4));
  EXPECT_THAT(table.Seat(0).dices, ElementsAre(5));
}

// The server's copy can be older than what this device has played by itself.
TEST(Messages, ARoomCheckTakesForcedMovesBack) {
  OnlineTable table({{1, 0, 20}});
  // The second pass is the real test: the token is back on 20 as in an older copy, although this
  // device has already moved it to 23. The forced move must be played again and not be taken for
  // done.
  for (int i = 0; i < 2; ++i) {
    table.At(1, 0).SetPosition(20, LudoShape.GoalEnd);
    table.Rolled(1, {3});
    table.gameEngine->Initialize();
    table.gameEngine->ReStartTurn(1);
    EXPECT_EQ(table.At(1, 0).position, 23);
  }
}

// Whatever does not fit the table leaves it as it was and asks the server for its own copy.
TEST(Messages, DamagedOnesAskForARoomCheck) {
  using Damage = std::function<void(OnlineTable&)>;
  const Damage damages[] = {
      [](OnlineTable& t) {
        t.TurnSwitch({.activeIndex = 9, .dices = {1, 2}});
      },
      [](OnlineTable& t) { t.TurnSwitch({.activeIndex = -1, .dices = {}}); },
      [](OnlineTable& t) { t.DiceRoll({.activeIndex = 9, .numDices = 1}); },
      [](OnlineTable& t) { t.DiceRoll({.activeIndex = 1, .numDices = 0}); },
      [](OnlineTable& t) { t.DiceRoll({.activeIndex = 1, .numDices = 50}); },
      [](OnlineTable& t) { t.ExtraDiceRoll({.activeIndex = 2, .numDices = 1, .dices = {}}); },
      [](OnlineTable& t) { t.ExtraDiceRoll({.activeIndex = 2, .numDices = 1, .dices = {60}}); },
      [](OnlineTable& t) {
        t.ExtraDiceRoll({.activeIndex = 2, .numDices = 1, .dices = {0, 3}});
      },
      [](OnlineTable& t) {
        t.TokenMove({.tokenIndex = 7, .activeIndex = 1, .num = 3, .start = 20});
      },
      [](OnlineTable& t) {
        t.TokenMove({.tokenIndex = 0, .activeIndex = 9, .num = 3, .start = 20});
      },
      [](OnlineTable& t) {
        t.TokenMove({.tokenIndex = 0, .activeIndex = 1, .num = 0, .start = 20});
      },
      [](OnlineTable& t) {
        t.TokenMove({.tokenIndex = 0, .activeIndex = 1, .num = 3, .start = 21});
      },
      [](OnlineTable& t) {
        // The start square is right for a token of seat 2, but seat 1 has the turn.
        t.TokenMove({.tokenIndex = 0, .activeIndex = 2, .num = 3, .start = 0});
      },
      // Rolled, but past the goal.
      [](OnlineTable& t) {
        t.TokenMove({.tokenIndex = 1, .activeIndex = 1, .num = 3, .start = 62});
      },
      [](OnlineTable& t) { t.UndoAck(wire::UndoAck{.activeIndex = 4, .dices = {}, .rolls = {}}); },
  };
  for (size_t i = 0; i < std::size(damages); ++i) {
    SCOPED_TRACE(i);
    OnlineTable table({{1, 0, 20}, {1, 1, 62}});
    // Seat 1 really has a 3 to move, so a message about it can be refused only for its own damage.
    table.Rolled(1, {3});
    damages[i](table);
    EXPECT_EQ(table.reconnects, 1);
    EXPECT_EQ(table.gameData->activeIndex, 1);
    EXPECT_THAT(table.Squares(1), ElementsAre(20, 62, 0, 0));
    EXPECT_THAT(table.Squares(2), ElementsAre(0, 0, 0, 0));
  }
}

TEST(Messages, SeatsTakeOnlyWhatFitsTheBoard) {
  // Squares off the board become 0, while an unknown id or a null entry is skipped. partnerId
  // counts from 1: token 3 names token 2 with a 3, and token 2 names token 3 with a 4. The first
  // link stands and the second is refused, as it would close a circle.
  OnlineTable table;
  PlayerInfo player = TestTable::NewPlayer(1, PlayerType::Remote);
  player.tokens = {TokenInfo{.id = 0, .position = 80},
                   TokenInfo{.id = 1, .position = -4},
                   TokenInfo{.id = 7, .position = 3},
                   nullptr,
                   TokenInfo{.id = 3, .position = 20, .partnerId = 3},
                   TokenInfo{.id = 2, .position = 20, .partnerId = 4}};
  player.rolls = {3, 60, 0};
  player.consecutive = 1'000'000;
  table.AddPlayer(player);
  EXPECT_THAT(table.Squares(1), ElementsAre(0, 0, 20, 20));
  EXPECT_THAT(table.Seat(1).rolledDices, ElementsAre(3));
  EXPECT_EQ(table.At(1, 3).partner, &table.At(1, 2));
  EXPECT_EQ(table.At(1, 2).partner, nullptr) << "tokens cannot lead each other";

  player.index = 12;
  EXPECT_EQ(table.gameData->AddPlayer(player, GameType::Ludo, LudoShape.GoalEnd), nullptr);
  player.index = 1;
  // A missing token list leaves the seat without tokens, so 12 of 16 remain. AllInHome and
  // MoveAllTokenToHome have to cope with such a seat.
  player.tokens.SetNull();
  table.AddPlayer(player);
  EXPECT_TRUE(table.Seat(1).AllInHome());
  EXPECT_EQ(table.gameData->GetTokens().size(), 12u);
  table.gameEngine->MoveAllTokenToHome(table.Seat(1));
}

// Any numbers in any message, for a long time.
TEST(Messages, NonsenseNeverBreaksATable) {
  // The fixed seed makes a failure repeatable.
  std::mt19937 random(7);
  auto any = [&random] {
    // Small values are repeated to come up more often, so that some messages fit the table and get
    // further than the first check.
    constexpr int32_t Values[] = {-1,
                                  0,
                                  0,
                                  0,
                                  1,
                                  1,
                                  1,
                                  2,
                                  2,
                                  3,
                                  3,
                                  4,
                                  5,
                                  6,
                                  7,
                                  20,
                                  58,
                                  60,
                                  99,
                                  std::numeric_limits<int32_t>::max(),
                                  std::numeric_limits<int32_t>::min()};
    return Values[random() % std::size(Values)];
  };
  auto anyList = [&] {
    wire::List<int32_t> list;
    // Masking keeps the length between 0 and 7 for negative and huge values too: 99 gives 3, -1
    // gives 7 and the minimum 0.
    for (int i = any() & 7; i > 0; --i) list.push_back(any());
    return list;
  };
  auto anyPlayer = [&] {
    PlayerInfo player = TestTable::NewPlayer(any(), PlayerType(any()));
    player.id = std::to_string(any());
    player.playerState = PlayerState(any());
    player.teamState = PlayerState(any());
    player.rank = any();
    player.consecutive = any();
    player.dices = anyList();
    player.rolls = anyList();
    for (auto& token : player.tokens) token = TokenInfo{any(), any(), any() == 1, any()};
    return player;
  };
  const std::function<void(TestTable&)> messages[] = {
      [&](TestTable& t) {
        t.TurnSwitch({any(), anyList(), any()});
      },
      [&](TestTable& t) {
        t.DiceRoll({any(), any()});
      },
      [&](TestTable& t) {
        t.ExtraDiceRoll({any(), any(), anyList()});
      },
      [&](TestTable& t) {
        t.TokenMove({any(), any(), any(), any()});
      },
      [&](TestTable& t) {
        t.UndoAck({any(), any(), any(), anyList(), anyList(), any() == 1, any()});
      },
      [&](TestTable& t) { t.AddPlayer(anyPlayer()); },
      [&](TestTable& t) { t.gameData->RemovePlayer(any()); },
      [&](TestTable& t) {
        RoomCheckAck check;
        check.gameState = GameState::Active;
        check.activeIndex = any();
        for (int i = 0; i < 4; ++i) check.players.push_back(anyPlayer());
        // A room check replaces the players first; Initialize then works from the new data, and
        // the turn starts again last.
        t.gameData->Init(check, t.gameEngine->GetGoalEnd());
        t.gameEngine->Initialize();
        t.gameEngine->ReStartTurn(t.gameData->activeIndex);
      },
  };
  for (GameType type : {GameType::Ludo, GameType::Vesko, GameType::SnakeAndLadder}) {
    for (int round = 0; round < 300; ++round) {
      TestTable table(OnlineConfiguration(type, RoomType(any()), 4, round % 2 == 0), round);
      table.Create();
      table.StartLocalGame(round % 3 == 0 ? PlayerType::Self : PlayerType::Remote);
      for (int i = 0; i < 100; ++i) {
        messages[random() % std::size(messages)](table);
        // Five steps rarely finish what a message set off, so the next one often meets a table in
        // the middle of something.
        for (int steps = 0; steps < 5; ++steps) table.Step();
        // Whatever came in, a token must stand on a square that exists for its seat.
        for (const TokenData* token : table.gameData->GetTokens())
          ASSERT_TRUE(table.gameEngine->IsSquare(token->playerIndex, token->position));
      }
    }
  }
}

}  // namespace
}  // namespace rules
