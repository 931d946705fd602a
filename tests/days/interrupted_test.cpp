#include <gtest/gtest.h>

#include "account/user_manager.h"
#include "foundation/device_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/waitlist_manager.h"
#include "table/game_manager.h"
#include "tests/days/busy_life.h"
#include "tests/support/game/watcher.h"

// A screen of the lobby is left in any frame, while it moves and answers are on their way: by the
// back key, a tap on something else, a game, a broken line, another language, a logout, another
// phone, or as the game is killed. Nothing of it may stay behind, and it opens again.
//
// STEPS=1000 SEED=2 build/days_test --gtest_filter=Interrupted.* leaves so many.
namespace game {
namespace {

class Interrupted : public testing::Test, public BusyLife {
 protected:
  void PassFrames(size_t most) { Pass(0.05 * double(Any(most))); }

  void LeaveScreen() {
    size_t way = Any(10);
    told += ", left by way " + std::to_string(way);
    if (way == 0) phone->Back();
    if (way == 1) The<ModalManager>().CloseTopModal();
    if (way == 2) TapAny();
    if (way == 3) {
      The<GameManager>().Init(GameFor(wire::GameMode::OneVsOne));
      Pass(double(Any(20)));
      GoToLobby();
    }
    if (way == 4) Sleep(Any(2) ? 0.1 : 60);
    if (way == 5) The<LocaleManager>().UpdateCurrLang(Any(2) ? "ar" : "en");
    if (way == 6) PlayElsewhere([] {});
    if (way == 7) screens[Any(screens.size())].open();
    if (way == 8) {
      The<UserManager>().Reload();
      phone->world.LoadScene("LoadingScene");
      Pass(double(Any(5)));
      LogIn();
    }
    if (way == 9) {
      CloseGame();
      clock.Pass(double(Any(30)));
      OpenGame();
    }
  }

  void CheckLobby() {
    // What was won may still be flying to its place.
    PassUntil([] { return !The<WaitlistManager>().IsWaitlistPaused(); });
    Leave();
    EXPECT_EQ(phone->world.TargetFps(), The<DeviceManager>().targetFPS);
    phone->Back();
    Pass(1);
    EXPECT_TRUE(The<ModalManager>().IsModalOpen()) << "the back key does nothing";
    Leave();
    EXPECT_EQ(WrongBelongings(), "");
    for (const std::string& error : phone->TakeErrors()) ADD_FAILURE() << error;
  }
};

TEST_F(Interrupted, LeavesNothingBehind) {
  Begin();
  for (int i = 0; i < Given("STEPS", 40) && !HasFailure(); ++i) {
    if (i % 5 == 0) Enrich();
    const Screen& screen = screens[Any(screens.size())];
    told = "step " + std::to_string(i) + ": " + screen.name;
    delay = Any(3) ? 0.03 : 0.6;
    screen.open();
    PassFrames(Any(2) ? 6 : 60);
    for (size_t taps = Any(4); taps > 0 && IsInLobby(); --taps) TapAny();
    PassFrames(Any(2) ? 6 : 60);
    if (IsInLobby()) LeaveScreen();
    PassFrames(40);
    SCOPED_TRACE(told);
    delay = 0.03;
    Leave();
    CheckLobby();
    // Again, undisturbed.
    screen.open();
    Pass(3);
    tests::Watcher watcher;
    watcher.Look(phone->world, clock.Now());
    Pass(61);
    for (const auto& complaint : watcher.Look(phone->world, clock.Now())) {
      ADD_FAILURE() << complaint;
      KeepPicture("interrupted");
    }
    Leave();
  }
}

}  // namespace
}  // namespace game
