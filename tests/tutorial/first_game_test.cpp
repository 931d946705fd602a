/*
 * Plays the tutorial in its own scene, without a server. One test taps at random until the closing
 * modal appears and then looks at what is left behind: the stored mark of an open lesson and the
 * pawns. The others open that modal directly to follow the way to the lobby, or leave in the
 * middle and begin again. Each has to call Open first, which sets the stage and loads the scene.
 */
#include <algorithm>

#include "examples/example.h"
#include "foundation/modal_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "play/board/player_handler.h"
#include "table/game_manager.h"
#include "tests/support/game/game_fixture.h"
#include "tutorial/modals.h"
#include "tutorial/tutorial_manager.h"

namespace game {
namespace {

class FirstGame : public GameFixture {
 protected:
  // The stage is set before the scene is loaded, so the scene finds it ready.
  void Open() {
    examples::SetStage(game.world);
    game.LoadScene("TutorialScene");
  }
  bool IsDone() { return The<ModalManager>().IsModalOpenByName("TutorialCompletedModal"); }
};

TEST_F(FirstGame, LeadsToItsEndHoweverThePlayerTaps) {
  game.frame = 1.0f / 20;
  // Stops at the first seed that fails, as the trace already names it.
  for (uint64_t seed = 1; seed <= 100 && !HasFailure(); ++seed) {
    SCOPED_TRACE(testing::Message() << "seed " << seed);
    // Marks the lesson as open, so the empty text expected below proves that reaching the end
    // cleared it.
    YRPlayerPrefs::SetString(Prefs::OpenLesson, "1");
    Open();
    engine::Random finger(seed);
    // One pace for the whole game: a seed that draws 2 gets about 750 taps before the limit of
    // 1'500.
    float hurry = finger.Float(0.05f, 2);
    for (float time = 0; !IsDone() && time < 1'500; time += hurry) {
      // On the player's half, where dice and pawns are; the way out is at the top.
      game.TapAt({finger.Float(-390, 390), finger.Float(-600, 120)});
      game.Run(hurry);
    }
    EXPECT_TRUE(IsDone());
    EXPECT_EQ(YRPlayerPrefs::GetString(Prefs::OpenLesson), "") << "the lobby still offers it";
    const auto& tokens = The<TutorialManager>().gameData->GetPlayer(0)->tokenData;
    // Counts the pawns of player 0 at position 0; exactly one has to be there at the end.
    int atHome = int(std::ranges::count(tokens, 0, [](auto& token) { return token->position; }));
    EXPECT_EQ(atHome, 1);
    // IsDone looks the modal up by name, so one that stayed open would end the next seed's game
    // before its first tap.
    The<ModalManager>().Reload();
  }
}

TEST_F(FirstGame, TheLobbySaysWhyNoRealOneFollows) {
  Open();
  modals::OpenTutorialCompletedModal();
  game.Run(1);
  // Goes offline after the scene is up and before the tap, so the lobby has a reason to show.
  phone.reachability.reachable = false;
  game.Tap("btnYes");
  game.Run(2);
  EXPECT_EQ(game.world.ActiveScene(), "HomeScene");
  EXPECT_TRUE(game.Shows("No internet"));
}

TEST_F(FirstGame, CanBeLeftAndBegunAnew) {
  Open();
  game.Run(5);
  EXPECT_TRUE(game.Shows("Tap the dice to roll!"));
  EXPECT_EQ(game.Find("Bot 1").GetInParents<PlayerHandler>()->Owner().Rotation(), 0);
  game.Tap("photo");
  EXPECT_FALSE(The<ModalManager>().IsModalOpen()) << "nobody else can be asked to leave";
  The<TutorialManager>().GameQuit();
  Open();
  game.Run(5);
  EXPECT_TRUE(game.Shows("Tap the dice to roll!"));
}

}  // namespace
}  // namespace game
