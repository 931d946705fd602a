#include "account/config_manager.h"
#include "foundation/modal_manager.h"
#include "tests/support/game/online_player.h"

namespace game {
namespace {

// From looking for a club to an own one and out again, against the real server.
TEST(ClubPage, APlayerFoundsAClubAndLeavesIt) {
  tests::OnlinePlayer player;
  UserData& user = CurrentUser();
  user.xp = 100'000;
  examples::Examples::Find("ClubItem")->open();
  player.screen.Run(1);
  // What the login brings.
  while (The<ModalManager>().IsModalOpen()) {
    player.screen.Back();
    player.screen.Run(1);
  }
  player.screen.Tap("Create a club");
  player.screen.Tap("Create");
  player.WaitFor("Give your club a name");
  player.screen.Type("nameField", "Night Owls");
  int64_t gems = user.gems = 10'000;
  player.screen.Tap("Create");
  player.WaitFor("NIGHT OWLS");
  EXPECT_EQ(user.gems, gems - user.clubCreationCost);
  player.screen.Run(1);
  player.screen.Back();
  player.screen.Run(1);
  player.WaitFor("Leader");
  player.screen.Tap("Leave");
  player.WaitFor("Do you really want to leave your club?");
  player.screen.Run(1);
  player.screen.Tap("redBtn");
  player.WaitFor("Create a club");
  EXPECT_FALSE(user.clubData);
}

}  // namespace
}  // namespace game
