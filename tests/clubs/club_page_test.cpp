#include "account/config_manager.h"
#include "engine/files.h"
#include "examples/example.h"
#include "foundation/modal_manager.h"
#include "foundation/yr_time.h"
#include "social/chat_manager.h"
#include "social/club_manager.h"
#include "tests/support/game/online_player.h"
#include "tests/support/game/player.h"
#include "wire/economy/purchase.h"
#include "wire/social/club_roles.h"

namespace game {
namespace {

class ClubPage : public testing::Test {
 protected:
  ClubPage() {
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
  }
  tests::OnlinePlayer player;
};

// From looking for a club to an own one and out again, against the real server.
TEST_F(ClubPage, APlayerFoundsAClubAndWritesToIt) {
  player.screen.Tap("Create a club");
  player.screen.Type("nameField", "Night Owls");
  CurrentUser().gems = 10'000;
  player.screen.Tap("Create");
  player.WaitFor("NIGHT OWLS");
  player.screen.Run(1);
  player.screen.Back();
  player.screen.Run(1);
  player.WaitFor("Write to your club");
  player.Wait([&] { return The<ClubManager>().clubData && !The<ChatManager>().requestSend; });
  player.screen.Tap("Write to your club");
  player.screen.Type("typed", "Is anybody here?");
  player.screen.Tap("sendBtn");
  player.WaitFor("Is anybody here?");
  player.Wait([&] { return !The<ChatManager>().pendingMessage; });

  player.screen.Tap("Ask");
  player.screen.Run(0.5f);
  player.screen.Tap("Coins");
  player.WaitFor("0/500");
  player.Wait([&] { return CurrentUser().requestTimer > YRTime::UnixTimeNow() + 60; });
  player.screen.Tap("Ask");
  player.WaitFor("Ask again in");
}

TEST_F(ClubPage, ALivingClubTakesAPlayerIn) {
  player.WaitFor("Join");
  player.screen.Tap("Join");
  player.screen.Run(0.5f);
  player.WaitFor("Write to your club");
  player.WaitFor("Give");
  EXPECT_TRUE(CurrentUser().clubData);
  EXPECT_GT(The<ClubManager>().GetOnlineCount(), 1);
}

// The player is fetched anew after each break.
TEST_F(ClubPage, ShowsTheClubThatThePlayerWasTakenIntoMeanwhile) {
  auto tell = [](const char* code, const auto& payload) {
    wire::Message<std::decay_t<decltype(payload)>> message;
    message.Payload = payload;
    The<UserManager>().OnMessage(code, wire::ToJson(message));
  };
  player.server.Pause();  // it knows of no club
  wire::UserPayload me = RichPayload();
  me.userId = CurrentUser().id;
  me.xp = CurrentUser().xp;
  me.userClubData->ClubName = "ROOKS";
  tell("UG", me);
  player.screen.Run(1);
  EXPECT_TRUE(player.screen.Shows("ROOKS"));
  me.userClubData->clubCode = "CLUB2";
  me.userClubData->ClubName = "KNIGHTS";
  tell("UG", me);
  player.screen.Run(1);
  EXPECT_TRUE(player.screen.Shows("KNIGHTS")) << "another club";
  tell("CLRA", wire::ClubLeaveRequestAck{.userID = me.userId});
  player.screen.Run(1);
  EXPECT_TRUE(player.screen.Shows("Create a club"));
  tell("UG", me);
  player.screen.Run(1);
  EXPECT_TRUE(player.screen.Shows("KNIGHTS")) << "the same again";
}

TEST_F(ClubPage, ABoughtPackIsForTheWholeClub) {
  player.WaitFor("Join");
  player.screen.Tap("Join");
  player.WaitFor("Write to your club");
  int64_t gems = CurrentUser().gems;
  files::Write(player.screen.data.Folder() + "/server/sold.txt", "token club_pack_1\n");
  Network::Send("us", "PU", wire::CompletePurchase{.pkgId = "club_pack_1", .googleToken = "token"});
  player.WaitFor("for each of 8 mates");
  player.screen.Run(1);
  player.screen.Tap("Okay");
  EXPECT_EQ(CurrentUser().gems, gems + 100);
  player.screen.Run(1);
  player.Wait([&] { return player.screen.IsShown("buyerBtn"); });
}

}  // namespace
}  // namespace game
