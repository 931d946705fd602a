/*
 * Leads a player through the lesson about their first complete dice: the last face arrives as a
 * gift, the card is opened, the prize is collected, and only then may they leave. FirstDice sets
 * the player up and opens the collection. The tests then tap, go back or raise the answer
 * themselves. While the lesson runs the waitlist is paused and the ways out are hidden, so it must
 * end in each case where there is nothing left to collect.
 */
#include "account/user_manager.h"
#include "dice/dice_tutorial.h"
#include "dice/modals.h"
#include "examples/example.h"
#include "foundation/event_manager.h"
#include "foundation/event_payloads.h"
#include "foundation/waitlist_manager.h"
#include "tests/support/game/game_fixture.h"
#include "wire/economy/dice_collection.h"

namespace game {
namespace {

// One copy of each of the six faces, ten bits apart. The tests add bit 60 for a dice that has been
// collected.
constexpr int64_t kOneOfEach = 1 | 1LL << 10 | 1LL << 20 | 1LL << 30 | 1LL << 40 | 1LL << 50;

// A player who has just won the last face of their first dice.
class FirstDice : public OnStage {
 protected:
  // The state has to be complete before the collection opens in the last line, as the lesson
  // starts from it. The sixth face is in myDices already and also pending, which is why the screen
  // can first show 5/6.
  FirstDice() {
    examples::Examples::Find("HomeScene")->open();
    user.isDiceCollectedBefore = false;
    user.activeDice.clear();
    user.myDices = {{"1", kOneOfEach}};
    user.CalcReadyDiceCards(NewDiceInfoType::Basic);
    SetDiceTutorial(user, true);
    The<UserManager>().pendingDiceFaceReward = wire::DiceFaceData{.DiceID = "1", .FaceID = 6};
    modals::OpenDiceCollectionLayer();
  }
  // Past the gift, to the open dice.
  void OpenDice() {
    // The gift opens by itself about three seconds after the collection.
    game.Run(3.2f);
    game.Tap("Thanks!");
    game.Run(2);
    game.Tap("tutorialDiceCard");
    game.Run(1);
  }
  // Raises only the event for the screens and doesn't touch the player, so a test must set myDices
  // first, as the real answer would have done.
  void Answer(int errorCode) {
    EventDataCollectDice answer{
        .errorCode = errorCode, .diceID = errorCode ? "" : "1", .reward = 5};
    Raise("collect-dice-ack", answer);
    game.Run(4);  // until its message has gone
  }
};

TEST_F(FirstDice, IsOpenedWhenItsLastFaceHasArrived) {
  game.Run(1);
  EXPECT_TRUE(game.Shows("5/6"));
  EXPECT_TRUE(The<WaitlistManager>().IsWaitlistPaused());
  // Too early: the card doesn't open yet, and the way home is hidden.
  game.Tap("tutorialDiceCard");
  EXPECT_FALSE(IsOpen("NewDiceInfoModal"));
  EXPECT_FALSE(game.IsShown("diceCollection"));
  game.Run(2.2f);
  EXPECT_TRUE(IsOpen("DiceFaceReceiveModal"));
  EXPECT_FALSE(game.IsShown("tutorialArrowPointer"));
  // Closed by the back key, the lesson goes on too.
  game.Back();
  game.Run(2);
  EXPECT_TRUE(game.IsShown("tutorialArrowPointer"));
  EXPECT_FALSE(The<UserManager>().pendingDiceFaceReward);
}

TEST_F(FirstDice, IsLeftOnlyWithItsPrize) {
  OpenDice();
  game.Back();
  game.Run(1);
  ASSERT_TRUE(IsOpen("NewDiceInfoModal"));
  // There is still something to collect.
  Answer(1);
  EXPECT_FALSE(game.IsShown("closeButton"));
  EXPECT_TRUE(The<WaitlistManager>().IsWaitlistPaused());
  // The mark says that the prize was collected; with it the dice leaves the ready list, and the
  // answer can end the lesson.
  user.myDices["1"] = kOneOfEach | 1LL << 60;
  user.CalcReadyDiceCards(NewDiceInfoType::Basic);
  Answer(0);
  EXPECT_TRUE(game.IsShown("diceCollection"));
  game.Back();
  game.Run(1);
  EXPECT_FALSE(IsOpen("NewDiceInfoModal"));
  EXPECT_FALSE(The<WaitlistManager>().IsWaitlistPaused());
}

TEST_F(FirstDice, KeepsItsGiftUntilAQuickPlayerIsBack) {
  // After two seconds the card can be opened, but the gift has not come yet. It must not open over
  // the dice, nor be lost.
  game.Run(2);
  game.Tap("tutorialDiceCard");
  game.Run(3);
  ASSERT_TRUE(IsOpen("NewDiceInfoModal"));
  EXPECT_FALSE(IsOpen("DiceFaceReceiveModal"));
  user.myDices["1"] = kOneOfEach | 1LL << 60;
  user.CalcReadyDiceCards(NewDiceInfoType::Basic);
  Answer(0);
  game.Back();
  game.Run(2);
  EXPECT_TRUE(IsOpen("DiceFaceReceiveModal"));
}

// Somebody else's answer was quicker: the player must not be locked in.
TEST_F(FirstDice, LetsThePlayerGoWhenTheServerKnowsOfNoPrize) {
  OpenDice();
  // The same error kept the player inside while the dice had no mark. With the mark there is no
  // prize to wait for, so the lesson ends.
  user.myDices["1"] = kOneOfEach | 1LL << 60;
  Answer(1);
  EXPECT_FALSE(user.eligibleForDiceRewardTutorial);
  game.Back();
  game.Run(1);
  EXPECT_FALSE(IsOpen("NewDiceInfoModal"));
  EXPECT_FALSE(The<WaitlistManager>().IsWaitlistPaused());
}

// The prize came, but its answer was lost with the connection.
TEST_F(FirstDice, LetsThePlayerGoWhenItsPrizeIsThereAlready) {
  OpenDice();
  user.myDices["1"] = kOneOfEach | 1LL << 60;
  EventDataUseDice inUse;
  inUse.diceID = "1";
  // An answer about something else: the lesson has to see from the player's dices that it is over,
  // as no collect-dice-ack will come.
  Raise("use-dice-ack", inUse);
  game.Run(1);
  game.Back();
  game.Run(1);
  EXPECT_FALSE(IsOpen("NewDiceInfoModal"));
  EXPECT_TRUE(game.IsShown("diceCollection")) << "the way home";
  EXPECT_FALSE(The<WaitlistManager>().IsWaitlistPaused());
}

}  // namespace
}  // namespace game
