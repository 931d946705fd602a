/*
 * Puts the question for a rating to a logged-in player twice, once per button, and checks that
 * either answer sets RateDone, while only "rate" leaves the modal open.
 */
#include "account/rateus_modal.h"
#include "account/modals.h"

#include <gmock/gmock.h>

#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "tests/support/game/player.h"

namespace game {
namespace {

using testing::ElementsAre;

class RateusTest : public LoggedIn {};

TEST_F(RateusTest, AnyAnswerToTheQuestionForARatingIsTheLast) {
  auto& modals = *ModalManager::Instance();
  for (const char* button : {"rate", "later"}) {
    YRPlayerPrefs::DeleteKey(Prefs::RateDone);
    modals::OpenRateusModal("Enjoying <b>it</b>?", "RATE_US_MSG");
    game.Run(1);
    EXPECT_TRUE(game.Shows("Enjoying <b>it</b>?"));
    game.Tap(button);
    game.Run(1);
    EXPECT_TRUE(YRPlayerPrefs::GetBool(Prefs::RateDone));
    EXPECT_EQ(modals.IsModalOpenByName("RateusModal"), button == std::string("rate"));
  }
  // One entry for two rounds: "later" opens no page, and ElementsAre would fail on a second.
  EXPECT_THAT(phone.browser.opened, ElementsAre("market://details?id=org.example.pawnhall"));
}

}  // namespace
}  // namespace game
