#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

#include "engine/image.h"
#include "foundation/event_manager.h"
#include "foundation/prefs.h"
#include "foundation/scale_adjuster.h"
#include "foundation/yr_player_prefs.h"
#include "foundation/yr_time.h"
#include "start/start_game.h"
#include "tests/support/game/game_fixture.h"

namespace game {
namespace {

constexpr float kSlide = 0.6f;
constexpr char kLoading[] = "Setting up the board…";

class LoginTest : public testing::Test {
 protected:
  LoginTest() {
    player.world.DefineScene("HomeScene", [](World& world) { world.AddRoot("Lobby"); });
  }
  // From the maker's logo to the login; the social network answers at once.
  void Start(bool hasSocialNetwork = true) {
    phone.social.initialized = hasSocialNetwork;
    StartGame(player.world);
    player.RunUntil([&] { return player.world.ActiveScene() == "LoadingScene"; });
    player.Run();
    if (!phone.social.initializing.empty()) phone.social.initializing.back()();
    player.Run(0.1f);
  }
  void LogIn(int64_t expires) {
    phone.social.token = engine::SocialToken{
        .text = "secret", .userId = "77", .permissions = {}, .expires = expires};
  }
  bool IsConnecting() { return player.Shows(kLoading) && !player.Shows("Play as guest"); }
  LoginType Login() { return UserManager::Instance()->loginType; }

