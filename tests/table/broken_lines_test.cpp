// Games with a connection that breaks, with messages that arrive spoilt, and with an application
// that is killed. Another player at the table shows how the game stands.
#include <gmock/gmock.h>

#include <cstdlib>
#include <random>

#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "server/chance.h"
#include "tests/server/table_client.h"
#include "tests/support/game/served_table.h"

namespace game {
namespace {

using rules::GameMode;
using rules::GameState;
using rules::GameType;
using rules::RoomType;

struct Kind {
  GameType type;
  RoomType room;
};
constexpr Kind kKinds[] = {{GameType::Ludo, RoomType::Quick},
                           {GameType::Ludo, RoomType::Master},
                           {GameType::Vesko, RoomType::Classic},
                           {GameType::SnakeAndLadder, RoomType::Classic}};

using Tokens = std::map<int, std::vector<int>>;
Tokens TokensOf(const rules::GameData& data) {
  Tokens tokens;
  for (const auto& player : data.GetPlayers()) {
    for (const auto& token : player->tokenData) {
      if (token) tokens[player->index].push_back(token->position);
    }
  }
  return tokens;
}

// SEEDS=500 build/table_test --gtest_filter='BrokenLines.*' looks for rare faults.
int Seeds() {
  const char* wanted = std::getenv("SEEDS");
  return wanted ? std::atoi(wanted) : 5;
}

class BrokenLines : public ServedTable {
 protected:
  int Chance(int among) { return static_cast<int>(random_() % static_cast<uint32_t>(among)); }

  void Sit(Kind kind, uint32_t seed) {
    random_.seed(seed);
    server::Chance().Seed(seed);
    game.world.random.Seed(seed);
    board.undoEvery = seed % 2 == 0 ? 5 : 0;
    account->user.coins = 100'000;  // many games can take them all
    Join({.gameMode = GameMode::OneVsOne,
          .gameType = kind.type,
          .roomType = kind.room,
          .roomCost = 500});
    Pass(0.2f);
    witness.reset();
    witness = std::make_unique<tests::TableClient>(server, clock, "witness", seed);
    witness->Join({.roomCost = 500,
                   .gameMode = GameMode::OneVsOne,
                   .gameType = kind.type,
                   .roomType = kind.room});
    ASSERT_TRUE(Wait([&] { return games.gameState == GameState::Active; }, 60));
    ASSERT_EQ(witness->gameData->GetPlayers().size(), 2u);
  }
  // Whatever happened on the way, in the end both know the same.
  void ExpectSameEnd() {
    ASSERT_TRUE(Wait([&] { return games.gameState == GameState::Over && witness->result; }, 7200))
        << "it stands still in state " << int(games.gameState) << ", seat "
        << (games.gameData ? games.gameData->activeIndex : -1);
    EXPECT_EQ(TokensOf(*games.gameData), TokensOf(*witness->gameData));
    EXPECT_EQ(Me().gold, account->user.coins);
    games.MoveToLobby();
    Pass(0.2f);
  }
  // Plays each kind of game with some seeds. `disturb` runs every tenth of a second.
  template <class Disturb>
  void Play(Disturb disturb) {
    for (const Kind& kind : kKinds) {
      for (int seed = 1; seed <= Seeds(); ++seed) {
        SCOPED_TRACE(testing::Message() << "game " << int(kind.type) << ", room " << int(kind.room)
                                        << ", seed " << seed);
        ASSERT_NO_FATAL_FAILURE(Sit(kind, static_cast<uint32_t>(seed)));
        Wait([&] {
          disturb();
          return games.gameState == GameState::Over || witness->result;
        });
        if (std::exchange(missedEnd, false)) continue;
        // Nothing follows the last message that could tell of its loss, but a new connection.
        spoil = nullptr;
        Cut();
        Connect();
        ASSERT_NO_FATAL_FAILURE(ExpectSameEnd());
      }
    }
  }

  std::unique_ptr<tests::TableClient> witness;
  bool missedEnd = false;

