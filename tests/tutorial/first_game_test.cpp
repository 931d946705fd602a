#include <algorithm>

#include "examples/example.h"
#include "foundation/modal_manager.h"
#include "table/game_manager.h"
#include "tests/support/fake_phone.h"
#include "tests/support/harness.h"
#include "tutorial/modals.h"
#include "tutorial/tutorial_manager.h"

namespace game {
namespace {

class FirstGame : public testing::Test {
 protected:
  void Open() {
    examples::SetStage(player.world);
    player.LoadScene("TutorialScene");
  }
  bool IsDone() { return The<ModalManager>().IsModalOpenByName("TutorialCompletedModal"); }

  tests::Harness player;
  tests::FakePhone phone{player.world};
};

TEST_F(FirstGame, LeadsToItsEndHoweverThePlayerTaps) {
  player.frame = 1.0f / 20;
  for (uint64_t seed = 1; seed <= 100 && !HasFailure(); ++seed) {
    SCOPED_TRACE(testing::Message() << "seed " << seed);
    Open();
    engine::Random finger(seed);
    float hurry = finger.Float(0.05f, 2);
    for (float time = 0; !IsDone() && time < 1'500; time += hurry) {
      // On the own half, where dice and pawns are; the way out is at the top.
      player.TapAt({finger.Float(-390, 390), finger.Float(-600, 120)});
      player.Run(hurry);
    }
    EXPECT_TRUE(IsDone());
    const auto& tokens = The<TutorialManager>().gameData->GetPlayer(0)->tokenData;
    int atHome = int(std::ranges::count(tokens, 0, [](auto& token) { return token->position; }));
    EXPECT_EQ(atHome, 1);
    The<ModalManager>().Reload();
  }
}

TEST_F(FirstGame, TheLobbySaysWhyNoRealOneFollows) {
  Open();
  modals::OpenTutorialCompletedModal();
  player.Run(1);
  phone.reachability.reachable = false;
  player.Tap("btnYes");
  player.Run(2);
  EXPECT_EQ(player.world.ActiveScene(), "HomeScene");
  EXPECT_TRUE(player.Shows("No internet"));
}

TEST_F(FirstGame, CanBeLeftAndBegunAnew) {
  Open();
  player.Run(5);
  EXPECT_TRUE(player.Shows("Tap the dice to roll!"));
  The<TutorialManager>().GameQuit();
  Open();
  player.Run(5);
  EXPECT_TRUE(player.Shows("Tap the dice to roll!"));
}

}  // namespace
}  // namespace game
