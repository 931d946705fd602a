// The whole way from the logo to the lobby and back, against the real server.

#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <memory>

#include "account/user_manager.h"
#include "engine/phone.h"
#include "foundation/asset_manager.h"
#include "foundation/prefs.h"
#include "foundation/waitlist_manager.h"
#include "foundation/yr_player_prefs.h"
#include "net/network.h"
#include "social/profile_manager.h"
#include "start/start_game.h"
#include "tests/support/game_server.h"
#include "tests/support/harness.h"
#include "wire/account/login.h"
#include "wire/account/profile.h"
#include "wire/social/share_link.h"

namespace game {
namespace {

// Plays the game through its screens against a server of its own. Start() replaces only the game,
// so accounts and preferences last from one run to the next; since the server answers in its own
// time, the tests wait for conditions and not for a number of frames.
class LoginRoad : public testing::Test {
 protected:
  LoginRoad() { Start(); }

  // A new run of the application on the same phone.
  void Start(const std::string& link = "") {
    // The old game has to be gone before the new one is built; assigning directly would have both
    // alive for a moment.
    game = nullptr;
    game = std::make_unique<tests::Harness>();
    // A frame of 5 ms matches the sleep of 5000 microseconds in Wait().
    game->frame = 1.0f / 200;
    game->world.phone->startLink = link;
    StartGame(game->world);
    Wait([&] { return game->Shows("Play as guest"); });
  }
  // Game time goes about as fast as the real one.
  template <class Condition>
  void Wait(Condition holds) {
    for (int i = 0; !holds(); ++i) {
      // 4000 rounds of 5 ms make at least 20 seconds. The assertion leaves only this function, so
      // the test goes on after a failed wait.
      ASSERT_LT(i, 4000) << "still waiting";
      game->Run();
      usleep(5000);
    }
  }
  void Enter(const char* button) {
    // Whatever the lobby wants to show first stays out of the way.
    pause = WaitlistManager::Instance()->Pause();
    game->Tap(button);
    Wait([&] { return game->world.ActiveScene() == "HomeScene"; });
    // The scene is active before its layer can be seen, and only then is there something to tap.
    Wait([&] { return game->IsShown("tabular_layer"); });
  }
  void LogOut() {
    UserManager::Instance()->Reload();
    game->LoadScene("LoadingScene");
    Wait([&] { return game->Shows("Play as guest"); });
  }
  // Usable only after Enter(), as a fresh run has no player yet.
  UserData& Me() { return *UserManager::Instance()->userData; }

