#include "account/config_manager.h"
#include "account/user_manager.h"
#include "dice/collection/dice_order.h"
#include "examples/example.h"
#include "foundation/modal_manager.h"
#include "tests/support/harness.h"

namespace game {
namespace {

TEST(DiceCollection, PrizesComeFirstAndLockedDiceLast) {
  tests::Harness player;
  examples::SetStage(player.world);
  examples::Examples::Find("NewDiceInfoModal")->open();
  auto dice = SortedDice(The<ConfigManager>().GetDiceCollectionConfig(), CurrentUser(),
                         NewDiceInfoType::Basic);
  ASSERT_GT(dice.size(), 9u);
  dice.resize(9);
  std::vector<std::string> far(dice.begin() + 6, dice.end());
  EXPECT_EQ(far, (std::vector<std::string>{"3", "8", "21"}));
  for (const char* ready : {"22", "15"})
    EXPECT_LT(std::ranges::find(dice, ready) - dice.begin(), 2);
}

TEST(DiceCollection, ACardOpensAllAboutItsDice) {
  tests::Harness player;
  examples::SetStage(player.world);
  examples::Examples::Find("DiceCollectionLayer")->open();
  player.Run(1);
  player.Tap("Amber");
  player.Run(1);
  EXPECT_TRUE(The<ModalManager>().IsModalOpenByName("NewDiceInfoModal"));
  EXPECT_TRUE(player.Shows("Collect"));
  EXPECT_TRUE(player.Shows("+4"));
}

}  // namespace
}  // namespace game
