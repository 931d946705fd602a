/*
 * Checks the queue that shows popups one after another. The tests add callbacks that append their
 * names to one string, let the game run for a while and compare what has been shown. Nothing is
 * shown before the first Resume; after that the priority sets the order, while the scene, an open
 * modal, waiting toasts and pauses can hold entries back.
 */
#include "foundation/waitlist_manager.h"

#include "foundation/common_modal_params.h"
#include "foundation/device_manager.h"
#include "foundation/modal_manager.h"
#include "social/toast_manager.h"
#include "tests/support/game/player.h"

namespace game {
namespace {

class WaitlistManagerTest : public LoggedIn {
 protected:
  // Bound after the LoggedIn base is constructed, so the game already exists when Instance() is
  // called.
  WaitlistManager& waiting = *WaitlistManager::Instance();
  std::string shown;

  std::function<void()> Show(const std::string& name) {
    return [this, name] { shown += name; };
  }
  void Add(const std::string& name, WaitlistType type = WaitlistType::None,
           Priority priority = Priority::NORMAL) {
    // The true makes the entry wait while a modal is open; the modal test passes false to get past
    // one.
    waiting.AddNewWaitlist(Show(name), type, "HomeScene", 0, 0, true, priority);
  }
  // Long enough for one pass.
  std::string Shown(float seconds = 0.6f) {
    game.Run(seconds);
    // Takes the names out as well, so each call returns only what was shown since the one before.
    return std::exchange(shown, {});
  }
};

TEST_F(WaitlistManagerTest, ShowsInOrderFromTheFirstResumeOn) {
  Add("a");
  Add("b");
  Add("c", WaitlistType::None, Priority::HIGH);
  EXPECT_EQ(Shown(), "");
  // Offers stay behind what comes later.
  Add("offer", WaitlistType::None, Priority::LOW);
  Add("d");
  waiting.Resume();
  // HIGH goes to the front and LOW stays at the end, so d slips in before the offer. A single pass
  // shows all five.
  EXPECT_EQ(Shown(0), "cabdoffer");
  // The timer has stopped with the last one, and starts again at once.
  game.Run(2);
  Add("e");
  EXPECT_EQ(Shown(0), "e");
}

TEST_F(WaitlistManagerTest, WaitsForItsScene) {
  waiting.Resume();
  waiting.AddNewWaitlist(Show("table"), WaitlistType::None, "GameScene");
  waiting.AddNewWaitlist(Show("any"), WaitlistType::None, "");
  EXPECT_EQ(Shown(), "any");
  game.LoadScene("GameScene");
  EXPECT_EQ(Shown(), "table");
  // That a friend has written is told wherever the player is by then.
  Add("lobby");
  Add("chat", WaitlistType::LobbyChatToast);
  // Both were added for HomeScene while the player is in GameScene: "lobby" keeps waiting, but the
  // type of the chat lets it through.
  EXPECT_EQ(Shown(), "chat");
}

TEST_F(WaitlistManagerTest, OneModalAtATime) {
  waiting.Resume();
  auto& modals = *ModalManager::Instance();
  // The modal it opens holds back "second" until CloseCommonModal, long after the callback itself
  // has returned.
  waiting.AddNewWaitlist([&] { modals.OpenCommonModal({.heading = "OKAY"}); }, WaitlistType::None);
  Add("second");
  waiting.AddNewWaitlist(Show("over it"), WaitlistType::None, "HomeScene", 0, 0, false);
  EXPECT_EQ(Shown(2), "over it");
  modals.CloseCommonModal();
  EXPECT_EQ(Shown(2), "second");
}

TEST_F(WaitlistManagerTest, ToastsGoFirstButNotBeforeChatsAndPurchases) {
  auto& toasts = *ToastManager::Instance();
  ASSERT_TRUE(toasts.AddNew({.playerName = "Bram", .uniqueId = "1"}, false));
  waiting.Resume();
  Add("popup");
  Add("chat", WaitlistType::LobbyChatToast);
  Add("paid", WaitlistType::PurchaseComplete);
  EXPECT_EQ(Shown(0), "chatpaid");
  // Drops the waiting toast, which was all that held "popup" back.
  toasts.Reload();
  EXPECT_EQ(Shown(), "popup");
}

TEST_F(WaitlistManagerTest, LongOnesHoldBackTheRest) {
  // Pause returns a handle, and the pause lasts as long as the handle is held. Here the first is
  // taken inside the popup and outlives it.
  std::shared_ptr<void> lesson, flight;
  waiting.AddNewWaitlist([&] { lesson = waiting.Pause(); }, WaitlistType::KillChestFullTutorial);
  Add("next");
  waiting.Resume();
  EXPECT_EQ(Shown(2), "");
  // Each ends only its own pause.
  flight = waiting.Pause();
  lesson = nullptr;
  EXPECT_EQ(Shown(2), "");
  flight = nullptr;
  EXPECT_EQ(Shown(), "next");
}

TEST_F(WaitlistManagerTest, PopupsMayChangeTheList) {
  waiting.AddNewWaitlist(
      [this] {
        shown += "1";
        Add("in front", WaitlistType::None, Priority::HIGH);
        Add("behind");
      },
      WaitlistType::None);
  waiting.Resume();
  // "behind" is appended where the running pass still gets to it, while "in front" lands before
  // the place already reached and has to wait for the next pass.
  EXPECT_EQ(Shown(0), "1behind");
  EXPECT_EQ(Shown(), "in front");

  // One that empties the list still finishes.
  waiting.AddNewWaitlist(
      [this, text = std::string("a text that is too long for the small buffer")] {
        // Removes the entry whose callback is running. The text is read afterwards, so the
        // callback and its captures must stay alive until it returns.
        waiting.Reload();
        shown += text.substr(0, 6);
      },
      WaitlistType::None);
  Add("dropped");
  EXPECT_EQ(Shown(), "a text");
}

TEST_F(WaitlistManagerTest, AFailingPopupRunsOnceAndHoldsNobodyBack) {
  int runs = 0;
  waiting.AddNewWaitlist(
      [&] {
        ++runs;
        // Released while the exception unwinds, so the failed popup leaves no pause behind.
        auto pause = waiting.Pause();
        throw std::runtime_error("no picture");
      },
      WaitlistType::Token);
  Add("next");
  waiting.Resume();
  EXPECT_EQ(Shown(2), "next");
  EXPECT_EQ(runs, 1);
  EXPECT_EQ(game.TakeErrors().size(), 1u);
}

TEST_F(WaitlistManagerTest, CountsAndRemovesByType) {
  Add("a", WaitlistType::League);
  Add("b", WaitlistType::Levelup);
  Add("c", WaitlistType::League);
  EXPECT_EQ(waiting.GetCountByType(WaitlistType::League), 2);
  // Not a question of whether the type is waiting: both are, yet only League gives true.
  EXPECT_TRUE(waiting.AnyHighPriorityWaitlist(WaitlistType::League));
  EXPECT_FALSE(waiting.AnyHighPriorityWaitlist(WaitlistType::Levelup));
  waiting.RemoveAllExcept(WaitlistType::League);
  // Of the type that is spared, only one of the two entries remains.
  EXPECT_EQ(waiting.GetCountByType(WaitlistType::League), 1);
  EXPECT_EQ(waiting.GetCountByType(WaitlistType::Levelup), 0);
  Add("d");
  waiting.RemoveLeague();
  waiting.Resume();
  EXPECT_EQ(Shown(), "d");
}

TEST_F(WaitlistManagerTest, DeviceKeepsItsFirstIdentifier) {
  auto& device = *DeviceManager::Instance();
  phone.device.identifier = "first";
  EXPECT_EQ(device.GetDeviceId(), "first");
  phone.device.identifier = "second";
  // The first answer sticks, even when the phone reports another identifier later.
  EXPECT_EQ(device.GetDeviceId(), "first");
}

}  // namespace
}  // namespace game
