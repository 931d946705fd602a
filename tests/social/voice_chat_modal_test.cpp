/*
 * Checks that the voice chat modal turns its pages by itself and closes once the microphone is
 * allowed. The fixture opens it and lets half a second pass, which the times below build on.
 */
#include "social/voice/voice_chat_modal.h"
#include "social/modals.h"

#include "tests/support/game/player.h"

namespace game {
namespace {

class VoiceChatModalTest : public LoggedIn {
 protected:
  VoiceChatModalTest() {
    modals::OpenVoiceChatModal();
    game.Run(0.5f);
  }
  // Counts from 1, while the scroller counts from 0.
  int Page() { return game.Get<PageScroller>("pages").Page() + 1; }

  ModalManager& modals = *ModalManager::Instance();
};

// Looks at 0.5 s and then each 5 s: up to page 4 and back down to 1, then 2 again.
TEST_F(VoiceChatModalTest, PagesTurnByThemselvesThereAndBack) {
  std::string seen;
  for (int i = 0; i < 8; ++i) {
    seen += std::to_string(Page());
    game.Run(5);
  }
  EXPECT_EQ(seen, "12343212");
}

TEST_F(VoiceChatModalTest, PagesGoOnInTheirDirectionWhenItOpensAgain) {
  game.Run(20);
  // The 3 after page 4, so on the way back. Reopened, it has to go on to 2 and not to 4.
  EXPECT_EQ(Page(), 3);
  modals.CloseModalByName("VoiceChatModal");
  game.Run(1);
  game::modals::OpenVoiceChatModal();
  game.Run(5.5f);
  EXPECT_EQ(Page(), 2);
}

TEST_F(VoiceChatModalTest, ClosesOnceTheMicrophoneIsAllowed) {
  game.Tap("Okay");
  game.Run(1);
  ASSERT_EQ(phone.permissions.requests.size(), 1u);
  EXPECT_TRUE(modals.IsModalOpenByName("VoiceChatModal"));
  game.world.paused.Raise(true);
  // Coming back to the game is when the permission is looked at again.
  game.world.paused.Raise(false);
  game.Run(1);
  EXPECT_TRUE(modals.IsModalOpenByName("VoiceChatModal")) << "the player refused";
  phone.permissions.granted.insert(Permission::kMicrophone);
  game.world.paused.Raise(false);
  game.Run(1);
  EXPECT_FALSE(modals.IsModalOpenByName("VoiceChatModal"));
  EXPECT_EQ(phone.social.events.back().name, "mic_permission_given");
}

}  // namespace
}  // namespace game