  tests::Harness player;
  tests::FakePhone phone{player.world};
};

TEST_F(LoginTest, LogoGivesWayAfterASecond) {
  StartGame(player.world);
  player.Run(0.95f);
  EXPECT_EQ(player.world.ActiveScene(), "SplashScene");
  player.Run(0.15f);
  EXPECT_EQ(player.world.ActiveScene(), "LoadingScene");
}

TEST_F(LoginTest, SessionIsCountedOnce) {
  auto sessions = [&] {
    return std::ranges::count(phone.backend.events, "session_start",
                              [](const auto& event) { return event.name; });
  };
  Start();
  EXPECT_EQ(sessions(), 1);
  player.LoadScene("LoadingScene");
  player.Run(1);
  EXPECT_EQ(sessions(), 1);
}

TEST_F(LoginTest, GuestPlays) {
  Start(false);
  YRPlayerPrefs::SetString(Prefs::Fbid, "77");
  player.Tap("Play as guest");
  EXPECT_TRUE(IsConnecting());
  EXPECT_EQ(Login(), LoginType::Guest);
  EXPECT_EQ(YRPlayerPrefs::GetString(Prefs::Fbid), "");
  EXPECT_EQ(YRPlayerPrefs::GetInt(Prefs::PreviousLoginMethod), 0);
  EXPECT_EQ(YRPlayerPrefs::GetInt(Prefs::EligibleForDiceRewardTutorial), -1);

  Raise("user-get");
  player.Run();
  EXPECT_EQ(player.world.ActiveScene(), "HomeScene");
}

TEST_F(LoginTest, SocialLoginFetchesTheProfile) {
  Start();
  player.Tap("Log in with friends");
  EXPECT_TRUE(IsConnecting());
  ASSERT_EQ(phone.social.logins.size(), 1u);
  EXPECT_THAT(phone.social.logins[0].request,
              testing::ElementsAre("public_profile", "email", "user_friends"));
  LogIn(YRTime::UnixTimeNow() + 1000);
  phone.social.logins[0].answer({.error = "", .cancelled = false, .raw = "{}"});
  player.Run();
  ASSERT_EQ(phone.social.gets.size(), 1u);
  phone.social.gets[0].answer(
      {.error = "", .cancelled = false, .raw = R"({"id":"77","first_name":"Ayesha"})"});
  player.Run();
  EXPECT_EQ(Login(), LoginType::Social);
  EXPECT_EQ(YRPlayerPrefs::GetString(Prefs::Fbid), "77");
  EXPECT_EQ(YRPlayerPrefs::GetString(Prefs::FbToken), "secret");
  EXPECT_EQ(YRPlayerPrefs::GetString(Prefs::Name), "Ayesha");
  EXPECT_TRUE(IsConnecting());
}

TEST_F(LoginTest, FailedSocialLoginLeadsBackToTheButtons) {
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
    player.Tap("Log in with friends");
    LogIn(0);
    phone.social.logins.back().answer(login);
    player.Run();
    if (phone.social.gets.size() > asked) {
      asked = phone.social.gets.size();
      phone.social.gets.back().answer(profile);
    }
    player.Run(kSlide);
    EXPECT_FALSE(IsConnecting());
    EXPECT_FALSE(phone.social.token);
    EXPECT_EQ(player.IsShown("CommonModal(Clone)"), !dialog.empty());
    if (dialog.empty()) continue;
    EXPECT_TRUE(player.Shows(dialog)) << dialog;
    player.Tap("Okay");
    player.Run(kSlide);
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
  EXPECT_EQ(phone.social.logins.size(), 1u);
}

TEST_F(LoginTest, GuestOfARunningGameReturnsToIt) {
  YRPlayerPrefs::SetString(Prefs::RoomId, "room");
  YRPlayerPrefs::SetString(Prefs::Fbid, "guest-7");
  YRPlayerPrefs::SetInt(Prefs::PreviousLoginMethod, 0);
  Start();
  EXPECT_TRUE(IsConnecting());
  EXPECT_EQ(Login(), LoginType::Guest);
}

TEST_F(LoginTest, WithoutNetworkThereIsAGameOnThisPhone) {
  phone.reachability.reachable = false;
  LogIn(0);
  Start();
  player.Run(1);
  EXPECT_FALSE(player.Shows("Play as guest") || player.Shows(kLoading));
  EXPECT_FALSE(ModalManager::Instance()->IsModalOpen());

  YRPlayerPrefs::SetString(Prefs::SaveOfflineGame, "{}");
  player.Tap("Play offline");
  player.Run(kSlide);
  player.Back();
  EXPECT_TRUE(player.Shows("Leave the game?"));
  player.Run(kSlide);
  player.Tap("No");
  player.Run(kSlide);

  phone.social.token.reset();
  phone.reachability.reachable = true;
  player.Run();
  player.Tap("Play as guest");
  EXPECT_TRUE(IsConnecting());
}

TEST_F(LoginTest, AServerThatTakesTooLongLeavesAGameOnThisPhone) {
  Start();
  player.Tap("Play as guest");
  player.Run(11.5f);
  EXPECT_FALSE(player.Shows("Play offline"));
  player.Run(1);
  EXPECT_TRUE(IsConnecting());
  player.Tap("Play offline");
  // The login may still come.
  Raise("user-get");
  player.Run();
  EXPECT_EQ(player.world.ActiveScene(), "HomeScene");
}

TEST_F(LoginTest, NetworkLostBeforeTheTap) {
  Start();
  phone.reachability.reachable = false;
  player.Tap("Play as guest");
  player.Run(kSlide);
  EXPECT_TRUE(player.Shows("No internet"));
  EXPECT_FALSE(IsConnecting());
}

TEST_F(LoginTest, ServerThatRefusesTheSocialLoginLeavesTheGuest) {
  Start();
  player.Tap("Play as guest");
  Raise("user-get-error");
  player.Run();
  EXPECT_TRUE(player.Get<Image>("fbLoginNode").IsGrey());
  player.Tap("Log in with friends");
  EXPECT_TRUE(phone.social.logins.empty());
  EXPECT_TRUE(ModalManager::Instance()->IsModalOpenByName("FloatMessage"));
  player.Tap("Play as guest");
  EXPECT_TRUE(IsConnecting());
}

TEST_F(LoginTest, PicturesAreFetchedAnewEveryWeek) {
  Start();
  int64_t first = YRPlayerPrefs::GetLong(Prefs::PicClear);
  std::filesystem::path picture = tests::TemporaryData::Folder() + "/download/pics/a";
  std::ofstream(picture) << "a";
  player.utc =
      (first + YRTime::ONE_WEEK - 5) * 1000 - static_cast<int64_t>(player.world.Now() * 1000);
  player.LoadScene("LoadingScene");
  EXPECT_TRUE(std::filesystem::exists(picture));
  player.utc += 5000;
  player.LoadScene("LoadingScene");
  EXPECT_FALSE(std::filesystem::exists(picture));
  EXPECT_TRUE(std::filesystem::exists(picture.parent_path()));
}

TEST_F(LoginTest, SoundStaysOff) {
  YRPlayerPrefs::SetBool(Prefs::Sound, false);
  Start();
  EXPECT_TRUE(phone.audio.paused);
}

TEST(ScaleAdjuster, ShrinksOnTabletsOnly) {
  struct {
    Vec2 screen;
    float scale;
    bool isTablet;
  } cases[] = {{{1080, 1920}, 1, false}, {{1536, 2048}, 0.7291667f, true}};
  for (const auto& [screen, scale, isTablet] : cases) {
    tests::Harness player({.screen = screen});
    EXPECT_FLOAT_EQ(player.OpenXml("<ScaleAdjuster/>").Scale().x, scale);
    EXPECT_EQ(ScaleAdjuster::IsTablet(), isTablet);
  }
}

}  // namespace
}  // namespace game
