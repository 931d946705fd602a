/*
 * Drives the ads manager against a phone whose ad network is faked: a test raises an ad's notices
 * by hand, lets the game run, and then compares the events raised, the ads made and the counts of
 * loads and shows. The manager sits behind all of it, reached directly, through a listener
 * component or through an ad request of a screen. Rewarded and interstitial ads come only after
 * the network was initialized and has answered, so most tests begin with Start. The list of ads
 * made keeps its length when an ad is destroyed, which lets its size count creations.
 */
#include "services/ads_manager.h"

#include "engine/settings.h"
#include "services/ad_request.h"
#include "services/interstitial_ads_listener.h"
#include "tests/support/game/player.h"

namespace game {
namespace {

class AdsManagerTest : public LoggedIn {
 protected:
  AdsManagerTest() {
    // The last letter of a unit is the first letter of its kind, so a test can work out the
    // expected unit: "unit-" and the "r" of "rewarded" give "unit-r".
    settings::Set("ads_rewarded_unit", "unit-r");
    settings::Set("ads_interstitial_unit", "unit-i");
    settings::Set("ads_banner_unit", "unit-b");
    // Only these names turn up in Raised(), joined by ", ". Reading them also clears them, as the
    // loop over two kinds in the first test relies on.
    Hear({"rewarded-ad-loaded", "rewarded-ad-load-failed", "rewarded-ad-opening",
          "rewarded-ad-reward-earned", "rewarded-ad-closed", "interstitial-ad-loaded",
          "interstitial-ad-load-failed", "interstitial-ad-opening", "interstitial-ad-closed"});
  }
  // The network is ready, and has one ad of each kind under way.
  void Start() {
    ads.Initialize();
    // Answers the first request for initialization; at() throws if the manager never made one.
    phone.ads.initializing.at(0)();
    game.Run();
  }
  // The current ad of a kind.
  tests::FakeAd& Ad(std::string_view kind) {
    // Searches from the newest back and skips destroyed ads, whose references are empty. A
    // replacement is thus found before its predecessor, so call this again after an ad was closed.
    for (size_t i = phone.ads.made.size(); i-- > 0;) {
      auto& ad = phone.ads.made[i];
      if (ad && ad->kind == kind) return *ad;
    }
    throw std::runtime_error("no " + std::string(kind));
  }
  void Tell(tests::FakeAd& ad, std::initializer_list<Signal<> engine::Ad::*> notices) {
    // All notices are raised before the game runs once, so a repeated one arrives while the
    // manager has not yet dealt with the first.
    for (auto notice : notices) tests::FromAnotherThread([&] { ad.Raise(ad.*notice); });
    game.Run();
  }