 private:
  std::mt19937 random_;
};

TEST_F(BrokenLines, GamesSurviveCuts) {
  double back = 0;
  Play([&] {
    if (!IsConnected()) {
      if (clock.Now() >= back) Connect();
    } else if (Chance(400) == 0) {
      Cut();
      back = clock.Now() + Chance(80) * 0.25;  // at times longer than a turn
    }
  });
}

// A wrong number in the payload. Nobody could tell a wrong balance, or a wrong winner.
std::string WithOtherNumber(std::string json, size_t from) {
  bool isBelieved = json.find("\"CO\"") != json.npos || json.find("\"PU\":\"GE\"") != json.npos;
  size_t digit = json.find_first_of("0123456789", from);
  if (!isBelieved && digit < json.find("\"RH\"")) json[digit] = json[digit] == '9' ? '0' : '9';
  return json;
}

// Late, doubled, lost, cut short, or with a wrong number in them.
TEST_F(BrokenLines, GamesSurviveSpoiltMessages) {
  std::string late;
  Play([&] {
    if (spoil) return;
    late.clear();  // no line brings what was said on the one before
    spoil = [&](const std::string& json) -> std::vector<std::string> {
      if (!late.empty()) return {json, std::exchange(late, "")};
      if (Chance(30) != 0) return {json};
      switch (Chance(5)) {
        case 0:
          return {json, json};
        case 1:
          return {};
        case 2:
          late = json;
          return {};
        case 3:
          return {json.substr(0, json.size() / 2)};
        default:
          return {WithOtherNumber(json, static_cast<size_t>(Chance(60)))};
      }
    };
  });
}

// The server may answer each request for the seat, and after a break it tells the whole table.
TEST_F(BrokenLines, AFilmEarnsOneUndo) {
  spoil = [](const std::string& json) {
    return std::vector<std::string>(json.find("\"RJA\"") == json.npos ? 1 : 2, json);
  };
  account->user.freeUndoCount = 3;
  board.undoEvery = 1;
  Join({.gameMode = GameMode::OneVsOne,
        .gameType = GameType::Ludo,
        .roomType = RoomType::Quick,
        .freeUndoAdWatched = true});
  ASSERT_TRUE(Wait([&] { return games.gameState == GameState::Active; }, 60));
  EXPECT_EQ(Me().freeUndoCountForSession, 1);
  ASSERT_TRUE(Wait([&] { return !games.gameData->freeUndoAvailable; }, 60));
  Cut();
  Connect();
  ASSERT_TRUE(Wait([&] { return games.gameState == GameState::Active; }, 60));
  EXPECT_TRUE(games.gameConfiguration->freeUndoAdWatched) << "another film is offered";

  games.MoveToLobby();
  Pass(1);
  board.undoEvery = 0;
  Join({.gameMode = GameMode::OneVsOne, .gameType = GameType::Ludo, .roomType = RoomType::Master});
  ASSERT_TRUE(Wait([&] { return games.gameState == GameState::Active; }, 60));
  games.Send("UAW", wire::FreeUndoAdWatched{.adWatched = true});
  ASSERT_TRUE(Wait([&] { return games.gameData->freeUndoAvailable; }, 5));
  EXPECT_EQ(games.gameData->nextUndoCost, 0) << "in this turn, too";
}

// The lobby's road back into a running game, after the application was killed.
TEST_F(BrokenLines, GamesSurviveARestart) {
  Play([&] {
    if (games.gameState != GameState::Active || Chance(1500) != 0) return;
    Cut();
    std::string room = YRPlayerPrefs::GetString(Prefs::RoomId);
    ASSERT_NE(room, "");
    games.Reload();
    Pass(static_cast<float>(Chance(20)));
    Connect();
    wire::RoomCheckAck told = AskFor({.roomId = room});
    ASSERT_EQ(told.errorCode, 0);
    missedEnd = told.gameState == GameState::Over;
    if (!missedEnd) GoBack(told);  // else the lobby has nothing to go back to
  });
}

// The phone wakes up where there is no line, and nobody answers until the player is asked.
TEST_F(BrokenLines, ALateLineLeadsBackToTheTable) {
  auto isWaiting = [&] { return game.IsShown("LoaderModal(Clone)"); };
  for (bool leaves : {false, true}) {
    ASSERT_NO_FATAL_FAILURE(Sit(kKinds[leaves], 1));
    if (leaves) games.GameQuit();
    Pass(1);
    Cut();
    if (leaves) game.Tap("redBtn");
    game.world.paused.Raise(true);
    game.world.paused.Raise(false);
    Network::OnReconnect(false, 2);
    Pass(30);
    EXPECT_TRUE(game.Shows("Try again"));
    Connect();
    Pass(1);
    EXPECT_FALSE(isWaiting()) << "leaves: " << leaves;
    EXPECT_FALSE(game.Shows("Try again"));
    EXPECT_EQ(games.gameState, GameState::Active);
    games.MoveToLobby();
    Pass(1);
  }
  // The same before there is a table.
  Cut();
  Join({.gameMode = GameMode::OneVsOne, .gameType = GameType::Ludo, .roomType = RoomType::Quick});
  Network::OnReconnect(false, 2);
  Pass(30);
  EXPECT_TRUE(game.Shows("Try again"));
  Connect();
  Pass(1);
  EXPECT_FALSE(isWaiting());
  EXPECT_EQ(games.gameState, GameState::Matching);
}

// The player has accepted a friend's invite, and is asked whether to leave for it.
struct FriendsTable : BrokenLines {
  void AskToFollow(bool isForced = false) {
    isFollowed = false;
    games.FollowInvite("a friend", isForced, [this] { isFollowed = true; });
  }

