/*
 * Checks the vault from its state rules to the handing over of its goods. The first test calls
 * plain functions, while the others open the example dialogs and follow coins, chest and gems by
 * taps and by game time. Leaving early and a look that arrives late from a served bundle must not
 * change what the player receives.
 */
#include "economy/vault/vault_modal.h"

#include "foundation/event_manager.h"
#include "foundation/modal_manager.h"
#include "tests/support/game/game_fixture.h"
#include "tests/support/game/served_bundles.h"

namespace game {
namespace {

// The conditions are tested in order: 10 below 20 is locked whatever the rest says, then a 0 in
// third place means closed, and a 0 in fourth place empty. After that the fourth number is held
// against the fifth: 5 of 10 is half and 12 of 10 is full. The discount is the surplus in percent,
// so 170 against 100 gives 70, and a base of 0 gives 0.
TEST(Vault, TellsHowItStands) {
  EXPECT_EQ(StateOf(10, 20, 1, 5, 10), VaultState::kLocked);
  EXPECT_EQ(StateOf(20, 20, 0, 5, 10), VaultState::kClosed);
  EXPECT_EQ(StateOf(20, 20, 1, 0, 10), VaultState::kEmpty);
  EXPECT_EQ(StateOf(20, 20, 1, 5, 10), VaultState::kHalf);
  EXPECT_EQ(StateOf(20, 20, 1, 12, 10), VaultState::kFull);
  EXPECT_EQ(VaultDiscount(170, 100), 70);
  EXPECT_EQ(VaultDiscount(100, 100), 0);
  EXPECT_EQ(VaultDiscount(100, 0), 0);
}

using VaultScreen = OnStage;

TEST_F(VaultScreen, CannotBeBoughtEmpty) {
  examples::Examples::Find("VaultModal")->open();
  for (int coins : {0, 8'000}) {
    user.vaultCoins = coins;
    // The open dialog has to be set up again to take over the changed coins. With 0 the tap stays
    // silent; with 8,000 it gets as far as the message.
    game.world.Find<VaultModal>()->Initialize();
    game.Run(1);
    game.Tap("1.99 USD");
    game.Run(0.2f);
    // There is no store on this phone.
    EXPECT_EQ(The<ModalManager>().IsModalOpenByName("FloatMessage"), coins > 0);
  }
}

TEST_F(VaultScreen, GivesCoinsThenTheChestThenGems) {
  examples::Examples::Find("VaultModalWon")->open();
  game.Tap("Collect");
  game.Run(8);
  ASSERT_TRUE(The<ModalManager>().IsModalOpenByName("ChestBoxNew"));
  for (int i = 0; i < 4; ++i) {
    game.TapAt({0, 0});
    game.Run(1.5f);
  }
  game.Tap("Back");
  game.Run(6);
  game.Tap("Lobby");
  game.Run(1);
  EXPECT_FALSE(The<ModalManager>().IsModalOpen());
}

TEST_F(VaultScreen, CanBeLeftWhileItsCoinsFly) {
  examples::Examples::Find("VaultModalWon")->open();
  Raise("back-btn-pressed");  // takes the coins
  // After the first press the vault is still open, since its coins are flying. The press at the
  // end of that round closes it, and the chest has to come all the same.
  for (bool isOpen : {true, false}) {
    game.Run(0.5f);
    EXPECT_EQ(IsOpen("VaultModal"), isOpen);
    Raise("back-btn-pressed");
  }
  game.Run(8);
  EXPECT_TRUE(IsOpen("ChestBoxNew")) << "it is paid for";
}

// It may also come when its goods have been collected.
TEST(Vault, LooksAsTheServiceWantsIt) {
  for (bool isCollected : {false, true}) {
    tests::Harness game;
    tests::FakePhone phone{game.world};
    examples::SetStage(game.world);
    tests::ServedBundles bundles(game, phone, {{"vault_animation", {{"Vault.xml", R"(
        <Box>
          <add:Animator machine="Economy/Vault"/>
          <Box name="closed"/><Label name="open" text="Ours"/><Box name="coins"/>
        </Box>)"}}}});
    examples::Examples::Find("VaultModalWon")->open();
    if (isCollected) game.Tap("Collect");
    bundles.RunUntil([&] { return game.Shows("Ours"); });
    game.Run(1);
    // The new look arrives after the animation may have ended. It has to take on the state reached
    // by then: coins already collected stay at scale 0, others are shown at 1.
    EXPECT_EQ(game.Find("coins").Scale().x, isCollected ? 0 : 1);
  }
}

}  // namespace
}  // namespace game
