/*
 * Follows the start of the game from the logo through the login to the lobby or a game on the
 * phone. Start() brings a test to the login buttons or, with a valid token, straight into
 * connecting. The server is replaced by one that never answers, so tests raise "user-get" or
 * "user-get-error" themselves; the social network is answered through the recorded requests. Prefs
 * and tokens have to be in place before Start() when they are to decide how the login begins.
 */
#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

#include "engine/image.h"
#include "foundation/device_manager.h"
#include "foundation/event_manager.h"
#include "foundation/prefs.h"
#include "foundation/scale_adjuster.h"
#include "foundation/yr_player_prefs.h"
#include "foundation/yr_time.h"
#include "net/network.h"
#include "start/start_game.h"
#include "table/game_manager.h"
#include "tests/support/game/game_fixture.h"

namespace game {
namespace {

// Time given to dialogs and screens to slide in or out before the next look or tap.
constexpr float kSlide = 0.6f;
constexpr char kLoading[] = "Setting up the board…";

class LoginTest : public GameFixture {
 protected:
  LoginTest() {
    // Swallows what is sent. It is static and outlives the test, so the destructor has to take it
    // out again.
    Network::standIn = [](auto) {};  // a server that takes its time
    // A bare lobby is enough, since the tests look at the name of the scene and not at its
    // content.
    game.world.DefineScene("HomeScene", [](World& world) { world.AddRoot("Lobby"); });
  }
  ~LoginTest() override { Network::standIn = nullptr; }
  // From the maker's logo to the login; the social network answers at once.
  void Start(bool hasSocialNetwork = true) {
    phone.social.initialized = hasSocialNetwork;
    StartGame(game.world);
    game.RunUntil([&] { return game.world.ActiveScene() == "LoadingScene"; });
    game.Run();
    // The callback is there only if the game asked the network to initialize; calling back() on an
    // empty list would be undefined.
    if (!phone.social.initializing.empty()) phone.social.initializing.back()();
    game.Run(0.1f);
  }
  // Places a token as if the network had granted it, but taps nothing and answers no request. The
  // expiry is in Unix seconds, so 0 is long past.
  void LogIn(int64_t expires) {
    phone.social.token = engine::SocialToken{
        .text = "secret", .userId = "77", .permissions = {}, .expires = expires};
  }
  // Both halves are needed: the loading text has to be there and the login buttons gone.
  bool IsConnecting() { return game.Shows(kLoading) && !game.Shows("Play as guest"); }
  LoginType Login() { return UserManager::Instance()->loginType; }
};

TEST_F(LoginTest, LogoGivesWayAfterASecond) {
  StartGame(game.world);
  // Stops just short of the second and then goes on to 1.1 s, so the logo may be neither shorter
  // nor much longer.
  game.Run(0.95f);
  EXPECT_EQ(game.world.ActiveScene(), "SplashScene");
  game.Run(0.15f);
  EXPECT_EQ(game.world.ActiveScene(), "LoadingScene");
}

TEST_F(LoginTest, SessionIsCountedOnce) {
  auto sessions = [&] {
    return std::ranges::count(phone.backend.events, "session_start",
                              [](const auto& event) { return event.name; });
  };
  Start();
  EXPECT_EQ(sessions(), 1);
  // Coming back to the loading scene, as after logging out, is no new session.
  game.LoadScene("LoadingScene");
  game.Run(1);
  EXPECT_EQ(sessions(), 1);
}

TEST_F(LoginTest, GuestPlays) {
  Start(false);
  // Left over from a social login; playing as a guest has to empty it.
  YRPlayerPrefs::SetString(Prefs::Fbid, "77");
  game.Tap("Play as guest");
  EXPECT_TRUE(IsConnecting());
  EXPECT_EQ(Login(), LoginType::Guest);
  EXPECT_EQ(YRPlayerPrefs::GetString(Prefs::Fbid), "");
  EXPECT_EQ(YRPlayerPrefs::GetInt(Prefs::PreviousLoginMethod), 0);
  EXPECT_EQ(YRPlayerPrefs::GetInt(Prefs::EligibleForDiceRewardTutorial), -1);

  Raise("user-get");
  game.Run();
  EXPECT_EQ(game.world.ActiveScene(), "HomeScene");
}

TEST_F(LoginTest, SocialLoginFetchesTheProfile) {
  Start();
  game.Tap("Log in with friends");
  EXPECT_TRUE(IsConnecting());
  ASSERT_EQ(phone.social.logins.size(), 1u);
  EXPECT_THAT(phone.social.logins[0].request,
              testing::ElementsAre("public_profile", "email", "user_friends"));
  // The token has to be there before the login is answered, since its user id and text are what
  // ends up in the prefs.
  LogIn(YRTime::UnixTimeNow() + 1000);
  phone.social.logins[0].answer({.error = "", .cancelled = false, .raw = "{}"});
  game.Run();
  ASSERT_EQ(phone.social.gets.size(), 1u);
  phone.social.gets[0].answer(
      {.error = "", .cancelled = false, .raw = R"({"id":"77","first_name":"Ayesha"})"});
  game.Run();
  EXPECT_EQ(Login(), LoginType::Social);
  EXPECT_EQ(YRPlayerPrefs::GetString(Prefs::Fbid), "77");
  EXPECT_EQ(YRPlayerPrefs::GetString(Prefs::FbToken), "secret");
  EXPECT_EQ(YRPlayerPrefs::GetString(Prefs::Name), "Ayesha");
  // The network is done, but the server has not answered yet, so the loading text stays.
  EXPECT_TRUE(IsConnecting());
}

TEST_F(LoginTest, FailedSocialLoginLeadsBackToTheButtons) {
  // Each case holds the answer to the login, the answer to the profile request and the dialog
  // expected. The first two cases fail at the login, the last two at the profile, once with an
  // error and once with something that is no JSON.
  struct {
    engine::SocialResult login, profile;
    std::string dialog;  // empty: the player changed their mind
  } cases[] = {
      {{"no luck", false, ""}, {}, "no luck"},
      {{"", true, ""}, {}, ""},
      {{"", false, "{}"}, {"try later", false, ""}, "try later"},
      {{"", false, "{}"},
       {"", false, "<html>"},
       "The social network can't be reached right now. Please try again."},
  };
  Start();
  size_t asked = 0;
  for (const auto& [login, profile, dialog] : cases) {
    game.Tap("Log in with friends");
    // A token is put in place each time, to show that the failure removes it.
    LogIn(0);
    phone.social.logins.back().answer(login);
    game.Run();
    // The list of requests grows over the cases. Only a new entry means that this login got as far
    // as the profile; without the check an old request would be answered again.
    if (phone.social.gets.size() > asked) {
      asked = phone.social.gets.size();
      phone.social.gets.back().answer(profile);
    }
    game.Run(kSlide);
    EXPECT_FALSE(IsConnecting());
    EXPECT_FALSE(phone.social.token);
    EXPECT_EQ(game.IsShown("CommonModal(Clone)"), !dialog.empty());
    if (dialog.empty()) continue;
    EXPECT_TRUE(game.Shows(dialog)) << dialog;
    game.Tap("Okay");
    // The dialog has to be out of the way before the next case taps a button.
    game.Run(kSlide);
  }
}

TEST_F(LoginTest, ValidLoginsNeedNoButton) {
  LogIn(YRTime::UnixTimeNow() + 1000);
  Start();
  EXPECT_TRUE(IsConnecting());
  EXPECT_EQ(Login(), LoginType::Social);
  EXPECT_TRUE(phone.social.logins.empty());
}

TEST_F(LoginTest, ExpiredLoginIsRenewed) {
  LogIn(YRTime::UnixTimeNow() - 1);
  Start();
  // The login was asked for without a tap, because the token ran out a second ago.
  EXPECT_EQ(phone.social.logins.size(), 1u);
}

// Runs the test below once with a room and once with a tournament; either one alone has to be
// enough to return to the game.
struct GuestOf : LoginTest, testing::WithParamInterface<const char*> {};

// A finalist's phone may know the tournament alone.
INSTANTIATE_TEST_SUITE_P(Games, GuestOf, testing::Values(Prefs::RoomId, Prefs::TournamentId));

TEST_P(GuestOf, ARunningGameReturnsToIt) {
  YRPlayerPrefs::SetString(GetParam(), "7");
  YRPlayerPrefs::SetString(Prefs::Fbid, "guest-7");
  YRPlayerPrefs::SetString(Prefs::UserId, "7");
  YRPlayerPrefs::SetInt(Prefs::PreviousLoginMethod, 0);
  Start();
  EXPECT_TRUE(IsConnecting());
  EXPECT_EQ(Login(), LoginType::Guest);
}

TEST_F(LoginTest, WhoIsRefusedDuringAGameIsNotLoggedInAsAGuest) {
  LogIn(YRTime::UnixTimeNow() + 1000);
  Start();
  // A stored room would normally log a guest in by itself, as the test above shows. After a
  // refusal that must not happen, and the buttons come back.
  YRPlayerPrefs::SetString(Prefs::RoomId, "room");
  The<DeviceManager>().SetGameType(wire::GameType::SnakeAndLadder);
  // Sent through OnMessage() and not raised as an event, so that reading the error from the
  // message is covered too.
  The<UserManager>().OnMessage("UGE", R"({"PY":{"ER":1,"MSG":"Log in again"}})");
  game.Run(kSlide);
  EXPECT_FALSE(phone.social.token);
  EXPECT_FALSE(IsConnecting());
  EXPECT_TRUE(game.Shows("Log in with friends"));
  // Games on this phone and downloads go by it.
  EXPECT_EQ(The<DeviceManager>().GetGameType(), wire::GameType::Ludo);
}

TEST_F(LoginTest, WithoutNetworkThereIsAGameOnThisPhone) {
  phone.reachability.reachable = false;
  // An expired token would be renewed if there were a network. Here it must lead neither to a
  // login nor to a dialog.
  LogIn(0);
  Start();
  game.Run(1);
  EXPECT_FALSE(game.Shows("Play as guest") || game.Shows(kLoading));
  EXPECT_FALSE(ModalManager::Instance()->IsModalOpen());

  YRPlayerPrefs::SetString(Prefs::SaveOfflineGame, "{}");
  game.Tap("Play offline");
  game.Run(kSlide);
  game.Back();
  EXPECT_TRUE(game.Shows("Leave the game?"));
  game.Run(kSlide);
  game.Tap("No");
  game.Run(kSlide);

  // With the expired token still there, the returning network could start a renewal instead of
  // leaving the choice to the player.
  phone.social.token.reset();
  phone.reachability.reachable = true;
  game.Run();
  game.Tap("Play as guest");
  EXPECT_TRUE(IsConnecting());
}

// The network comes back while the offer is on the screen, and the valid token then connects
// without a tap.
TEST_F(LoginTest, TheOfferOfAGameOnThisPhoneGivesWayToAValidLogin) {
  phone.reachability.reachable = false;
  LogIn(YRTime::UnixTimeNow() + 1000);
  Start();
  EXPECT_TRUE(game.Shows("Play offline"));
  phone.reachability.reachable = true;
  game.Run();
  EXPECT_TRUE(IsConnecting());
  EXPECT_FALSE(game.Shows("Play offline"));
  // Nothing may lie on the buttons when it is refused.
  Raise("user-get-error");
  game.Run();
  game.Tap("Play as guest");
  EXPECT_TRUE(IsConnecting());
}

TEST_F(LoginTest, AServerThatTakesTooLongLeavesAGameOnThisPhone) {
  Start();
  game.Tap("Play as guest");
  // No offer after 11.5 s, but one after 12.5 s. Connecting goes on behind it.
  game.Run(11.5f);
  EXPECT_FALSE(game.Shows("Play offline"));
  game.Run(1);
  EXPECT_TRUE(IsConnecting());
  game.Tap("Play offline");
  // The login may still come.
  Raise("user-get");
  game.Run();
  EXPECT_EQ(game.world.ActiveScene(), "HomeScene");
}

// Two scenes would come in one frame, and no game could begin from the lobby any more.
TEST_F(LoginTest, AGameOnThisPhoneGoesOnWhenTheLoginComesWithItsFirstFrame) {
  Start();
  game.Tap("Play as guest");
  // The game is begun and the login arrives before the next frame, so both want to change the
  // scene. The game has to win.
  The<GameManager>().Init({.gameMode = wire::GameMode::OneVsOne,
                           .gameType = wire::GameType::Ludo,
                           .roomType = wire::RoomType::Classic,
                           .playerCount = 2});
  Raise("user-get");
  game.Run();
  EXPECT_EQ(game.world.ActiveScene(), "GameScene");
}

TEST_F(LoginTest, NetworkLostBeforeTheTap) {
  Start();
  // Lost after the buttons appeared, so they are still there and the tap itself has to notice it.
  phone.reachability.reachable = false;
  game.Tap("Play as guest");
  game.Run(kSlide);
  EXPECT_TRUE(game.Shows("No internet"));
  EXPECT_FALSE(IsConnecting());
}

TEST_F(LoginTest, ServerThatRefusesTheSocialLoginLeavesTheGuest) {
  Start();
  game.Tap("Play as guest");
  Raise("user-get-error");
  game.Run();
  // The button looks grey but still takes taps: it answers with a short message and starts no
  // login.
  EXPECT_TRUE(game.Get<Image>("fbLoginNode").IsGrey());
  game.Tap("Log in with friends");
  EXPECT_TRUE(phone.social.logins.empty());
  EXPECT_TRUE(ModalManager::Instance()->IsModalOpenByName("FloatMessage"));
  game.Tap("Play as guest");
  EXPECT_TRUE(IsConnecting());
}

TEST_F(LoginTest, PicturesAreFetchedAnewEveryWeek) {
  Start();
  int64_t first = YRPlayerPrefs::GetLong(Prefs::PicClear);
  std::filesystem::path picture = tests::TemporaryData::Folder() + "/download/pics/a";
  std::ofstream(picture) << "a";
  // game.utc is in milliseconds and the world's own clock is added to it, hence the subtraction.
  // The time is then 5 s short of a week after the first clearing, so the picture stays; 5000 ms
  // later the week is full and it goes, while its folder remains.
  game.utc = (first + YRTime::ONE_WEEK - 5) * 1000 - static_cast<int64_t>(game.world.Now() * 1000);
  game.LoadScene("LoadingScene");
  EXPECT_TRUE(std::filesystem::exists(picture));
  game.utc += 5000;
  game.LoadScene("LoadingScene");
  EXPECT_FALSE(std::filesystem::exists(picture));
  EXPECT_TRUE(std::filesystem::exists(picture.parent_path()));
}

// The pref has to be applied at the start, without the settings being opened.
TEST_F(LoginTest, SoundStaysOff) {
  YRPlayerPrefs::SetBool(Prefs::Sound, false);
  Start();
  EXPECT_TRUE(phone.audio.paused);
}

// Each case makes its own harness, because the screen size is given when it is built. A 9:16 phone
// keeps its full scale; a 3:4 screen counts as a tablet and is shrunk to about 0.73.
TEST(ScaleAdjuster, ShrinksOnTabletsOnly) {
  struct {
    Vec2 screen;
    float scale;
    bool isTablet;
  } cases[] = {{{1080, 1920}, 1, false}, {{1536, 2048}, 0.7291667f, true}};
  for (const auto& [screen, scale, isTablet] : cases) {
    tests::Harness game({.screen = screen});
    EXPECT_FLOAT_EQ(game.OpenXml("<ScaleAdjuster/>").Scale().x, scale);
    EXPECT_EQ(ScaleAdjuster::IsTablet(), isTablet);
  }
}

}  // namespace
}  // namespace game
