// Whoever has paid gets to their game, however the line was when it began.
#include <gtest/gtest.h>

#include "engine/files.h"
#include "net/network.h"
#include "tests/days/stake_payer.h"

namespace game {
namespace {

using tests::TableClient;

// In each story the line dies as the player searches, they give up, and the line comes back. From
// the lobby only a game that has begun meanwhile, with the other one, takes them away.
void ExpectTheGameIfItBegins(
    const std::function<void(Payer&, TableClient& other, bool begins)>& story) {
  for (bool begins : {false, true}) {
    SCOPED_TRACE(begins ? "the game begins" : "no game begins");
    Payer life;
    TableClient other(life.server, life.clock, "other", 1);
    story(life, other, begins);
    life.Pass(20);
    EXPECT_EQ(IsPlaying(), begins);
    EXPECT_EQ(life.IsInLobby(), !begins);
    EXPECT_EQ(life.Seat().room != nullptr, begins);
    EXPECT_EQ(life.Paid(), begins ? 500 : 0);
  }
}

// Nobody answered.
TEST(Stake, IsNotLostByACancel) {
  ExpectTheGameIfItBegins([](Payer& life, TableClient& other, bool begins) {
    if (begins) other.Join(SeatIn(GameFor(wire::GameMode::OneVsOne)));
    life.AskUnheard(GameFor(wire::GameMode::OneVsOne));
    life.CutLine();
    life.GiveUp("No table found");
    life.Pass(5);
    life.delay = 0.03;
    life.MendLine();
  });
}

// They knew the table, had spoken there, and the friend may have started the game.
TEST(Stake, IsNotLostByACancelAtTheTable) {
  ExpectTheGameIfItBegins([](Payer& life, TableClient& other, bool begins) {
    auto& games = The<GameManager>();
    life.AskFor(GameFor(wire::GameMode::Private));
    life.PassUntil([&] { return games.gameData && !games.gameData->roomId.empty(); });
    other.Join({.gameMode = wire::GameMode::Private,
                .gameType = wire::GameType::Ludo,
                .roomId = games.gameData->roomId});
    games.Send("PS", wire::GetPlayerStat{.index = 0});
    life.Pass(1);
    life.CutLine();
    if (begins) other.SayNext("SG", wire::GameCancel());
    Network::OnReconnect(false, 2);
    life.GiveUp("No way back");
    life.Pass(5);
    life.MendLine();
  });
}

// They leave with the back key before the table is back, and nobody has asked them whether to lose
// the stake.
TEST(Stake, IsNotLostByLeavingADeadSearch) {
  ExpectTheGameIfItBegins([](Payer& life, TableClient& other, bool begins) {
    life.AskFor(GameFor(wire::GameMode::OneVsOne));
    life.PassUntil([] { return The<GameManager>().gameState == wire::GameState::Matching; });
    life.Pass(1);
    if (begins) other.Join(SeatIn(GameFor(wire::GameMode::OneVsOne)));
    life.Pass(0.5);
    life.CutLine();
    life.Pass(5);
    Network::OnReconnect(true, 2);
    life.phone->Back();
    life.Pass(0.6);
    life.delay = 1;
    life.MendLine();
    life.phone->Tap("redBtn");
  });
}

// The line dies before the lobby knows of the running game, and they play on their phone until it
// is back. The phone may never have heard of the table.
TEST(Stake, IsNotLostByAGameOnThisPhone) {
  for (bool isKnown : {false, true}) {
    SCOPED_TRACE(isKnown ? "a known table" : "an unknown table");
    Payer life;
    TableClient other(life.server, life.clock, "other", 1);
    other.Join(SeatIn(GameFor(wire::GameMode::OneVsOne)));
    if (isKnown) {
      life.AskFor(GameFor(wire::GameMode::OneVsOne));
      life.PassUntil(IsPlaying);
    } else {
      life.AskUnheard(GameFor(wire::GameMode::OneVsOne));
    }
    life.OpenAgain(10);
    life.CutLine();
    life.delay = 0.03;
    life.AskFor({.gameMode = wire::GameMode::OneVsOne,
                 .gameType = wire::GameType::Ludo,
                 .roomType = wire::RoomType::Quick,
                 .playerCount = 2});
    life.PassUntil(IsPlaying);
    life.MendLine();
    life.Pass(1);
    The<GameManager>().GameQuit();
    life.Pass(1);
    life.phone->Tap("redBtn");
    life.Pass(5);
    EXPECT_TRUE(IsPlaying() && The<GameManager>().gameConfiguration->isRemoteGame);
  }
}

// The phone kills the game as soon as it has asked, and it begins with somebody else.
TEST(Stake, LeadsBackToATableOfWhichThePhoneNeverHeard) {
  for (double away : {1, 20}) {
    SCOPED_TRACE(away);
    std::string kept;
    Payer life;
    std::string settings = life.data.Folder() + "/AdvancedYRPlayerPrefs.txt";
    Network::standIn = [&kept, settings, send = Network::standIn](std::string_view json) {
      if (json.find("\"RJ\"") != json.npos) kept = files::Read(settings).value_or("");
      send(json);
    };
    TableClient other(life.server, life.clock, "other", 1);
    other.Join(SeatIn(GameFor(wire::GameMode::OneVsOne)));
    life.AskUnheard(GameFor(wire::GameMode::OneVsOne));
    life.CloseGame();
    files::Write(settings, kept);
    life.delay = 0.03;
    life.clock.Pass(away);
    life.OpenGame();
    ASSERT_NO_FATAL_FAILURE(life.PassUntil(IsPlaying));
    life.Pass(1);
    EXPECT_EQ(The<GameManager>().gameData->roomId, other.gameData->roomId);
  }
}

// The line broke before the phone heard the tournament's name.
TEST(Stake, LeadsBackToATournamentBetweenItsGames) {
  Payer life;
  auto& guest = life.Seat();
  life.AskUnheard(TournamentOf500());
  life.Sleep(0.1);
  life.delay = 0.03;
  life.PassUntil(IsPlaying);
  guest.room->Decide();
  life.PassUntil([&] { return !guest.room; });
  life.Pass(1);
  life.CloseGame();
  life.OpenGame();
  life.Pass(5);
  EXPECT_TRUE(The<GameManager>().IsTournament());
}

}  // namespace
}  // namespace game
