// Whoever asks for one game after another pays once for each: for the one that the phone shows.
#include <gtest/gtest.h>

#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "net/network.h"
#include "tests/days/stake_payer.h"
#include "wire/table/move.h"

namespace game {
namespace {

using rules::GameConfiguration;
using wire::GameMode;
using wire::RoomType;

// --- The last game may still run ---

// Where the server has the player.
void ExpectPhoneAtTheTable(Payer& life, wire::MatchType match = wire::MatchType::None) {
  const auto& shown = The<GameManager>().gameData;
  const server::Guest& guest = life.Seat();
  if (match == wire::MatchType::Tournament) {
    ASSERT_TRUE(shown && guest.tournament);
    EXPECT_EQ(shown->tournamentId, guest.tournament->Id());
  } else {
    ASSERT_TRUE(shown && guest.room);
    EXPECT_EQ(shown->roomId, guest.room->Kind().roomId);
  }
}

// On a slow line the lobby still asks whether the last game goes on when the player has started the
// next one.
TEST(Stake, IsTakenForTheTableWhereThePhoneIs) {
  struct Case {
    const char* name;
    GameConfiguration last, next;
    double away = 0;
    bool lineBreaks = false;  // before the server hears of the next one
  };
  const GameConfiguration duel = GameFor(GameMode::OneVsOne);
  const GameConfiguration classic = GameFor(GameMode::OneVsOne, RoomType::Classic);
  const Case cases[] = {
      {"a duel after a duel", classic, duel, 2},
      {"a duel long after a duel", classic, duel, 3000},
      {"a tournament after a tournament", TournamentOf500(), TournamentOf500(RoomType::QuickArrow)},
      {"a tournament after a duel", duel, TournamentOf500(), 0, true},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(c.name);
    Payer life;
    life.AskFor(c.last);
    life.PassUntil(IsPlaying);
    life.OpenAgain(c.away);
    life.AskFor(c.next);
    life.Pass(0.5);
    if (c.lineBreaks) life.Sleep(0.1);
    life.PassUntil([&] { return IsPlaying() && life.Seat().room; });
    ExpectPhoneAtTheTable(life, c.next.matchType);
    life.Pass(10);
    ExpectPhoneAtTheTable(life, c.next.matchType);
  }
}

// The game before began while the player was away. The phone may never have heard of its table.
TEST(Stake, IsTakenForTheTableOfTheFriend) {
  for (double delay : {0.03, 1.0}) {
    SCOPED_TRACE(delay);
    Payer life;
    auto& guest = life.Seat();
    tests::TableClient first(life.server, life.clock, "first", 1);
    tests::TableClient second(life.server, life.clock, "second", 2);
    GameConfiguration game = GameFor(GameMode::Private);
    first.Join(SeatIn(game));
    second.Join(SeatIn(game));
    life.Pass(1);
    game.roomId = first.gameConfiguration->roomId;
    life.delay = delay;
    life.AskFor(game);
    life.PassUntil([&] { return guest.room != nullptr; });
    life.Pass(0.5);
    life.CloseGame();
    first.SayNext("SG", wire::Text());
    life.clock.Pass(8);
    ASSERT_TRUE(guest.room && guest.room->State() == wire::GameState::Active);
    life.OpenAgain();
    game.roomId = second.gameConfiguration->roomId;
    life.AskFor(game);
    life.Pass(8);
    ASSERT_NO_FATAL_FAILURE(ExpectPhoneAtTheTable(life));
    EXPECT_EQ(The<GameManager>().gameData->roomId, game.roomId);
  }
}

// The next tournament begins while the line is down, and its first game ends.
TEST(Stake, IsTakenOnceForTheNextTournament) {
  Payer life;
  auto& guest = life.Seat();
  life.AskFor(TournamentOf500());
  life.PassUntil(IsPlaying);
  auto last = guest.tournament;
  life.OpenAgain();
  tests::TableClient other(life.server, life.clock, "other", 1);
  other.Join(SeatIn(TournamentOf500()));
  life.AskFor(TournamentOf500());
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

// --- The last seat was given up, on a line that is far behind ---

// Nobody answered, and they ask for the next game before the line carries anything. All arrives at
// once.
TEST(Stake, IsTakenForTheGameAfterACancel) {
  for (GameMode next : {GameMode::OneVsOne, GameMode::FourPlayer}) {
    SCOPED_TRACE(int(next));
    Payer life;
    life.delay = 35;
    life.AskFor(GameFor(GameMode::OneVsOne));
    life.PassUntil([] { return YRPlayerPrefs::GetBool(Prefs::SeatAsked); });
    life.delay = 0.03;
    life.GiveUp("No table found");
    life.AskFor(GameFor(next));
    life.PassUntil(IsPlaying);
    EXPECT_EQ(The<GameManager>().gameConfiguration->gameMode, next);
    EXPECT_EQ(life.Paid(), 500);
  }
}

// They give up the way back to their last table. It comes all the same when they have asked for the
// next one, and more often than the phone has asked for it: the server answers a move that was too
// late with the whole table.
TEST(Stake, IsTakenForTheGameAfterOneThatWasGivenUp) {
  Payer life;
  auto& games = The<GameManager>();
  life.AskFor(GameFor(GameMode::OneVsOne, RoomType::Classic));
  life.PassUntil(IsPlaying);
  life.delay = 35;
  games.Send("TM", wire::TokenMove());
  life.phone->world.paused.Raise(true);
  life.phone->world.paused.Raise(false);
  life.GiveUp("No way back");
  life.delay = 1;
  life.AskFor(GameFor(GameMode::OneVsOne, RoomType::Quick));
  life.PassUntil(IsPlaying);
  EXPECT_EQ(games.gameConfiguration->roomType, RoomType::Quick);
}

// They give up one seat after the other before the lobby hears of the first.
void GiveUpInTurn(Payer& life, const std::vector<GameConfiguration>& games) {
  life.delay = 35;
  for (const auto& game : games) {
    life.AskFor(game);
    life.GiveUp("No table found");
    life.Pass(2);
  }
  life.delay = 0.03;
}

TEST(Stake, IsTakenForTheGameAfterTwoThatWereGivenUp) {
  Payer life;
  GiveUpInTurn(life, {GameFor(GameMode::Private), GameFor(GameMode::Private)});
  life.AskFor(GameFor(GameMode::OneVsOne));
  life.Pass(60);
  EXPECT_TRUE(IsPlaying());
  EXPECT_EQ(life.Paid(), 500);
}

// The phone never heard of the last table. Asked about it without a name, the server says nothing.
TEST(Stake, IsTakenForTheNextGameAlsoWhenNothingIsSaidOfTheLast) {
  Payer life;
  life.AskUnheard(GameFor(GameMode::OneVsOne));
  life.CutLine();
  life.GiveUp("No table found");
  Network::standIn = [send = Network::standIn](std::string_view json) {
    if (json.find(":\"RC\"") == json.npos) send(json);
  };
  life.delay = 0.03;
  life.MendLine();
  life.Pass(100);
  life.AskFor(GameFor(GameMode::Private));
  life.PassUntil([] { return The<GameManager>().gameState == wire::GameState::Matching; });
}

// The game in the last one has begun.
TEST(Stake, LeadsToTheGameThatWasGivenUpTooLate) {
  Payer life;
  GiveUpInTurn(life, {GameFor(GameMode::Private), GameFor(GameMode::Private), TournamentOf500()});
  life.Pass(60);
  EXPECT_TRUE(IsPlaying());
}

// --- A tournament is over before the phone has heard of it ---

void LetOthersPlay(Payer& life, double seconds) {
  for (double end = life.clock.Now() + seconds; life.clock.Now() < end;) {
    life.clock.Pass(10);
    if (life.Seat().room) life.Seat().room->Decide();
  }
}

// The phone falls asleep before the answer, and has the whole tournament behind it when it wakes.
TEST(Stake, IsTakenOnceForATournamentThatEndsInTheirSleep) {
  Payer life;
  life.delay = 1;
  life.AskFor(TournamentOf500());
  life.Pass(0.5);
  life.phone->world.paused.Raise(true);
  life.delay = 200;
  life.clock.Pass(1);
  life.delay = 0.03;
  auto tournament = life.Seat().tournament;
  LetOthersPlay(life, 190);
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
  life.AskFor(TournamentOf500());
  life.Pass(1.5);
  auto tournament = life.Seat().tournament;
  ASSERT_TRUE(tournament);
  life.CutLine();
  life.delay = 0.03;
  life.MendLine();
  life.PassUntil(IsPlaying);
  life.CutLine();
  LetOthersPlay(life, 150);
  ASSERT_EQ(tournament->State(), wire::TournamentState::Over);
  life.MendLine();
  life.Pass(30);
  EXPECT_EQ(life.Seat().tournament, tournament);
}

// The player has seen its end, and the line breaks as they ask for the next one.
TEST(Stake, IsTakenForTheNextTournamentAlsoWhenTheLastOneIsOver) {
  Payer life;
  auto& guest = life.Seat();
  life.AskFor(TournamentOf500());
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
  life.AskFor(TournamentOf500());
  life.Pass(0.5);
  life.Sleep(0.1);
  life.Pass(10);
  ASSERT_TRUE(guest.tournament);
  EXPECT_NE(guest.tournament, last);
}

}  // namespace
}  // namespace game
