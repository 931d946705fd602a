/*
 * Checks help requests, review prompts, reminders and what a desktop says in place of mobile
 * services. The first two suites work on a logged-in player and change that player's fields to
 * steer the outcome, then read what the simulated phone recorded. A store review prompt takes two
 * steps: Check prepares it, and the test then calls the prepared callback with true or false to
 * stand for the platform's reply. The last two tests build their own Harness and log nobody in.
 */
#include "account/app_review_manager.h"
#include "account/support_manager.h"
#include "engine/settings.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "foundation/yr_time.h"
#include "home/deep_link_manager.h"
#include "services/ads_manager.h"
#include "services/local_notification.h"
#include "services/mobile_services_manager.h"
#include "tests/support/game/player.h"
#include "wire/account/profile.h"
#include "wire/social/share_link.h"

namespace game {
namespace {

class SupportTest : public LoggedIn {
 protected:
  SupportTest() { settings::Set("support_email", "help@example.org"); }
  ~SupportTest() override { settings::Set("support_email", ""); }
  SupportManager& support = *SupportManager::Instance();
};

TEST_F(SupportTest, PlayersSeeQuestionsAndPayersCanWrite) {
  support.OpenSupport();  // before there is a service
  support.Initialize();
  EXPECT_TRUE(phone.support.shown.empty());
  support.OpenSupport();
  // Paying decides how the player may write: "after_marking_answer_unhelpful" becomes "always",
  // and the spend is passed along.
  Me().isPayer = true;
  Me().totalSpend = 12.5f;
  support.OpenSupport();
  ASSERT_EQ(phone.support.shown.size(), 2u);
  EXPECT_EQ(phone.support.customers[0].id, "AMINA1");
  EXPECT_EQ(phone.support.shown[0].enableContactUs, "after_marking_answer_unhelpful");
  EXPECT_TRUE(phone.support.shown[0].customMetadata.empty());
  EXPECT_EQ(phone.support.shown[1].enableContactUs, "always");
  EXPECT_EQ(phone.support.shown[1].customMetadata.at("spend"), 12.5);

  support.Reload();
  // The second Reload has no session to end, so one logout is counted. Opening after that shows
  // nothing more, and neither does initializing without user data.
  support.Reload();
  support.OpenSupport();
  users.userData = nullptr;
  support.Initialize();
  support.OpenSupport();
  EXPECT_EQ(phone.support.logouts, 1);
  EXPECT_EQ(phone.support.shown.size(), 2u);
  EXPECT_TRUE(phone.sharing.shared.empty());
}

TEST_F(SupportTest, TheNextPlayerAsksUnderTheirOwnName) {
  support.Initialize();
  support.OpenSupport();
  users.Reload();
  EXPECT_EQ(phone.support.logouts, 1);
  LogIn(wire::UserPayload{.gameCode = "BRAM1"});
  support.Initialize();
  support.OpenSupport();
  EXPECT_EQ(phone.support.customers.back().id, "BRAM1");
}

TEST_F(SupportTest, OthersWriteAMail) {
  support.Initialize();
  // This flag sends the player to a shared mail instead: the title carries the game code, the
  // content is the address, and no customer is set up with the service.
  Me().bypassSupportService = true;
  support.OpenSupport();
  ASSERT_EQ(phone.sharing.shared.size(), 1u);
  EXPECT_EQ(phone.sharing.shared[0].title, "Pawnhall | AMINA1 | Help");
  EXPECT_EQ(phone.sharing.shared[0].content, "help@example.org");
  EXPECT_TRUE(phone.support.customers.empty());
}

class AppReviewTest : public LoggedIn {
 protected:
  enum Popup { kStore = 0, kDialog = 1 };
  enum Frequency { kLimited = 0, kAlways = 1 };
  // The frequency is a plain int so that a value outside the enum, such as 7, can be tried.
  void Check(Popup popup, int frequency) {
    review.Run(review.CheckAndShowReviewPopup(popup, frequency));
  }
  AppReviewManager& review = *AppReviewManager::Instance();
};

TEST_F(AppReviewTest, LimitedPromptsComeWithGrowingPauses) {
  struct Case {
    int index;
    int64_t secondsAgo;
    bool isShown;
  };
  // Index 2 asks for a pause of 600 seconds and index 4 for 2100, each tried one second short and
  // exactly on time. Index 5 gets no prompt even after 1,000,000 seconds, while -3 is prompted at
  // once like 0.
  for (auto [index, secondsAgo, isShown] :
       {Case{0, 0, true}, Case{2, 599, false}, Case{2, 600, true}, Case{4, 2099, false},
        Case{4, 2100, true}, Case{5, 1'000'000, false}, Case{-3, 0, true}}) {
    SCOPED_TRACE(index);
    sent.clear();
    phone.review.prepared.clear();
    Me().appReviewFreqIndex = index;
    YRPlayerPrefs::SetLong(Prefs::LastReviewPopupTime, YRTime::UnixTimeNow() - secondsAgo);
    Check(kStore, kLimited);
    EXPECT_EQ(phone.review.prepared.size(), isShown ? 1u : 0u);
    EXPECT_EQ(SentCodes(), isShown ? "APRF" : "");
    if (isShown) {
      EXPECT_EQ(Sent<wire::AppReviewFreqUpdate>("APRF").appReviewFreqIndex, index + 1);
    }
  }
}

TEST_F(AppReviewTest, OnlyAPromptThatWasShownCounts) {
  Check(kStore, 7);
  EXPECT_TRUE(phone.review.prepared.empty());
  Check(kStore, kAlways);
  Check(kStore, kAlways);
  EXPECT_EQ(SentCodes(), "");
  // The phone holds one callback per Check that got through: 0 and 1 from the two above, 2 from
  // the one in GameScene, 3 from the last. A refusal is final for callback 0, callback 1 stays
  // unanswered, and callback 2 replies while a game is on.
  phone.review.prepared.at(0)(false);
  phone.review.prepared.at(0)(true);
  game.LoadScene("GameScene");
  Check(kStore, kAlways);
  phone.review.prepared.at(2)(true);
  game.Run();
  EXPECT_TRUE(phone.review.shown.empty()) << "the next game has begun meanwhile";
  EXPECT_EQ(YRPlayerPrefs::GetLong(Prefs::LastReviewPopupTime), 0);
  game.LoadScene("HomeScene");
  Check(kStore, kAlways);
  phone.review.prepared.at(3)(true);
  phone.review.prepared.at(3)(true);
  game.Run();
  EXPECT_EQ(phone.review.shown.size(), 1u);
  EXPECT_EQ(YRPlayerPrefs::GetLong(Prefs::LastReviewPopupTime), YRTime::UnixTimeNow());
}

TEST_F(AppReviewTest, TheGamesOwnDialog) {
  Check(kDialog, kAlways);
  game.Run(1);
  EXPECT_TRUE(game.IsShown("RateusModal(Clone)"));
  // The game's own dialog leaves the time of the last store prompt alone.
  EXPECT_EQ(YRPlayerPrefs::GetLong(Prefs::LastReviewPopupTime), 0);
}

TEST(LocalNotificationTest, Reminders) {
  tests::Harness game;
  tests::FakePhone phone(game.world);
  auto& reminders = *LocalNotification::Instance();
  reminders.Initialize();
  ASSERT_EQ(phone.notifications.channels.size(), 1u);
  EXPECT_EQ(phone.permissions.requests.at(0).request, Permission::kNotifications);
  EXPECT_EQ(reminders.SendNotification(7, "Pawnhall", "Chest", 60, Color()), 7);
  // Id 0 lets the manager choose one and return it; a given id such as 7 is kept.
  int chosen = reminders.SendNotification(0, "Pawnhall", "Spin", 0, Color());
  EXPECT_EQ(phone.notifications.scheduled.at(chosen).text, "Spin");
  EXPECT_EQ(phone.notifications.scheduled.at(7).channel, phone.notifications.channels[0].id);
  reminders.CancelAllNotification();
  EXPECT_TRUE(phone.notifications.scheduled.empty());
}

struct Screen : engine::Target {
  void OnFailed(const EventData*) { ++failures; }
  int failures = 0;
};

// A desktop has no such services, and every screen hears so.
TEST(DesktopServicesTest, SayThatTheyAreNotThere) {
  tests::Harness game;
  wire::DeepLinkPayload referral{.expiry = YRTime::UnixTimeNow() + 600,
                                 .userID = "user-9",
                                 .type = wire::DeepLinkType::Referral};
  game.world.phone->startLink = wire::WriteShareLink("https://example.org/invite", referral);
  Screen screen;
  Listen("rewarded-ad-load-failed", &screen, &Screen::OnFailed);
  Listen("interstitial-ad-load-failed", &screen, &Screen::OnFailed);
  AdsManager::Instance()->Initialize();
  MobileServicesManager::Instance()->Initialize();
  DeepLinkManager::Instance()->Initialize();
  SupportManager::Instance()->Initialize();
  game.Run(0.1f);
  EXPECT_EQ(screen.failures, 2);
  AdsManager::Instance()->ShowRewardedAd();
  game.Run(0.1f);
  // Two failures follow Initialize and two more the single ShowRewardedAd call, as the counter
  // takes both events.
  EXPECT_EQ(screen.failures, 4);
  EXPECT_FALSE(MobileServicesManager::Instance()->ShouldBypassFbAuth());
  EXPECT_EQ(MobileServicesManager::Instance()->GetToken(), "");
  // The link of the command line is read all the same.
  EXPECT_EQ(YRPlayerPrefs::GetString(Prefs::DeepLinkReferrer), "user-9");
}

}  // namespace
}  // namespace game
