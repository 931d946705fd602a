#include <gtest/gtest.h>

#include "account/config_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "lobby/table_manager.h"
#include "net/network.h"
#include "table/game_manager.h"
#include "tests/days/busy_life.h"
#include "tests/server/table_client.h"
#include "wire/table/move.h"

namespace game {
namespace {

using rules::GameConfiguration;

// A player who can pay for everything, and where the server has them.
struct Payer : BusyLife {
  Payer() {
    Begin();
    Enrich();
  }
  server::Guest& Seat() { return server.tables.GuestOf(Account()); }
};

GameConfiguration TournamentOf500() {
  GameConfiguration game = GameFor(wire::GameMode::OneVsOne);
  game.matchType = wire::MatchType::Tournament;
  return game;
}
// As somebody else asks for the same game.
wire::RoomJoin SeatIn(const GameConfiguration& game) {
  return {.roomCost = game.roomCost,
          .gameMode = game.gameMode,
          .gameType = game.gameType,
          .roomType = game.roomType,
          .matchType = game.matchType,
          .roomId = game.roomId};
}
bool IsPlaying() { return The<GameManager>().gameState == wire::GameState::Active; }

// The server has seated the player, but the phone never heard of it, and is back in the lobby.
TEST(Stake, IsNotTakenForATableThatThePhoneDoesNotKnow) {
  for (auto match : {wire::MatchType::None, wire::MatchType::Tournament}) {
    Payer life;
    int64_t coins = life.Account().user.coins;
    life.delay = 1;
    GameConfiguration game = GameFor(wire::GameMode::OneVsOne, wire::RoomType::Classic);
    game.matchType = match;
    The<GameManager>().Init(game);
    auto& guest = life.Seat();
    life.PassUntil([&] { return guest.room || guest.tournament; });
    life.delay = 0.03;
    The<GameManager>().MoveToLobby();
    life.Pass(0.05);
    life.CloseGame();
    life.OpenGame();
    life.Pass(60);
    EXPECT_TRUE(life.IsInLobby());
    EXPECT_EQ(life.Account().user.coins, coins);
    EXPECT_EQ(life.WrongBelongings(), "");
  }
}

// The same, but the game is closed before there is an answer, and begins with somebody else.
TEST(Stake, LeadsBackToATableOfWhichThePhoneNeverHeard) {
  for (double away : {1, 20}) {
    Payer life;
    auto& guest = life.Seat();
    tests::TableClient other(life.server, life.clock, "other", 1);
    other.Join(SeatIn(GameFor(wire::GameMode::OneVsOne)));
    life.delay = 1;
    The<GameManager>().Init(GameFor(wire::GameMode::OneVsOne));
    life.PassUntil([&] { return guest.room != nullptr; });
    life.CloseGame();
    life.delay = 0.03;
    life.clock.Pass(away);
    life.OpenGame();
    life.PassUntil(IsPlaying);
    life.Pass(1);
    EXPECT_EQ(The<GameManager>().gameData->roomId, other.gameData->roomId) << away;
  }
}

// Nobody answered, and the player went back to the lobby. From there only a game that has begun
// takes them away.
TEST(Stake, IsNotLostByACancel) {
  for (bool isAlone : {false, true}) {
    Payer life;
    auto& guest = life.Seat();
    int64_t coins = life.Account().user.coins;
    tests::TableClient other(life.server, life.clock, "other", 1);
    if (!isAlone) other.Join(SeatIn(GameFor(wire::GameMode::OneVsOne)));
    life.delay = 1;
    The<GameManager>().Init(GameFor(wire::GameMode::OneVsOne));
    life.PassUntil([&] { return guest.room != nullptr; });
    life.CutLine();
    life.PassUntil([&] { return life.phone->Shows("No table found"); });
    life.Pass(1);
    life.phone->Tap("redBtn");
    life.Pass(5);
    ASSERT_TRUE(life.IsInLobby());
    life.delay = 0.03;
    life.MendLine();
    life.Pass(20);
    EXPECT_EQ(IsPlaying(), !isAlone);
    EXPECT_EQ(life.Account().user.coins, isAlone ? coins : coins - 500);
  }
}

// The same, and they ask for the next game before the line carries anything. All arrives at once.
TEST(Stake, IsTakenForTheGameAfterACancel) {
  for (auto next : {wire::GameMode::OneVsOne, wire::GameMode::FourPlayer}) {
    Payer life;
    life.delay = 35;
    The<GameManager>().Init(GameFor(wire::GameMode::OneVsOne));
    life.PassUntil([] { return YRPlayerPrefs::GetBool(Prefs::SeatAsked); });
    life.delay = 0.03;
    life.PassUntil([&] { return life.phone->Shows("No table found"); });
    life.Pass(1);
    life.phone->Tap("redBtn");
    life.PassUntil([&] { return life.IsInLobby(); });
    The<GameManager>().Init(GameFor(next));
    life.PassUntil(IsPlaying);
    EXPECT_EQ(The<GameManager>().gameConfiguration->gameMode, next);
  }
}

// The same at a table that they knew, where they had spoken and a friend may have started the game.
TEST(Stake, IsNotLostByACancelAtTheTable) {
  for (bool hasBegun : {false, true}) {
    Payer life;
    auto& guest = life.Seat();
    auto& games = The<GameManager>();
    int64_t coins = life.Account().user.coins;
    games.Init(GameFor(wire::GameMode::Private));
    life.PassUntil([&] { return games.gameData && !games.gameData->roomId.empty(); });
    tests::TableClient other(life.server, life.clock, "other", 1);
    other.Join({.gameMode = wire::GameMode::Private,
                .gameType = wire::GameType::Ludo,
                .roomId = games.gameData->roomId});
    games.Send("PS", wire::GetPlayerStat{.index = 0});
    life.Pass(1);
    life.CutLine();
    if (hasBegun) other.SayNext("SG", wire::GameCancel());
    Network::OnReconnect(false, 2);
    life.PassUntil([&] { return life.phone->Shows("No way back"); });
    life.Pass(1);
    life.phone->Tap("redBtn");
    life.Pass(5);
    ASSERT_TRUE(life.IsInLobby());
    life.MendLine();
    life.Pass(20);
    EXPECT_EQ(IsPlaying(), hasBegun);
    EXPECT_EQ(guest.room != nullptr, hasBegun);
    EXPECT_EQ(life.Account().user.coins, hasBegun ? coins - 500 : coins);
  }
}

// The line dies before the lobby knows of the running game, and they play on their phone until it
// is back. The phone may never have heard of the table.
TEST(Stake, IsNotLostByAGameOnThisPhone) {
  for (bool isKnown : {false, true}) {
    Payer life;
    auto& guest = life.Seat();
    tests::TableClient other(life.server, life.clock, "other", 1);
    other.Join(SeatIn(GameFor(wire::GameMode::OneVsOne)));
    if (!isKnown) life.delay = 1;
    The<GameManager>().Init(GameFor(wire::GameMode::OneVsOne));
    life.PassUntil([&] { return isKnown ? IsPlaying() : guest.room != nullptr; });
    life.CloseGame();
    life.clock.Pass(10);
    life.delay = 1;
    life.OpenGame();
    ASSERT_TRUE(life.IsInLobby());
    life.CutLine();
    life.delay = 0.03;
    The<GameManager>().Init({.gameMode = wire::GameMode::OneVsOne,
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
    EXPECT_TRUE(IsPlaying() && The<GameManager>().gameConfiguration->isRemoteGame) << isKnown;
  }
}

// The lobby has led the player back to a tournament of which the phone never heard, and they leave
// it with another phone.
TEST(Stake, IsNotTakenForAnotherTournament) {
  Payer life;
  auto& guest = life.Seat();
  GameConfiguration game = TournamentOf500();
  life.delay = 1;
  The<GameManager>().Init(game);
  life.PassUntil([&] { return guest.tournament != nullptr; });
  life.CloseGame();
  life.delay = 0.03;
  life.OpenGame();
  life.PassUntil(IsPlaying);
  life.PlayElsewhere([&] { guest.tournament->Leave(guest, true); });
  life.Pass(5);
  EXPECT_FALSE(guest.tournament);
  EXPECT_TRUE(life.phone->Shows("This game is already over."));
}

// The line broke before the phone heard the tournament's name.
TEST(Stake, LeadsBackToATournamentBetweenItsGames) {
  Payer life;
  auto& guest = life.Seat();
  life.delay = 1;
  The<GameManager>().Init(TournamentOf500());
  life.PassUntil([&] { return guest.tournament != nullptr; });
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

// On a slow line the lobby still asks whether the last game goes on when the player has started the
// next one.
TEST(Stake, IsTakenForTheTableWhereThePhoneIs) {
  for (double away : {2, 3000}) {
    Payer life;
    auto& guest = life.Seat();
    The<GameManager>().Init(GameFor(wire::GameMode::OneVsOne, wire::RoomType::Classic));
    life.PassUntil(IsPlaying);
    life.CloseGame();
    life.clock.Pass(away);
    life.delay = 1;
    life.OpenGame();
    ASSERT_TRUE(life.IsInLobby());
    The<GameManager>().Init(GameFor(wire::GameMode::OneVsOne, wire::RoomType::Quick));
    life.PassUntil([&] { return IsPlaying() && guest.room; });
    EXPECT_EQ(The<GameManager>().gameData->roomId, guest.room->Kind().roomId) << away;
  }
}

// The line stands still, and they give up the way back to their last table. It comes all the same
// when they have asked for the next one, and more often than the phone has asked for it: the server
// answers a move that was too late with the whole table.
TEST(Stake, IsTakenForTheGameAfterOneThatWasGivenUp) {
  Payer life;
  auto& games = The<GameManager>();
  games.Init(GameFor(wire::GameMode::OneVsOne, wire::RoomType::Classic));
  life.PassUntil(IsPlaying);
  life.delay = 35;
  games.Send("TM", wire::TokenMove());
  life.phone->world.paused.Raise(true);
  life.phone->world.paused.Raise(false);
  life.PassUntil([&] { return life.phone->Shows("No way back"); });
  life.Pass(1);
  life.phone->Tap("redBtn");
  life.PassUntil([&] { return life.IsInLobby(); });
  life.delay = 1;
  games.Init(GameFor(wire::GameMode::OneVsOne, wire::RoomType::Quick));
  life.PassUntil(IsPlaying);
  EXPECT_EQ(games.gameConfiguration->roomType, wire::RoomType::Quick);
}

TEST(Stake, IsTakenForTheNextTournament) {
  Payer life;
  auto& guest = life.Seat();
  GameConfiguration game = TournamentOf500();
  The<GameManager>().Init(game);
  life.PassUntil(IsPlaying);
  game.roomType = The<GameManager>().gameConfiguration->roomType;
  life.CloseGame();
  life.delay = 1;
  life.OpenGame();
  ASSERT_TRUE(life.IsInLobby());
  The<GameManager>().Init(game);
  life.Pass(20);
  ASSERT_TRUE(guest.tournament && The<GameManager>().gameData);
  EXPECT_EQ(The<GameManager>().gameData->tournamentId, guest.tournament->Id());
}

// The same, but it begins while the line is down, and its first game ends.
TEST(Stake, IsTakenOnceForTheNextTournament) {
  Payer life;
  auto& guest = life.Seat();
  The<GameManager>().Init(TournamentOf500());
  life.PassUntil(IsPlaying);
  auto last = guest.tournament;
  life.CloseGame();
  life.delay = 1;
  life.OpenGame();
  ASSERT_TRUE(life.IsInLobby());
  tests::TableClient other(life.server, life.clock, "other", 1);
  other.Join(SeatIn(TournamentOf500()));
  The<GameManager>().Init(TournamentOf500());
  life.PassUntil([&] { return guest.tournament != last; });
  auto next = guest.tournament;
  life.CutLine();
  life.PassUntil([&] { return guest.room != nullptr; });
  guest.room->Decide();
  life.PassUntil([&] { return !guest.room; });
  life.delay = 0.03;
  life.MendLine();
  life.Pass(5);
  EXPECT_EQ(guest.tournament, next);
}

// The line breaks before the server hears of it.
TEST(Stake, IsTakenForTheTournamentThatWasAskedForAsTheLineBroke) {
  Payer life;
  auto& guest = life.Seat();
  The<GameManager>().Init(GameFor(wire::GameMode::OneVsOne));
  life.PassUntil(IsPlaying);
  life.CloseGame();
  life.delay = 1;
  life.OpenGame();
  ASSERT_TRUE(life.IsInLobby());
  The<GameManager>().Init(TournamentOf500());
  life.Pass(0.5);
  life.Sleep(0.1);
  life.Pass(20);
  ASSERT_TRUE(guest.tournament && The<GameManager>().gameData);
  EXPECT_EQ(The<GameManager>().gameData->tournamentId, guest.tournament->Id());
}

// The same, but they leave before the server has answered on the new line.
TEST(Stake, IsNotTakenForATournamentThatWasLeftBeforeAnyAnswer) {
  Payer life;
  int64_t coins = life.Account().user.coins;
  life.delay = 1;
  The<GameManager>().Init(TournamentOf500());
  life.Pass(0.5);
  life.Sleep(0.1);
  life.PassUntil([] { return The<GameManager>().gameState == wire::GameState::Reconnecting; });
  life.phone->Back();
  life.Pass(0.6);
  life.phone->Tap("redBtn");
  life.Pass(60);
  EXPECT_TRUE(life.IsInLobby());
  EXPECT_EQ(life.Account().user.coins, coins);
}

// On a line that is far behind, they give up one seat after the other before the lobby hears of the
// first.
void GiveUpInTurn(Payer& life, const std::vector<GameConfiguration>& games) {
  life.delay = 35;
  for (const auto& game : games) {
    The<GameManager>().Init(game);
    life.PassUntil([&] { return life.phone->Shows("No table found"); });
    life.Pass(1);
    life.phone->Tap("redBtn");
    life.PassUntil([&] { return life.IsInLobby(); });
    life.Pass(2);
  }
  life.delay = 0.03;
}

// The game in the last one has begun.
TEST(Stake, LeadsToTheGameThatWasGivenUpTooLate) {
  Payer life;
  GameConfiguration alone = GameFor(wire::GameMode::Private);
  GiveUpInTurn(life, {alone, alone, TournamentOf500()});
  life.Pass(60);
  EXPECT_TRUE(IsPlaying());
}

TEST(Stake, IsTakenForTheGameAfterTwoThatWereGivenUp) {
  Payer life;
  GameConfiguration alone = GameFor(wire::GameMode::Private);
  GiveUpInTurn(life, {alone, alone});
  The<GameManager>().Init(GameFor(wire::GameMode::OneVsOne));
  life.Pass(60);
  EXPECT_TRUE(IsPlaying());
}

TEST(Stake, IsTakenForTheNextTournamentAlsoWhenTheLastOneIsOver) {
  Payer life;
  auto& guest = life.Seat();
  GameConfiguration game = TournamentOf500();
  The<GameManager>().Init(game);
  life.PassUntil([&] { return guest.room != nullptr; });
  auto last = guest.tournament;
  life.PassUntil(
      [&] {
        if (guest.room) guest.room->Decide();
        return last->State() == wire::TournamentState::Over;
      },
      600);
  life.Pass(5);
  The<GameManager>().MoveToLobby();
  life.Pass(5);
  life.delay = 1;
  The<GameManager>().Init(game);
  life.Pass(0.5);
  life.Sleep(0.1);
  life.Pass(10);
  ASSERT_TRUE(guest.tournament);
  EXPECT_NE(guest.tournament, last);
}

// The game before began while the player was away. The phone may never have heard of its table.
TEST(Stake, IsTakenForTheTableOfTheFriend) {
  for (double delay : {0.03, 1.0}) {
    Payer life;
    auto& guest = life.Seat();
    tests::TableClient first(life.server, life.clock, "first", 1);
    tests::TableClient second(life.server, life.clock, "second", 2);
    GameConfiguration game = GameFor(wire::GameMode::Private);
    first.Join(SeatIn(game));
    second.Join(SeatIn(game));
    life.Pass(1);
    game.roomId = first.gameConfiguration->roomId;
    life.delay = delay;
    The<GameManager>().Init(game);
    life.PassUntil([&] { return guest.room != nullptr; });
    life.Pass(0.5);
    life.CloseGame();
    first.SayNext("SG", wire::Text());
    life.clock.Pass(8);
    ASSERT_TRUE(guest.room && guest.room->State() == wire::GameState::Active);
    life.delay = 1;
    life.OpenGame();
    ASSERT_TRUE(life.IsInLobby());
    game.roomId = second.gameConfiguration->roomId;
    The<GameManager>().Init(game);
    life.Pass(8);
    ASSERT_TRUE(guest.room && The<GameManager>().gameData) << delay;
    EXPECT_EQ(guest.room->Kind().roomId, game.roomId);
    EXPECT_EQ(The<GameManager>().gameData->roomId, game.roomId);
  }
}

// A friend finds the code of the table in their chat.
TEST(Stake, IsNotTakenFromAHostWhoLeftLongAgo) {
  for (double away : {60.0, 5 * kHour}) {
    Payer life;
    int64_t coins = life.Account().user.coins;
    The<GameManager>().Init(GameFor(wire::GameMode::Private));
    life.PassUntil([&] { return life.Seat().room != nullptr; });
    std::string code = life.Seat().room->Kind().roomId;
    life.CloseGame();
    life.clock.Pass(away);
    tests::TableClient other(life.server, life.clock, "other", 1);
    other.Join(
        {.gameMode = wire::GameMode::Private, .gameType = wire::GameType::Ludo, .roomId = code});
    life.clock.Pass(5);
    other.SayNext("SG", wire::GameCancel());
    life.clock.Pass(5);
    bool isForgotten = away > kHour;
    EXPECT_EQ(other.gameState, isForgotten ? wire::GameState::Matching : wire::GameState::Active);
    EXPECT_EQ(life.Account().user.coins, isForgotten ? coins : coins - 500);
  }
}

// The phone fell asleep before the answer, and is taken up later.
TEST(Stake, IsNotTakenForATableThatWasWantedLongAgo) {
  for (auto match : {wire::MatchType::None, wire::MatchType::Tournament}) {
    for (double awake : {0.5, 1.5}) {
      Payer life;
      int64_t coins = life.Account().user.coins;
      life.delay = 1;
      GameConfiguration game = GameFor(wire::GameMode::OneVsOne);
      game.matchType = match;
      The<GameManager>().Init(game);
      life.Pass(awake);
      life.Sleep(600);
      life.delay = 0.03;
      life.Pass(60);
      EXPECT_TRUE(life.IsInLobby());
      EXPECT_EQ(life.Account().user.coins, coins);
    }
  }
}

// They put the phone away at once, and the server has not heard it.
TEST(Stake, IsNotTakenAfterACancel) {
  for (auto match : {wire::MatchType::None, wire::MatchType::Tournament}) {
    for (bool isClosed : {false, true}) {
      Payer life;
      int64_t coins = life.Account().user.coins;
      auto& games = The<GameManager>();
      GameConfiguration game = GameFor(wire::GameMode::FourPlayer);
      game.matchType = match;
      games.Init(game);
      life.PassUntil([&] { return games.gameData && !games.gameData->roomId.empty(); });
      life.phone->Tap(games.IsTournament() ? "closeBtn" : "cancelBtn");
      if (isClosed) {
        life.CloseGame();
        life.OpenGame();
      } else {
        life.Sleep(60);
      }
      life.Pass(30);
      EXPECT_TRUE(life.IsInLobby());
      EXPECT_EQ(life.Account().user.coins, coins);
    }
  }
}

// They cancel as soon as they take up the phone, before the table is back.
TEST(Stake, IsNotTakenAfterACancelOnWaking) {
  for (auto mode : {wire::GameMode::OneVsOne, wire::GameMode::FourPlayer}) {
    Payer life;
    int64_t coins = life.Account().user.coins;
    auto& games = The<GameManager>();
    games.Init(GameFor(mode));
    life.PassUntil([&] { return games.gameState == wire::GameState::Matching; });
    life.Pass(1);
    life.Sleep(20);
    life.phone->Tap("cancelBtn");
    life.Pass(30);
    EXPECT_TRUE(life.IsInLobby());
    EXPECT_EQ(life.Account().user.coins, coins);
  }
}

// The line dies as they search, and they leave with the back key before the table is back. It may
// have begun meanwhile, and nobody has asked them whether to lose the stake.
TEST(Stake, IsNotLostByLeavingADeadSearch) {
  for (bool hasBegun : {false, true}) {
    Payer life;
    The<GameManager>().Init(GameFor(wire::GameMode::OneVsOne));
    life.PassUntil([] { return The<GameManager>().gameState == wire::GameState::Matching; });
    life.Pass(1);
    tests::TableClient other(life.server, life.clock, "other", 1);
    if (hasBegun) other.Join(SeatIn(GameFor(wire::GameMode::OneVsOne)));
    life.Pass(0.5);
    life.CutLine();
    life.Pass(5);
    Network::OnReconnect(true, 2);
    life.phone->Back();
    life.Pass(0.6);
    life.delay = 1;
    life.MendLine();
    life.phone->Tap("redBtn");
    life.Pass(15);
    EXPECT_EQ(IsPlaying(), hasBegun);
    EXPECT_EQ(life.IsInLobby(), !hasBegun);
  }
}

// The phone falls asleep before the answer, and has the whole tournament behind it when it wakes.
TEST(Stake, IsTakenOnceForATournamentThatEndsInTheirSleep) {
  Payer life;
  life.delay = 1;
  The<GameManager>().Init(TournamentOf500());
  life.Pass(0.5);
  life.phone->world.paused.Raise(true);
  life.delay = 200;
  life.clock.Pass(1);
  life.delay = 0.03;
  auto tournament = life.Seat().tournament;
  for (int i = 0; i < 19; ++i) {
    life.clock.Pass(10);
    if (life.Seat().room) life.Seat().room->Decide();
  }
  life.phone->world.paused.Raise(false);
  ASSERT_TRUE(tournament && tournament->State() == wire::TournamentState::Over);
  life.Pass(30);
  EXPECT_EQ(life.Seat().tournament, tournament);
  EXPECT_EQ(The<GameManager>().gameState, wire::GameState::Over);
}

// The first answer is lost with the line, and the next break lasts until the tournament is over.
TEST(Stake, IsTakenOnceForATournamentThatEndsInABreak) {
  Payer life;
  life.delay = 1;
  The<GameManager>().Init(TournamentOf500());
  life.Pass(1.5);
  auto tournament = life.Seat().tournament;
  ASSERT_TRUE(tournament);
  life.CutLine();
  life.delay = 0.03;
  life.MendLine();
  life.PassUntil([] { return The<GameManager>().gameState == wire::GameState::Active; });
  life.CutLine();
  for (int i = 0; i < 15; ++i) {
    life.clock.Pass(10);
    if (life.Seat().room) life.Seat().room->Decide();
  }
  ASSERT_EQ(tournament->State(), wire::TournamentState::Over);
  life.MendLine();
  life.Pass(30);
  EXPECT_EQ(life.Seat().tournament, tournament);
}

// The player was refused, and could pay when the line came back.
TEST(Stake, IsNotTakenAfterARefusal) {
  Payer life;
  life.Account().user.coins = 100;
  The<GameManager>().Init(TournamentOf500());
  life.PassUntil([&] { return life.phone->Shows("You need more coins for this table."); });
  life.Account().user.coins = 100'000;
  life.Sleep(1);
  life.Pass(5);
  EXPECT_FALSE(life.Seat().tournament);
}

// The dialog brings its button to where the second tap falls.
TEST(Stake, IsNotTakenForASecondTapOnTheTile) {
  const std::pair<const char*, Vec2> tiles[] = {{"snakes(Clone)", {800, 1280}},
                                                {"four_players(Clone)", {1080, 2400}}};
  for (const auto& [tile, screen] : tiles) {
    Payer life;
    life.phone->frame = 1.0f / 30;
    life.phone->world.SetScreenPixels(screen);
    life.Pass(1);
    Object& object = life.phone->Find(tile);
    Vec2 place = object.ToWorld() * object.LocalRect().Centre();
    life.phone->TapAt(place);
    life.Pass(0.25);
    life.phone->TapAt(place);
    life.Pass(2);
    ASSERT_TRUE(life.IsInLobby()) << tile;
    life.phone->Tap("startBtn");
    life.PassUntil([&] { return !life.IsInLobby(); });
  }
}

TEST(Stake, IsNotTakenForASecondTapOnTheBigBet) {
  Payer life;
  auto isOpen = [] {
    const wire::BigBetTime& time = *The<ConfigManager>().GetBigBetConfig()[0]->time;
    return time.startDuration <= 0 && time.playDuration > 60;
  };
  for (; !isOpen(); life.Pass(3)) life.Sleep(kHour / 4);
  life.phone->world.SetScreenPixels({1200, 1600});
  TableManager::InScene()->OpenEventsPage(false);
  life.Pass(1);
  Object& tile = *life.phone->Find("BigBetTile(Clone)").FindDeep("Button");
  Vec2 place = tile.ToWorld() * tile.LocalRect().Centre();
  YRPlayerPrefs::SetBool(Prefs::BigBetGame, true);
  life.phone->frame = 1.0f / 60;
  life.phone->TapAt(place);
  life.Pass(0.12);
  life.phone->TapAt(place);
  life.Pass(2);
  ASSERT_TRUE(life.IsInLobby());
  life.phone->Tap("playBtn");
  life.PassUntil([&] { return !life.IsInLobby(); });
}

}  // namespace
}  // namespace game
