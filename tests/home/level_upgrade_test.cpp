#include "account/modals.h"
#include "examples/example.h"
#include "foundation/modal_manager.h"
#include "home/level_upgrade_trigger.h"
#include "tests/support/fake_phone.h"
#include "tests/support/harness.h"

namespace game {
namespace {

TEST(LevelUpgrade, TheStarCheersOnceTheNoticeIsClosed) {
  tests::Harness player;
  tests::FakePhone phone{player.world};
  examples::SetStage(player.world);
  examples::Examples::Find("HomeScene")->open();
  player.Run(0.5f);
  modals::OpenLevelupModal(3);
  player.Run(1);
  Object& star = player.world.Find<LevelUpgradeTrigger>()->Owner();
  EXPECT_FLOAT_EQ(star.Scale().x, 1);
  The<ModalManager>().CloseTopModal();
  player.Run(0.7f);
  EXPECT_GT(star.Scale().x, 1.3f);
  player.Run(2);
  EXPECT_FLOAT_EQ(star.Scale().x, 1);
}

}  // namespace
}  // namespace game
