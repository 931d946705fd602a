#include "foundation/modal_manager.h"
#include "tests/support/game/online_player.h"

namespace game {
namespace {

// Against the real server, where a week lasts six seconds.
TEST(LeagueSeason, EndsWhileItIsWatched) {
  setenv("PAWNHALL_COMPETITION_SPEED", "100000", 1);
  tests::OnlinePlayer online;
  unsetenv("PAWNHALL_COMPETITION_SPEED");
  The<ModalManager>().OpenLeagueModal();
  for (int i = 0; i < 2000 && !online.screen.Shows("League result"); ++i) {
    online.screen.Run();
    usleep(15'000);
  }
  EXPECT_TRUE(online.screen.Shows("League result"));
}

}  // namespace
}  // namespace game
