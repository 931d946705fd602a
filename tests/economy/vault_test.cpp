#include "economy/vault/vault_modal.h"

#include "examples/example.h"
#include "foundation/modal_manager.h"
#include "tests/support/game/served_bundles.h"

namespace game {
namespace {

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

TEST(Vault, CannotBeBoughtEmpty) {
  tests::Harness player;
  tests::FakePhone phone{player.world};
  UserData& user = examples::SetStage(player.world);
  examples::Examples::Find("VaultModal")->open();
  for (int coins : {0, 8'000}) {
    user.vaultCoins = coins;
    player.world.Find<VaultModal>()->Initialize();
    player.Run(1);
    player.Tap("1.99 USD");
    player.Run(0.2f);
    // There is no store on this phone.
    EXPECT_EQ(The<ModalManager>().IsModalOpenByName("FloatMessage"), coins > 0);
  }
}

TEST(Vault, GivesCoinsThenTheChestThenGems) {
  tests::Harness player;
  tests::FakePhone phone{player.world};
  examples::SetStage(player.world);
  examples::Examples::Find("VaultModalWon")->open();
  player.Tap("Collect");
  player.Run(8);
  ASSERT_TRUE(The<ModalManager>().IsModalOpenByName("ChestBoxNew"));
  for (int i = 0; i < 4; ++i) {
    player.TapAt({0, 0});
    player.Run(1.5f);
  }
  player.Tap("Back");
  player.Run(6);
  player.Tap("Lobby");
  player.Run(1);
  EXPECT_FALSE(The<ModalManager>().IsModalOpen());
}

// It may also come when its goods have been collected.
TEST(Vault, LooksAsTheServiceWantsIt) {
  for (bool isCollected : {false, true}) {
    tests::Harness player;
    tests::FakePhone phone{player.world};
    examples::SetStage(player.world);
    tests::ServedBundles bundles(player, phone, {{"vault_animation", {{"Vault.xml", R"(
        <Box>
          <add:Animator machine="Economy/Vault"/>
          <Box name="closed"/><Label name="open" text="Ours"/><Box name="coins"/>
        </Box>)"}}}});
    examples::Examples::Find("VaultModalWon")->open();
    if (isCollected) player.Tap("Collect");
    bundles.RunUntil([&] { return player.Shows("Ours"); });
    player.Run(1);
    EXPECT_EQ(player.Find("coins").Scale().x, isCollected ? 0 : 1);
  }
}

}  // namespace
}  // namespace game
