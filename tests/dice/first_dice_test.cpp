#include "account/user_manager.h"
#include "dice/dice_tutorial.h"
#include "examples/example.h"
#include "foundation/event_manager.h"
#include "foundation/event_payloads.h"
#include "foundation/modal_manager.h"
#include "foundation/waitlist_manager.h"
#include "lobby/table_manager.h"
#include "tests/support/fake_phone.h"
#include "tests/support/harness.h"
#include "wire/economy/dice_collection.h"
#include "wire/economy/dice_value.h"

namespace game {
namespace {

constexpr int64_t kOneOfEach = 1 | 1LL << 10 | 1LL << 20 | 1LL << 30 | 1LL << 40 | 1LL << 50;

// A player who has just won the last face of their first dice.
class FirstDice : public testing::Test {
 protected:
  FirstDice() {
    examples::SetStage(player.world);
    examples::Examples::Find("HomeScene")->open();
    UserData& user = CurrentUser();
    user.isDiceCollectedBefore = false;
    user.activeDice.clear();
    user.myDices = {{"1", kOneOfEach}};
    user.CalcReadyDiceCards(NewDiceInfoType::Basic);
    SetDiceTutorial(user, true);
    The<UserManager>().pendingDiceFaceReward = wire::DiceFaceData{.DiceID = "1", .FaceID = 6};
    TableManager::InScene()->OpenDiceCollection();
  }
  bool IsOpen(const char* modal) { return The<ModalManager>().IsModalOpenByName(modal); }
  // Past the gift, to the open dice.
  void OpenDice() {
    player.Run(3.2f);
    player.Tap("Thanks!");
    player.Run(2);
    player.Tap("tutorialDiceCard");
    player.Run(1);
  }
  void Answer(int errorCode) {
    EventDataCollectDice answer{
        .errorCode = errorCode, .diceID = errorCode ? "" : "1", .reward = 5};
    Raise("collect-dice-ack", answer);
    player.Run(4);  // until its message has gone
  }

  tests::Harness player;
  tests::FakePhone phone{player.world};
};

TEST_F(FirstDice, IsOpenedWhenItsLastFaceHasArrived) {
  player.Run(1);
  EXPECT_TRUE(player.Shows("5/6"));
  EXPECT_TRUE(The<WaitlistManager>().IsWaitlistPaused());
  player.Tap("tutorialDiceCard");
  EXPECT_FALSE(IsOpen("NewDiceInfoModal"));
  EXPECT_FALSE(player.IsShown("diceCollection"));
  player.Run(2.2f);
  EXPECT_TRUE(IsOpen("DiceFaceReceiveModal"));
  EXPECT_FALSE(player.IsShown("tutorialArrowPointer"));
  // Closed by the back key, the lesson goes on too.
  player.Back();
  player.Run(2);
  EXPECT_TRUE(player.IsShown("tutorialArrowPointer"));
  EXPECT_FALSE(The<UserManager>().pendingDiceFaceReward);
}

TEST_F(FirstDice, IsLeftOnlyWithItsPrize) {
  OpenDice();
  player.Back();
  player.Run(1);
  ASSERT_TRUE(IsOpen("NewDiceInfoModal"));
  // There is still something to collect.
  Answer(1);
  EXPECT_FALSE(player.IsShown("closeButton"));
  EXPECT_TRUE(The<WaitlistManager>().IsWaitlistPaused());
  CurrentUser().myDices["1"] = kOneOfEach | 1LL << 60;
  CurrentUser().CalcReadyDiceCards(NewDiceInfoType::Basic);
  Answer(0);
  EXPECT_TRUE(player.IsShown("diceCollection"));
  player.Back();
  player.Run(1);
  EXPECT_FALSE(IsOpen("NewDiceInfoModal"));
  EXPECT_FALSE(The<WaitlistManager>().IsWaitlistPaused());
}

TEST_F(FirstDice, KeepsItsGiftUntilAQuickPlayerIsBack) {
  player.Run(2);
  player.Tap("tutorialDiceCard");
  player.Run(3);
  ASSERT_TRUE(IsOpen("NewDiceInfoModal"));
  EXPECT_FALSE(IsOpen("DiceFaceReceiveModal"));
  CurrentUser().myDices["1"] = kOneOfEach | 1LL << 60;
  CurrentUser().CalcReadyDiceCards(NewDiceInfoType::Basic);
  Answer(0);
  player.Back();
  player.Run(2);
  EXPECT_TRUE(IsOpen("DiceFaceReceiveModal"));
}

// Somebody else's answer was quicker: the player must not be locked in.
TEST_F(FirstDice, LetsThePlayerGoWhenTheServerKnowsOfNoPrize) {
  OpenDice();
  CurrentUser().myDices["1"] = kOneOfEach | 1LL << 60;
  Answer(1);
  EXPECT_FALSE(CurrentUser().eligibleForDiceRewardTutorial);
  player.Back();
  player.Run(1);
  EXPECT_FALSE(IsOpen("NewDiceInfoModal"));
  EXPECT_FALSE(The<WaitlistManager>().IsWaitlistPaused());
}

// The prize came, but its answer was lost with the connection.
TEST_F(FirstDice, LetsThePlayerGoWhenItsPrizeIsThereAlready) {
  OpenDice();
  CurrentUser().myDices["1"] = kOneOfEach | 1LL << 60;
  EventDataUseDice inUse;
  inUse.diceID = "1";
  Raise("use-dice-ack", inUse);
  player.Run(1);
  player.Back();
  player.Run(1);
  EXPECT_FALSE(IsOpen("NewDiceInfoModal"));
  EXPECT_TRUE(player.IsShown("diceCollection")) << "the way home";
  EXPECT_FALSE(The<WaitlistManager>().IsWaitlistPaused());
}

}  // namespace
}  // namespace game
