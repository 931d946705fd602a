// Nobody pays for a game that they gave up, were refused or did not mean to ask for.
#include <gtest/gtest.h>

#include "account/config_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "lobby/table_manager.h"
#include "tests/days/stake_payer.h"

namespace game {
namespace {

using rules::GameConfiguration;

// In each story the player asks for a seat, and no longer waits for it in the end.
void ExpectNothingPaid(const std::function<void(Payer&, const GameConfiguration&)>& story) {
  for (const GameConfiguration& game : {GameFor(wire::GameMode::OneVsOne),
                                        GameFor(wire::GameMode::FourPlayer), TournamentOf500()}) {
    SCOPED_TRACE(game.matchType == wire::MatchType::Tournament
                     ? "tournament"
                     : "mode " + std::to_string(int(game.gameMode)));
    Payer life;
    story(life, game);
    life.delay = 0.03;
    life.Pass(60);
    EXPECT_TRUE(life.IsInLobby());
    EXPECT_EQ(life.Paid(), 0);
    EXPECT_EQ(life.WrongBelongings(), "");
  }
}

void Cancel(Payer& life) {
  life.phone->Tap(The<GameManager>().IsTournament() ? "closeBtn" : "cancelBtn");
}

// The server has seated the player, but the phone never heard of it, and is back in the lobby.
TEST(Stake, IsNotTakenForATableThatThePhoneDoesNotKnow) {
  ExpectNothingPaid([](Payer& life, const GameConfiguration& game) {
    life.AskUnheard(game);
    life.delay = 0.03;
    The<GameManager>().MoveToLobby();
    life.CloseGame();
    life.OpenGame();
  });
}

// The phone fell asleep before the server heard, or before the answer, and is taken up later.
TEST(Stake, IsNotTakenForATableThatWasWantedLongAgo) {
  for (double awake : {0.5, 1.5}) {
    SCOPED_TRACE(awake);
    ExpectNothingPaid([&](Payer& life, const GameConfiguration& game) {
      life.delay = 1;
      life.AskFor(game);
      life.Pass(awake);
      life.Sleep(600);
    });
  }
}

// They put the phone away at once, and the server has not heard it.
TEST(Stake, IsNotTakenAfterACancel) {
  for (bool isClosed : {false, true}) {
    SCOPED_TRACE(isClosed ? "closed" : "asleep");
    ExpectNothingPaid([&](Payer& life, const GameConfiguration& game) {
      auto& games = The<GameManager>();
      life.AskFor(game);
      life.PassUntil([&] { return games.gameData && !games.gameData->roomId.empty(); });
      Cancel(life);
      if (!isClosed) return life.Sleep(60);
      life.CloseGame();
      life.OpenGame();
    });
  }
}

// They cancel as soon as they take up the phone, before the table is back.
TEST(Stake, IsNotTakenAfterACancelOnWaking) {
  ExpectNothingPaid([](Payer& life, const GameConfiguration& game) {
    life.AskFor(game);
    life.PassUntil([] { return The<GameManager>().gameState == wire::GameState::Matching; });
    life.Pass(1);
    life.Sleep(20);
    Cancel(life);
  });
}

// The line breaks before the server hears of it, and they leave before it has answered on the next.
TEST(Stake, IsNotTakenForATournamentThatWasLeftBeforeAnyAnswer) {
  Payer life;
  life.delay = 1;
  life.AskFor(TournamentOf500());
  life.Pass(0.5);
  life.Sleep(0.1);
  life.PassUntil([] { return The<GameManager>().gameState == wire::GameState::Reconnecting; });
  life.phone->Back();
  life.Pass(0.6);
  life.phone->Tap("redBtn");
  life.Pass(60);
  EXPECT_TRUE(life.IsInLobby());
  EXPECT_EQ(life.Paid(), 0);
}

// The lobby has led the player back to a tournament of which the phone never heard, and they leave
// it with another phone.
TEST(Stake, IsNotTakenForAnotherTournament) {
  Payer life;
  auto& guest = life.Seat();
  life.AskUnheard(TournamentOf500());
  life.CloseGame();
  life.delay = 0.03;
  life.OpenGame();
  life.PassUntil(IsPlaying);
  life.PlayElsewhere([&] { guest.tournament->Leave(guest, true); });
  life.Pass(5);
  EXPECT_FALSE(guest.tournament);
  EXPECT_TRUE(life.phone->Shows("This game is already over."));
}

// A friend finds the code of the table in their chat.
TEST(Stake, IsNotTakenFromAHostWhoLeftLongAgo) {
  for (double away : {60.0, 5 * kHour}) {
    SCOPED_TRACE(away);
    Payer life;
    life.AskFor(GameFor(wire::GameMode::Private));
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
    EXPECT_EQ(life.Paid(), isForgotten ? 0 : 500);
  }
}

// The player was refused, and could pay when the line came back.
TEST(Stake, IsNotTakenAfterARefusal) {
  Payer life;
  life.Account().user.coins = 100;
  life.AskFor(TournamentOf500());
  life.PassUntil([&] { return life.phone->Shows("You need more coins for this table."); });
  life.Account().user.coins = 100'000;
  life.Sleep(1);
  life.Pass(5);
  EXPECT_FALSE(life.Seat().tournament);
}

// The dialog brings its button to where the second tap falls.
void TapTwice(Payer& life, Object& tile, double pause) {
  Vec2 place = tile.ToWorld() * tile.LocalRect().Centre();
  life.phone->TapAt(place);
  life.Pass(pause);
  life.phone->TapAt(place);
  life.Pass(2);
  ASSERT_TRUE(life.IsInLobby());
}

TEST(Stake, IsNotTakenForASecondTapOnTheTile) {
  const std::pair<const char*, Vec2> tiles[] = {{"snakes(Clone)", {800, 1280}},
                                                {"four_players(Clone)", {1080, 2400}}};
  for (const auto& [tile, screen] : tiles) {
    SCOPED_TRACE(tile);
    Payer life;
    life.phone->frame = 1.0f / 30;
    life.phone->world.SetScreenPixels(screen);
    life.Pass(1);
    ASSERT_NO_FATAL_FAILURE(TapTwice(life, life.phone->Find(tile), 0.25));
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
  YRPlayerPrefs::SetBool(Prefs::BigBetGame, true);
  life.phone->frame = 1.0f / 60;
  Object& tile = *life.phone->Find("BigBetTile(Clone)").FindDeep("Button");
  ASSERT_NO_FATAL_FAILURE(TapTwice(life, tile, 0.12));
  life.phone->Tap("playBtn");
  life.PassUntil([&] { return !life.IsInLobby(); });
}

}  // namespace
}  // namespace game
