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
  auto& league = The<ClubLeagueManager>();
  auto isOver = [] { return The<ModalManager>().IsModalOpenByName("ClubLeagueResultModal"); };
  // The seasons of the players' own league end all the time too.
  auto closeOthers = [&] {
    if (The<ModalManager>().IsModalOpen() && !isOver()) player.screen.Back();
  };
  player.Wait([&] {
    closeOthers();
    Object& tab = player.screen.Find(player.screen.Shows("Club league") ? "Club league" : "Club");
    player.screen.TapAt(tab.ToWorld() * tab.LocalRect().Centre());
    return league.GetMembers().size() == 15;
  });
  // Longer than others wait.
  for (int i = 0; i < 15000 && !isOver(); ++i) {
    closeOthers();
    player.screen.Run();
    usleep(2000);
  }
  player.screen.Run(1);
  // The player has done nothing for the club.
  player.screen.Tap("Okay");
  player.screen.Run(1);
  EXPECT_FALSE(isOver());
  player.Wait([&] { return league.HasLastLeagueResult(); });
}

}  // namespace
}  // namespace game