  // The order counts: the folder and the server must be there before the constructor starts a
  // game, and must outlast it.
  tests::TemporaryData phone;
  tests::GameServer server;
  std::unique_ptr<tests::Harness> game;
  // The lobby's waiting list stands still as long as this is held, which is why it is a field and
  // not a local of Enter().
  std::shared_ptr<void> pause;
};

TEST_F(LoginRoad, GuestReturnsToTheirAccount) {
  // Encryption depends on the asset list; entering earlier could send the login without it and
  // fail the check below.
  Wait([] { return AssetManager::Instance()->IsInitialized(); });
  Enter("Play as guest");
  std::string id = Me().id;
  EXPECT_FALSE(id.empty());
  EXPECT_GT(Me().gold, 0);
  EXPECT_TRUE(UserManager::Instance()->CanUseHybridEncryption());
  EXPECT_EQ(YRPlayerPrefs::GetString(Prefs::UserId), id);

  Start();
  EXPECT_FALSE(UserManager::Instance()->userData);
  Enter("Play as guest");
  EXPECT_EQ(Me().id, id);
}

// Phones that are open have the old one.
TEST_F(LoginRoad, AServerThatLostItsKeyLetsEverybodyIn) {
  Wait([] { return AssetManager::Instance()->IsInitialized(); });
  Enter("Play as guest");
  server.Kill();
  std::filesystem::remove(tests::GameServer::Folder() + "/key.pem");
  server.Start();
  // The loss has to be seen first, or the next wait could be satisfied by the old connection.
  Wait([] { return !Network::IsConnected(); });
  Wait([] { return Network::IsConnected() && UserManager::Instance()->userGetDone; });
}

TEST_F(LoginRoad, ServerRemembersWhatHappened) {
  Enter("Play as guest");
  Wait([&] { return Me().readyBasicDices.empty(); });  // collected by the login
  int64_t gold = Me().gold;
  ASSERT_TRUE(Me().CanCollectBonus());
  Network::Send("us", "DB");
  Wait([&] { return Me().gold > gold; });
  gold = Me().gold;
  EXPECT_FALSE(Me().CanCollectBonus());
  // Only the first change of name is accepted, which the next run confirms.
  for (const char* name : {"Zoe", "Too late"}) {
    Network::Send("us", "NC", wire::NameChange{.name = name});
  }
  // Sent after the changes of name, so that its answer tells when the game may be closed.
  Network::Send("us", "GP", wire::GetProfile{.userId = Me().id});
  Wait([&] { return ProfileManager::Instance()->GetProfileByUserId(Me().id) != nullptr; });

  Start();
  Enter("Play as guest");
  EXPECT_EQ(Me().gold, gold);
  EXPECT_EQ(Me().name, "Zoe");
  EXPECT_FALSE(Me().CanCollectBonus());
}

TEST_F(LoginRoad, TwoPlayersShareAPhone) {
  Enter("Play as guest");
  std::string guest = Me().id;
  // A mark on the guest: if the next player took over this data, their gold would not be above 1.
  Me().gold = 1;
  LogOut();
  EXPECT_FALSE(Network::IsConnected());

  // These preferences stand in for what the social network would have supplied.
  YRPlayerPrefs::SetString(Prefs::Fbid, "fb-7");
  YRPlayerPrefs::SetString(Prefs::Name, "Bram");
  YRPlayerPrefs::SetBool(Prefs::BypassFBAuth, true);
  Enter("Log in with friends");
  EXPECT_NE(Me().id, guest);
  EXPECT_EQ(Me().name, "Bram");
  EXPECT_EQ(Me().fbid, "fb-7");
  EXPECT_GT(Me().gold, 1);

  LogOut();
  Enter("Play as guest");
  EXPECT_EQ(Me().id, guest);
  EXPECT_NE(Me().fbid, "fb-7");
}

TEST_F(LoginRoad, RefusedPlayerReadsWhyAndMayEnterAgain) {
  Enter("Play as guest");
  for (int code : {1, 7}) {
    wire::Message<wire::UserGetErrorInfo> refusal;
    refusal.Payload = wire::UserGetErrorInfo{.errorCode = code, .msg = "This account moved."};
    UserManager::Instance()->OnMessage("UGE", wire::ToJson(refusal));
    Wait([&] { return game->Shows("This account moved."); });
    // Code 1 leads to the loading scene at once and shows the message there; code 7 leaves the
    // lobby in place until the message is confirmed.
    EXPECT_EQ(game->world.ActiveScene(), code == 1 ? "LoadingScene" : "HomeScene");
    // One more second shows that the message isn't swept away by the change of scene.
    game->Run(1);
    EXPECT_TRUE(game->Shows("This account moved."));
    game->Tap("Okay");
    Wait([&] { return !game->Shows("This account moved.") && game->Shows("Play as guest"); });
    game->Run(1);
    Enter("Play as guest");
  }
}

TEST_F(LoginRoad, InviteThatOpenedTheGameIsShownInTheLobby) {
  Start(
      wire::WriteShareLink("https://example.org/invite", {.expiry = YRTime::UnixTimeNow() + 600,
                                                          .gameMode = wire::GameMode::Private,
                                                          .gameType = wire::GameType::Ludo,
                                                          .roomType = wire::RoomType::Classic,
                                                          .roomId = "room-1",
                                                          .userID = "somebody",
                                                          .name = "Zahra",
                                                          .type = wire::DeepLinkType::GameInvite}));
  Enter("Play as guest");
  // Enter() had stopped the waiting list; releasing it lets the invite come up.
  pause = nullptr;
  Wait([&] { return game->Shows("Zahra"); });
}

TEST_F(LoginRoad, LobbyAsksBeforeItIsLeft) {
  Enter("Play as guest");
  game->Back();
  Wait([&] { return game->Shows("Leave the game?"); });
  game->Run(1);
  // A second step back closes the question and stays in the lobby.
  game->Back();
  Wait([&] { return !game->Shows("Leave the game?"); });
  game->Tap("settings");
  game->Run(1);
  EXPECT_TRUE(game->IsShown("ProfileSettingsModal(Clone)"));
}

}  // namespace
}  // namespace game