  // Initialized before the constructor's body runs, so the units set there reach a manager that
  // already exists.
  AdsManager& ads = *AdsManager::Instance();
};
using engine::Ad;

TEST_F(AdsManagerTest, AnAdIsLoadedShownAndFollowedByTheNext) {
  Start();
  for (const char* kind : {"rewarded", "interstitial"}) {
    SCOPED_TRACE(kind);
    auto show = [&] { kind[0] == 'r' ? ads.ShowRewardedAd() : ads.ShowInterstitialAd(); };
    std::string event = std::string(kind) + "-ad-";
    Ref<tests::FakeAd> first = Ad(kind);
    EXPECT_EQ(first->unitId, std::string("unit-") + kind[0]);
    show();  // still loading
    EXPECT_EQ(first->shows, 0);
    Tell(*first, {&Ad::loaded});
    show();
    EXPECT_EQ(first->shows, 1);
    // Said once more after it was shown, it does not make a new ad of it.
    Tell(*first, {&Ad::opening, &Ad::loaded, &Ad::rewardEarned});
    // Two closings in one go must give one event and one successor. The reference to the old ad
    // empties, and Ad(kind) then finds the new one, loaded once.
    Tell(*first, {&Ad::closed, &Ad::closed});
    std::string reward = kind[0] == 'r' ? event + "reward-earned, " : "";
    EXPECT_EQ(Raised(), event + "loaded, " + event + "opening, " + reward + event + "closed");
    EXPECT_FALSE(first);
    EXPECT_EQ(Ad(kind).loads, 1);
  }
}

TEST_F(AdsManagerTest, WithoutARewardedAdAnInterstitialIsShown) {
  Start();
  Tell(Ad("interstitial"), {&Ad::loaded});
  ads.ShowRewardedAd();  // while one is loaded, that is no request
  // The request above came while this ad was still loading, so its failure brings no interstitial,
  // and failing twice raises one event.
  Tell(Ad("rewarded"), {&Ad::failedToLoad, &Ad::failedToLoad});
  EXPECT_EQ(Raised(), "interstitial-ad-loaded, rewarded-ad-load-failed");
  EXPECT_EQ(Ad("interstitial").shows, 0);
  ads.ShowRewardedAd();
  // Two ads from the start and one for this new request. When this third one fails, the
  // interstitial takes its place.
  EXPECT_EQ(phone.ads.made.size(), 3u);
  Tell(Ad("rewarded"), {&Ad::failedToLoad});
  EXPECT_EQ(Ad("interstitial").shows, 1);
  // Whoever has seen the film sees no other ad when the next film can't be had.
  ads.ShowRewardedAd();
  Tell(Ad("rewarded"), {&Ad::loaded, &Ad::opening, &Ad::closed});
  Tell(Ad("rewarded"), {&Ad::failedToLoad});
  EXPECT_EQ(Ad("interstitial").shows, 1);
}

TEST_F(AdsManagerTest, LoadsThatNeverEndAreGivenUpByTheNextStart) {
  ads.ShowRewardedAd();  // starts the network, which loads the ads
  ASSERT_EQ(phone.ads.initializing.size(), 1u);
  EXPECT_TRUE(phone.ads.made.empty());
  Start();
  // Start calls Initialize a second time, but a request that is still unanswered is not repeated.
  EXPECT_EQ(phone.ads.initializing.size(), 1u);
  Ref<tests::FakeAd> silent = Ad("rewarded");
  ads.ShowRewardedAd();
  EXPECT_EQ(phone.ads.made.size(), 2u);
  // Before this call, asking again left the silent ad alone and the count at 2. After it, the next
  // request makes a third ad and the silent one is gone.
  ads.Initialize();
  ads.ShowRewardedAd();
  EXPECT_EQ(phone.ads.made.size(), 3u);
  EXPECT_FALSE(silent);
}

TEST_F(AdsManagerTest, NothingIsLoadedOffline) {
  Start();
  Tell(Ad("rewarded"), {&Ad::loaded, &Ad::opening});
  phone.reachability.reachable = false;
  Network::standIn = nullptr;
  Tell(Ad("rewarded"), {&Ad::closed});
  // Closing normally makes a successor; here the count stays at the two ads of the start, while
  // the closing itself is still reported.
  EXPECT_EQ(phone.ads.made.size(), 2u);
  EXPECT_EQ(Raised(), "rewarded-ad-loaded, rewarded-ad-opening, rewarded-ad-closed");
}

TEST_F(AdsManagerTest, AnAdOfTheCallerStaysApart) {
  std::string told;
  // The callbacks are, in order, for loaded, failed, opened and closed. The first shows the ad at
  // once, so the test never calls Show itself.
  auto create = [&] {
    return ads.CreateInterstitialAd([&](engine::Ad& ad) { ad.Show(); }, [&] { told += "failed "; },
                                    [&] { told += "opened "; }, [&] { told += "closed "; });
  };
  Ref<engine::Ad> made = create();
  EXPECT_EQ(Ad("interstitial").loads, 1);
  // The second loading must not show the ad again, and a failure after loading is not passed on,
  // so "failed" is missing from the first half of the text below.
  Tell(Ad("interstitial"), {&Ad::loaded, &Ad::loaded, &Ad::failedToLoad, &Ad::opening});
  EXPECT_EQ(Ad("interstitial").shows, 1);
  Tell(Ad("interstitial"), {&Ad::closed, &Ad::closed});
  EXPECT_FALSE(made);
  made = create();
  Tell(Ad("interstitial"), {&Ad::failedToLoad, &Ad::closed});
  EXPECT_FALSE(made);
  EXPECT_EQ(told, "opened closed failed ");
  // The caller hears through the callbacks alone; none of the manager's own events is raised.
  EXPECT_EQ(Raised(), "");
}

TEST_F(AdsManagerTest, OnlyTallScreensHaveABanner) {
  Start();
  struct Case {
    Vec2 screen;
    bool hasBanner;
  };
  // Proportion alone does not decide: 500 by 1199 is about 2.4 times as high as wide, more than
  // the 2.17 of 1080 by 2340, and still gets no banner.
  for (auto [screen, hasBanner] :
       {Case{{1080, 1920}, false}, Case{{500, 1199}, false}, Case{{1080, 2340}, true}}) {
    game.world.SetScreenPixels(screen);
    ads.RequestBanner();
    // The start made two ads, so a third can only be the banner.
    EXPECT_EQ(phone.ads.made.size() == 3, hasBanner) << screen.y;
  }
  Ref<tests::FakeAd> first = Ad("banner");
  // A further request replaces the banner instead of adding one beside it.
  ads.RequestBanner();
  EXPECT_FALSE(first);
  // Screens keep clear of it while it is shown.
  EXPECT_EQ(game.world.Covered().bottom, 0);
  Ad("banner").Raise(Ad("banner").loaded);
  game.Run();
  EXPECT_GT(game.world.Covered().bottom, 0);
  ads.HideBanner();
  EXPECT_EQ(game.world.Covered().bottom, 0);
  Ad("banner").isLoaded = true;
  ads.ShowBanner();
  EXPECT_EQ(Ad("banner").hides, 1);
  EXPECT_EQ(Ad("banner").shows, 1);
  EXPECT_GT(game.world.Covered().bottom, 0);
  ads.DestroyBanner();
  EXPECT_FALSE(phone.ads.made.back());
  EXPECT_EQ(game.world.Covered().bottom, 0);
  // Nothing is expected afterwards: the two calls just have to get by without a banner.
  ads.ShowBanner();
  ads.HideBanner();
}

TEST_F(AdsManagerTest, PaidImpressionsAreReported) {
  Start();
  auto& ad = Ad("rewarded");
  // Raised directly because Tell takes only notices without a value. The amount is in millionths:
  // 2'500'000 becomes 2.5 for attribution, while the backend event has a parameter for micros.
  ad.Raise(ad.paid, AdRevenue{2'500'000, "EUR", "exact"});
  game.Run();
  ASSERT_EQ(phone.attribution.adRevenues.size(), 1u);
  EXPECT_EQ(phone.attribution.adRevenues[0].amount, 2.5);
  EXPECT_EQ(phone.attribution.adRevenues[0].currency, "EUR");
  ASSERT_EQ(phone.backend.events.size(), 1u);
  EXPECT_EQ(phone.backend.events[0].name, "paid_ad_impression");
  std::string names;
  for (const auto& parameter : phone.backend.events[0].parameters) names += parameter.name + " ";
  EXPECT_EQ(names, "valuemicros currency precision adunitid network ");
  // Index 3 is the ad unit, by the order of names checked just above.
  EXPECT_EQ(std::get<std::string>(phone.backend.events[0].parameters[3].value), "unit-r");
}

struct Handler : InterstitialAdsListener {
  void OnInterstitialAdLoadFailed(const EventData*) override { ++failures; }
  int failures = 0;
};

TEST_F(AdsManagerTest, AListenerHearsOfInterstitials) {
  auto& handler = game.world.AddRoot("Handler").Add<Handler>();
  handler.StartInterstitialAdListener();
  handler.ShowInterstitialAd();
  Start();
  Tell(Ad("interstitial"), {&Ad::failedToLoad});
  // From here on failures no longer reach the handler, so the second one leaves the count at 1.
  handler.StopInterstitialAdListener();
  handler.ShowInterstitialAd();
  Tell(Ad("interstitial"), {&Ad::failedToLoad});
  EXPECT_EQ(handler.failures, 1);

  Network::standIn = nullptr;
  size_t made = phone.ads.made.size();
  handler.ShowInterstitialAd();
  EXPECT_EQ(phone.ads.made.size(), made);
}

// However it is that a screen gets its ad, it hears once how it ended.
TEST_F(AdsManagerTest, AScreenAsksAndHearsTheEnd) {
  struct Step {
    const char* kind;
    Signal<> Ad::*notice;
  };
  // In the third road no reward notice comes, yet the end is kEarned: an interstitial watched in
  // place of the failed rewarded ad counts as much.
  const std::tuple<const char*, std::vector<Step>, AdEnd> roads[] = {
      {"watched",
       {{"rewarded", &Ad::loaded},
        {"rewarded", &Ad::opening},
        {"rewarded", &Ad::rewardEarned},
        {"rewarded", &Ad::closed}},
       AdEnd::kEarned},
      {"closed early",
       {{"rewarded", &Ad::loaded}, {"rewarded", &Ad::opening}, {"rewarded", &Ad::closed}},
       AdEnd::kClosed},
      {"another in its place",
       {{"interstitial", &Ad::loaded},
        {"rewarded", &Ad::failedToLoad},
        {"interstitial", &Ad::opening},
        {"interstitial", &Ad::closed}},
       AdEnd::kEarned},
      {"none at all",
       {{"rewarded", &Ad::failedToLoad}, {"interstitial", &Ad::failedToLoad}},
       AdEnd::kNone},
  };
  AdRequest request;  // asks again and again
  for (const auto& [name, steps, expected] : roads) {
    SCOPED_TRACE(name);
    // Starting anew and requesting both kinds gives every road ads to work with, whatever the road
    // before left behind.
    ads.Initialize();
    ads.RequestRewardBasedVideo();
    ads.RequestInterstitialAd();
    // True in the first round only, since destroyed ads keep their place in the list; the network
    // is answered once.
    if (phone.ads.made.empty()) phone.ads.initializing.at(0)();
    game.Run();
    std::vector<AdEnd> ends;
    request.Ask([&](AdEnd end) { ends.push_back(end); });
    for (const auto& [kind, notice] : steps) {
      // Checked before each step, so the end may come only with the last one: at the closing
      // rather than at the reward, and after both failures rather than the first.
      EXPECT_TRUE(ends.empty());
      Tell(Ad(kind), {notice});
    }
    EXPECT_EQ(ends, std::vector{expected});
  }
}

TEST_F(AdsManagerTest, NoAdComesOnceItsScreenWasLeft) {
  Start();
  Tell(Ad("interstitial"), {&Ad::loaded});
  // With this ad failed, the next Ask has to wait for a new one, which leaves time to leave the
  // screen.
  Tell(Ad("rewarded"), {&Ad::failedToLoad});
  AdRequest left, waiting;
  left.Ask([](AdEnd) {});
  left.Leave();
  Tell(Ad("rewarded"), {&Ad::failedToLoad});
  EXPECT_EQ(Ad("interstitial").shows, 0);

  waiting.Ask([](AdEnd) {});
  left.Ask([](AdEnd) {});
  // Leaving withdraws only this screen's wish. The other one still waits, so the failure now does
  // bring the interstitial.
  left.Leave();
  Tell(Ad("rewarded"), {&Ad::failedToLoad});
  EXPECT_EQ(Ad("interstitial").shows, 1);
}

}  // namespace
}  // namespace game
