#include <gtest/gtest.h>

#include <cstdlib>
#include <iostream>

#include "table/game_manager.h"
#include "tests/days/busy_life.h"
#include "tests/support/game/watcher.h"

// Answers take seconds. Meanwhile the player taps again, goes to another screen or to a table, or
// the line breaks. All the same both sides must agree on what the player owns; nothing may wait for
// ever, and no dialog may come up at a table.
//
// SEED=2 STEPS=1000 build/days_test --gtest_filter='SlowLine.*' goes on for longer, and says which
// answers came.
namespace game {
namespace {

constexpr double kQuick = 0.03, kSlow = 3;

class SlowLine : public testing::Test, public BusyLife {
 protected:
  SlowLine() { Begin(); }

  void GoElsewhere() {
    Leave();
    size_t way = Any(4);
    if (way == 0) return Sleep(1);
    if (way == 1) return Play();
    const Screen& screen = screens[Any(screens.size())];
    told += ", then " + std::string(screen.name);
    screen.open();
  }
  void Play() {
    told += ", then a game";
    The<GameManager>().Init(GameFor(wire::GameMode::OneVsOne));
    for (double slow = clock.Now() + 10; clock.Now() < slow; Pass(0.5)) {
      std::string dialog = TopDialog() ? TopDialog()->name : "";
      // The table's own, a line of text, and what was paid for.
      bool isWelcome = dialog.empty() || dialog == "LoaderModal(Clone)" ||
                       dialog == "FloatMessage(Clone)" || dialog == "PaymentModal(Clone)";
      EXPECT_TRUE(isWelcome) << dialog << " at a table";
    }
    delay = kQuick;
    FinishGame(false);
  }

  // Wherever the player is now.
  void CheckScreen() {
    tests::Watcher watcher;
    watcher.Look(phone->world, clock.Now());
    Pass(61);
    for (const auto& complaint : watcher.Look(phone->world, clock.Now())) {
      ADD_FAILURE() << complaint;
      KeepPicture("slow line");
    }
    for (const std::string& error : phone->TakeErrors()) ADD_FAILURE() << error;
  }

  void Reconnect() {
    echoes = false;
    Sleep(1);
    Pass(3);
    Leave();
    echoes = true;
  }

  void LiveOn() {
    for (int step = 0; step < Given("STEPS", 60) && !HasFailure(); ++step) {
      if (step % 5 == 0) Enrich();
      const Screen& screen = screens[Any(screens.size())];
      told = "step " + std::to_string(step) + ": " + screen.name;
      screen.open();
      Pass(1);
      delay = kSlow;
      for (size_t taps = 1 + Any(3); taps > 0 && IsInLobby(); --taps) TapAny();
      if (IsInLobby()) AskAny();
      GoElsewhere();
      Pass(7);
      delay = kQuick;
      Pass(3);
      SCOPED_TRACE(told);
      CheckScreen();
      Leave();
      if (echoes) Reconnect();
      EXPECT_EQ(WrongBelongings(), "");
    }
    if (!std::getenv("STEPS")) return;
    for (const std::string& code : heard) std::cout << code << " ";
    std::cout << "\n";
  }
};

TEST_F(SlowLine, LosesNothingAndGivesNothingTwice) { LiveOn(); }

// No connection does this, and answers have no numbers to tell them from their echo. So what they
// add counts twice, but only on the phone, and only until the next connection.
TEST_F(SlowLine, BearsAnEchoOfEveryMessage) {
  echoes = true;
  LiveOn();
}

}  // namespace
}  // namespace game
