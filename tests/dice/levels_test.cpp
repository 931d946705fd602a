/*
 * Checks the dialogs for upgrading a dice and for choosing the games it is used in. LoggedIn
 * stands in for the server: the tests tap, look at the codes that were sent, and hand in answers
 * when they like. Most tests are about timing, with a dialog closed and opened again while a
 * request is under way, or a tap that comes just after a dialog has gone.
 */
#include "dice/levels/dice_select_modal.h"
#include "dice/modals.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"
#include "tests/support/game/player.h"
#include "wire/economy/dice_cards.h"

namespace game {
namespace {

// The dialogs of dices with levels, when they are left before the server has answered.
class DiceLevels : public LoggedIn {
 protected:
  // More than enough gold and cards, so that only an open request can hold back an upgrade.
  DiceLevels() {
    Me().gold = 1'000'000;
    Me().dices = {{"58", wire::DiceData{.count = 100, .level = 1}}};
  }
  // Closes the dialog on top, if any, and gives it a second to go before the same dice is opened
  // anew.
  void LeaveAndOpen(void (*open)(const std::string&)) {
    The<ModalManager>().CloseTopModal();
    game.Run(1);
    open("58");
    game.Run(1);
  }
};

TEST_F(DiceLevels, AreBoughtOneAtATime) {
  modals::OpenDiceInfoModal("58");
  game.Run(1);
  game.Tap("upgradeBtn");
  EXPECT_EQ(SentCodes(), "DU");
  LeaveAndOpen(modals::OpenDiceInfoModal);
  // The first request is still unanswered, and the new dialog must know that although it didn't
  // send it.
  game.TapAt(game.Find("upgradeBtn").Position());
  EXPECT_EQ(SentCodes(), "DU") << "the next level costs more, and nobody has seen its price";
  // Eight of the 100 cards are used up. This answer frees the button for the next level.
  Answer("DU", wire::DiceUpgradeAck{.diceId = "58", .count = 92, .level = 2});
  game.Run(2);
  game.Tap("upgradeBtn");
  EXPECT_EQ(SentCodes(), "DU, DU");
}

TEST_F(DiceLevels, LeadToTheStoreWhenACoinIsMissing) {
  for (int missing : {1, 0}) {
    // One coin less than level 2 costs leads to the store; the exact price is enough.
    Me().gold = Me().GetDiceLevelCost(2) - missing;
    LeaveAndOpen(modals::OpenDiceInfoModal);
    game.Tap("upgradeBtn");
    EXPECT_EQ(IsOpen("StoreModal"), missing > 0);
  }
}

TEST_F(DiceLevels, TakeNoChoiceAwayThatWasBegunMeanwhile) {
  modals::OpenDiceSelectModal("58");
  game.Run(1);
  // Looks through the whole scene, and anew at each call, since the slots are replaced when the
  // dialog is opened again.
  auto choose = [this](int slot) {
    std::vector<DiceUseSlot*> slots;
    for (Object* root : game.world.Roots()) root->CollectInChildren(slots);
    slots[size_t(slot)]->OnSlotSelected();
  };
  choose(0);
  game.world.Find<DiceSelectModal>()->OnSave();
  LeaveAndOpen(modals::OpenDiceSelectModal);
  wire::DiceSetting saved{.diceSettings = {{"1:1", "58"}}};
  // This answers the save of the dialog that was left. The new one shows it but stays open.
  Answer("DS", saved);
  EXPECT_TRUE(game.IsShown("removeBtn")) << "what was saved";
  choose(1);
  // The new choice is not saved yet, so an answer that comes now must not close the dialog.
  Answer("DS", saved);
  game.Run(1);
  EXPECT_TRUE(The<ModalManager>().IsModalOpenByName("DiceSelectModal"));
  game.world.Find<DiceSelectModal>()->OnSave();
  Answer("DS", saved);
  game.Run(1);
  EXPECT_FALSE(The<ModalManager>().IsModalOpenByName("DiceSelectModal"));
}

TEST_F(DiceLevels, AreNotBoughtByALateTapOnWhatLayInFront) {
  modals::OpenDiceInfoModal("58");
  modals::OpenDiceSelectModal("58");
  game.Run(1);
  game.world.Find<DiceUseSlot>()->OnSlotSelected();
  // The button that saves lies over the one that upgrades, so its place is kept for tapping after
  // the dialog has gone.
  Vec2 save = game.Find("saveBtn").Position();
  game.Tap("saveBtn");
  game.Run(0.5f);
  Answer("DS", wire::DiceSetting{.diceSettings = {{"1:1", "58"}}});
  game.RunUntil([&] { return !game.IsShown("saveBtn"); });
  // A tenth of a second after the dialog has gone, a tap still counts as meant for it. Half a
  // second later the same tap buys.
  game.Run(0.1f);
  game.TapAt(save);
  EXPECT_EQ(SentCodes(), "DS");
  game.Run(0.5f);
  game.TapAt(save);
  EXPECT_EQ(SentCodes(), "DS, DU");
}

TEST_F(DiceLevels, LetADiceBeTakenOutOfItsGameAgain) {
  Me().diceSettings = {{"1:1", "58"}};
  modals::OpenDiceSelectModal("58");
  game.Run(1);
  game.Tap("removeBtn");
  game.Tap("saveBtn");
  // A dice is taken out by sending "0" for its game; leaving the game out would say nothing about
  // it.
  EXPECT_EQ(Sent<wire::DiceSetting>("DS").diceSettings["1:1"], "0");
}

TEST_F(DiceLevels, AreToldInThePlayersLanguage) {
  Me().diceSettings = {{"1:1", "58"}};
  The<LocaleManager>().UpdateCurrLang("nl");
  modals::OpenDiceSelectModal("58");
  game.Run(1);
  EXPECT_TRUE(game.Shows("1vs1 KLASSIEK (openbaar)"));
  EXPECT_TRUE(game.Shows("Lavagolem"));
}

}  // namespace
}  // namespace game