  bool isFollowed = false;
};

TEST_F(FriendsTable, IsReachedAlsoWhenTheLineBreaks) {
  ASSERT_NO_FATAL_FAILURE(Sit(kKinds[0], 1));
  AskToFollow();
  Cut();
  Connect();
  Pass(1);
  game.Tap("redBtn");
  Pass(1);
  EXPECT_TRUE(isFollowed);

  // They have left, but never heard of it.
  ASSERT_NO_FATAL_FAILURE(Sit(kKinds[0], 2));
  AskToFollow();
  Pass(1);
  game.Tap("redBtn");
  Pass(0.04f);
  Cut();
  Connect();
  Pass(1);
  game.Tap("greenBtn");
  Pass(1);
  EXPECT_TRUE(isFollowed);

  // They wait at their own table, and the server has not heard that they leave.
  Join({.gameMode = GameMode::Private, .gameType = GameType::Ludo, .roomType = RoomType::Quick});
  Pass(1);
  AskToFollow();
  Pass(1);
  game.Tap("redBtn");
  Cut();
  Connect();
  Pass(1);
  EXPECT_TRUE(isFollowed);

  // Nor has it heard of the tournament that they leave.
  Cut();
  Join({.gameMode = GameMode::OneVsOne,
        .gameType = GameType::Ludo,
        .roomType = RoomType::Classic,
        .matchType = rules::MatchType::Tournament,
        .roomCost = 500});
  spoil = [](const std::string&) { return std::vector<std::string>(); };
  Connect();
  AskToFollow(true);
  Pass(1);
  game.Tap("redBtn");
  Pass(1);
  EXPECT_TRUE(isFollowed);
}

// The server has not heard that they leave the game, so they play on.
TEST_F(FriendsTable, IsForgottenWithTheTableThatGoesOn) {
  ASSERT_NO_FATAL_FAILURE(Sit(kKinds[0], 1));
  AskToFollow();
  Pass(1);
  game.Tap("redBtn");
  Cut();
  Connect();
  Pass(1);
  EXPECT_EQ(games.gameState, GameState::Active);
  games.MoveToLobby();
  EXPECT_FALSE(isFollowed);
}

// A line that stands still brings all that was said meanwhile at once.
TEST_F(BrokenLines, WhoLeavesAsTheGameBeginsHasPaid) {
  Join({.gameMode = GameMode::Private,
        .gameType = GameType::Ludo,
        .roomType = RoomType::Quick,
        .roomCost = 500});
  Pass(0.2f);
  witness = std::make_unique<tests::TableClient>(server, clock, "witness", 1);
  witness->Join({.gameMode = GameMode::Private,
                 .gameType = GameType::Ludo,
                 .roomType = RoomType::Quick,
                 .roomId = games.gameData->roomId});
  Pass(4);
  games.GameQuit();
  Pass(1);
  games.StartGame();
  std::vector<std::string> late;
  spoil = [&](const std::string& json) -> std::vector<std::string> {
    late.push_back(json);
    if (json.find("\"PU\":\"QGA\"") == json.npos) return {};
    return std::exchange(late, {});
  };
  ASSERT_TRUE(Wait([&] { return witness->gameState == GameState::Active; }, 5));
  game.Tap("redBtn");
  ASSERT_TRUE(Wait([&] { return games.gameState == GameState::Over; }, 10));
  EXPECT_EQ(account->user.coins, 99'500);
  EXPECT_EQ(Me().gold, account->user.coins);
}

// Whatever comes at whatever moment: it may end the game, but never the application.
TEST_F(BrokenLines, StrangeMessagesDoNoHarm) {
  for (const char* code : {"RJA", "RCA", "PA", "GS",  "TS",  "DR",  "ED",  "FDA", "UD",   "UNA",
                           "TM",  "CB",  "CH", "ASA", "RSA", "TFJ", "RPA", "GE",  "QGA",  "EM",
                           "SAM", "AB",  "BR", "GM",  "CM",  "ASB", "RSB", "PS",  "UAWK", "XX"}) {
    for (const char* payload :
         {"null", "{}", R"({"AI":9,"IN":9,"TI":9,"NM":9,"ND":9,"DS":[9,9],"PL":[null,{"IN":-5}]})",
          R"({"AI":-2,"IN":-2,"ND":-2,"GT":3,"GM":2,"MT":1,"TS":2,"GS":2,"RK":[1,2,3,4,5,6,7]})"}) {
      SCOPED_TRACE(std::string(code) + " " + payload);
      Join({.gameMode = GameMode::OneVsOne,
            .gameType = GameType::Ludo,
            .roomType = RoomType::Classic,
            .roomCost = 500});
      ASSERT_TRUE(Wait([&] { return games.gameState == GameState::Active; }, 60));
      std::string json =
          R"({"RH":"ga","SQ":0,"PU":")" + std::string(code) + R"(","PY":)" + payload + "}";
      Network::Data({.RouterHeader = "ga", .PayloadURI = code}, json);
      Pass(1);
      games.MoveToLobby();
      Pass(0.2f);
      if (HasFailure()) return;
    }
  }
}

}  // namespace
}  // namespace game
