/*
 * Plays random rounds of asking for games and leaving them on a disturbed line, then compares the
 * phone with the server. A round draws a delay, starts a game and takes 3 to 11 steps with pauses
 * between. It then calms everything down before the check, because an unsettled line would make
 * the two sides differ for good reason. Player and server last through all rounds, so each round
 * ends back in the lobby. The text in told gathers the steps for the failure message.
 */
#include <gtest/gtest.h>

#include "foundation/waitlist_manager.h"
#include "net/network.h"
#include "table/game_manager.h"
#include "tests/days/busy_life.h"

// Seats are asked for, given up and asked for again, while the line jams or breaks, the phone
// sleeps and the game is closed. When all is calm again, the player is where the server has them,
// and pays for no game that they don't see.
//
// ROUNDS=500 SEED=2 build/days_test --gtest_filter=Seats.* plays so many.
namespace game {
namespace {

using rules::GameConfiguration;
using wire::GameMode;
using wire::GameState;

class Seats : public testing::Test, public BusyLife {
 protected:
  GameConfiguration AnyGame() {
    // OneVsOne stands twice, so two of the four draws give it.
    constexpr GameMode kModes[] = {GameMode::OneVsOne, GameMode::OneVsOne, GameMode::FourPlayer,
                                   GameMode::Private};
    GameConfiguration game =
        GameFor(kModes[Any(4)], Any(2) ? wire::RoomType::Quick : wire::RoomType::Classic,
                Any(6) ? wire::GameType::Ludo : wire::GameType::Vesko);
    if (Any(4) != 0) return game;
    game = GameFor(GameMode::OneVsOne);
    game.matchType = wire::MatchType::Tournament;
    return game;
  }
  void Start() {
    GameConfiguration game = AnyGame();
    told += game.matchType == wire::MatchType::None ? " game " : " tournament ";
    told += std::to_string(int(game.gameMode));
    The<GameManager>().Init(game);
  }

  // Whatever lies over it gets the tap.
  void TapIfShown(const char* name) {
    if (!phone->IsShown(name)) return;
    Object& object = phone->Find(name);
    phone->TapAt(object.ToWorld() * object.LocalRect().Centre());
  }
  void Leave(bool isInvited) {
    auto& games = The<GameManager>();
    if (IsInLobby()) return;
    if (isInvited) {
      games.FollowInvite("friend", Any(2) && games.IsTournament(), [this] { Start(); });
    } else {
      phone->Back();
    }
    Pass(0.6);
    // Whoever gives up the way back to a running game, or to the final, knows that it costs them.
    bool isRunning = games.selfWon || (games.gameData && games.gameData->activeIndex >= 0);
    // Must be read before the tap below, which may close the dialog. The flag stays set until
    // Check, which then accepts a lobby while the server's game still runs.
    hasGivenUp_ |= isRunning && phone->Shows("No way back");
    TapIfShown("redBtn");
  }

  void SetLine(bool isThere) {
    hasLine_ = isThere;
    if (isThere) return MendLine();
    CutLine();
    for (int attempt = 1; attempt < 3; ++attempt) Network::OnReconnect(false, attempt);
  }
  void SetDelay() {
    constexpr double kDelays[] = {0.03, 0.3, 1, 3, 12, 35};
    delay = kDelays[Any(6)];
    // Four characters are enough for each delay: 0.030000 becomes 0.03, and 35.000000 becomes
    // 35.0.
    told += " (" + std::to_string(delay).substr(0, 4) + " s)";
  }
  void SleepOnALivingLine(double seconds) {
    phone->world.paused.Raise(true);
    clock.Pass(seconds);
    SetPhoneClock();
    phone->world.paused.Raise(false);
  }
  void Restart() {
    delay = 0.03;
    hasLine_ = true;
    CloseGame();
    clock.Pass(double(Any(60)));
    OpenGame();
  }

  // One draw picks one action, and draws 0 to 3 all stand for a start. An action that doesn't fit
  // the moment does nothing, but its number is still told.
  void DoAny() {
    constexpr double kPauses[] = {0.1, 20, 400};
    auto& games = The<GameManager>();
    size_t what = Any(15);
    told += ", " + std::to_string(what);
    if (what < 4 && IsInLobby() && !games.gameConfiguration) Start();
    if (what == 4) TapIfShown(games.IsTournament() ? "closeBtn" : "cancelBtn");
    if (what == 5 || what == 6) Leave(what == 6);
    if (what == 7) Sleep(kPauses[Any(3)]);
    // Sleep leaves the phone with a line again, so CalmDown need not mend it.
    hasLine_ |= what == 7;
    if (what == 8) SleepOnALivingLine(kPauses[Any(3)]);
    if (what == 9 || what == 10) SetLine(what == 10);
    if (what == 11) Restart();
    if (what == 12) TapIfShown("greenBtn");
    if (what == 13) SetDelay();
    auto& room = server.tables.GuestOf(Account()).room;
    if (what == 14 && room && room->State() == GameState::Active) room->Decide();
  }

  void CalmDown() {
    delay = 0.03;
    if (!hasLine_) SetLine(true);
    // The longest delay drawn is 35 s, so 50 s outlast it.
    Pass(50);  // what has jammed arrives
    // What leads on from here has one button.
    for (int i = 0; i < 3 && !IsInLobby(); ++i) {
      TapIfShown("greenBtn");
      Pass(10);
    }
    Pass(30);
  }
  void Check() {
    auto& games = The<GameManager>();
    auto& guest = server.tables.GuestOf(Account());
    GameState state = games.gameState;
    EXPECT_TRUE(state != GameState::Joining && state != GameState::Reconnecting) << "it waits";
    bool isPlaying = guest.room && guest.room->State() == GameState::Active;
    if (IsInLobby()) {
      EXPECT_TRUE(!isPlaying || hasGivenUp_) << "they pay for a game that they don't see";
      EXPECT_FALSE(The<WaitlistManager>().IsWaitlistPaused()) << "no popup comes any more";
    } else if (state == GameState::Matching || state == GameState::Active) {
      const std::string& table = games.gameData->roomId;
      // Between two games of a tournament the guest has no room, so the tournament is asked for
      // the table instead.
      bool isThere = guest.tournament ? guest.tournament->IsNamed(table)
                                      : guest.room && guest.room->IsNamed(table);
      EXPECT_TRUE(isThere) << "the server has them elsewhere";
    }
    // Giving up excuses one round only.
    hasGivenUp_ = false;
  }

 private:
  bool hasLine_ = true, hasGivenUp_ = false;
};

TEST_F(Seats, AreWhereThePlayerIs) {
  Begin();
  for (int round = 0; round < Given("ROUNDS", 10) && !HasFailure(); ++round) {
    if (round % 10 == 0) Enrich();
    told = "round " + std::to_string(round) + ":";
    SetDelay();
    Start();
    for (size_t i = 3 + Any(9); i > 0 && !HasFailure(); --i) {
      // Two draws in three pause for at most 1.95 s, the third for up to 29.95 s.
      Pass(0.05 * double(Any(3) ? Any(40) : Any(600)));
      DoAny();
    }
    CalmDown();
    // The trace takes the text as it is now, so it must come after the last step.
    SCOPED_TRACE(told);
    Check();
    if (HasFailure()) return KeepPicture("seats");
    GoToLobby();
    // Leave(bool) above hides the inherited one, hence the full name.
    BusyLife::Leave();
  }
}

}  // namespace
}  // namespace game
