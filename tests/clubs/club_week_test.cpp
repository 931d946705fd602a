#include <unistd.h>

#include <cstdlib>

#include "clubs/club_league_manager.h"
#include "foundation/modal_manager.h"
#include "tests/support/game/online_player.h"

namespace game {
namespace {

// Servers that start meanwhile have weeks of six seconds.
struct ShortWeeks {
  ShortWeeks() { setenv("PAWNHALL_COMPETITION_SPEED", "100000", 1); }
  ~ShortWeeks() { unsetenv("PAWNHALL_COMPETITION_SPEED"); }
};

// Against the real server, from joining a club to the end of its week.
TEST(ClubWeek, EndsWithAResultInTheLobby) {
  ShortWeeks weeks;
  tests::OnlinePlayer player;
  CurrentUser().xp = 100'000;
  examples::Examples::Find("HomeScene")->open();
  player.screen.Run(1);
  // What the login brings.
  while (The<ModalManager>().IsModalOpen()) {
    player.screen.Back();
    player.screen.Run(1);
  }
  player.screen.Tap("Club");
  player.screen.Run(1);
  player.WaitFor("Join");
  player.screen.Tap("Join");
  player.WaitFor("Club league");
  player.screen.Run(1);
  player.screen.Tap("Club league");
  auto& league = The<ClubLeagueManager>();
  player.Wait([&] { return league.GetMembers().size() == 15; });
  auto isOver = [] { return The<ModalManager>().IsModalOpenByName("ClubLeagueResultModal"); };
  // Longer than others wait.
  for (int i = 0; i < 15000 && !isOver(); ++i) {
    // The seasons of the players' own league end too.
    if (The<ModalManager>().IsModalOpen() && !isOver()) player.screen.Back();
    player.screen.Run();
    usleep(2000);
  }
  player.screen.Run(1);
  // The player has done nothing for the club.
  player.screen.Tap("Okay");
  player.screen.Run(1);
  EXPECT_FALSE(The<ModalManager>().IsModalOpen());
  player.Wait([&] { return league.HasLastLeagueResult(); });
}

}  // namespace
}  // namespace game
