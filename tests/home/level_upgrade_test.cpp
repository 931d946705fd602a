/*
 * Opens the level-up modal over the home scene and watches the scale of the trigger's owner: still
 * 1 while the modal is up, above 1.3 soon after it closes, and 1 again later.
 */
#include "account/modals.h"
#include "examples/example.h"
#include "foundation/modal_manager.h"
#include "home/level_upgrade_trigger.h"
#include "tests/support/game/game_fixture.h"

namespace game {
namespace {

using LevelUpgrade = OnStage;

TEST_F(LevelUpgrade, TheStarCheersOnceTheNoticeIsClosed) {
  examples::Examples::Find("HomeScene")->open();
  game.Run(0.5f);
  modals::OpenLevelupModal(3);
  game.Run(1);
  Object& star = game.world.Find<LevelUpgradeTrigger>()->Owner();
  EXPECT_FLOAT_EQ(star.Scale().x, 1);
  The<ModalManager>().CloseTopModal();
  game.Run(0.7f);
  EXPECT_GT(star.Scale().x, 1.3f);
  game.Run(2);
  EXPECT_FLOAT_EQ(star.Scale().x, 1);
}

}  // namespace
}  // namespace game
