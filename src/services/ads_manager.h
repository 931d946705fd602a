#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "foundation/singleton.h"

namespace engine {
class Ad;
struct AdRevenue;
}  // namespace engine

namespace game {

// The one owner of the ad network. Screens ask for ads and hear on the bus what becomes of them:
// "rewarded-ad-loaded", "-load-failed", "-opening", "-reward-earned" and "-closed", and the same
// without the reward for "interstitial-ad-...".
class AdsManager : public Singleton<AdsManager> {
 public:
  AdsManager();
  ~AdsManager() override;

  // The first call starts the network, which then loads the first ads. Later ones give up loads
  // that never ended.
  void Initialize();

  // Both load an ad unless there is one.
  void RequestRewardBasedVideo();
  void RequestInterstitialAd();
  // Shows the ad that is loaded; without one it starts to load one, and the screen asks again.
  // Where no rewarded ad can be loaded, an interstitial is shown instead.
  void ShowRewardedAd();
  void ShowInterstitialAd();
  // Whether somebody still waits for a rewarded ad; else nothing comes in its place.
  void AwaitRewardedAd(bool isAwaited) { shouldShowInterstitial_ = isAwaited; }

  // An ad of its own, of which the bus hears nothing. Showing it once it is loaded is the caller's
  // business. It ends when it could not be loaded or was closed.
  using AdAction = std::function<void()>;
  Ref<Ad> CreateInterstitialAd(std::function<void(Ad&)> onAdLoaded, AdAction onAdFailedToLoad,
                               AdAction onAdOpened, AdAction onAdClosed);

  // At the lower edge, on tall screens only.
  void RequestBanner();
  void DestroyBanner();
  void ShowBanner();
  void HideBanner();

 private:
  // A kind of ad that fills the screen: its current ad, and how far that has come.
  struct Kind {
    std::string name;  // in its events
    std::string unitId;
    std::unique_ptr<Ad> ad;
    bool loading = false;
    bool available = false;
  };

  void Request(Kind& kind);
  void Watch(Kind& kind);
  void StopWatching(Ad& ad);
  void HearNoMoreOfLoading(Ad& ad);
  bool CanShow(const Kind& kind) const;
  void OnLoaded(Kind& kind);
  void OnLoadFailed(Kind& kind);
  void OnOpening(Kind& kind);
  void OnClosed(Kind& kind);
  void MakeRoom(bool shown);
  void ReportRevenue(Ad& ad, const std::string& unitId, const AdRevenue& revenue);
  void DestroyOwnAd(const Ad* ad);

  bool initialized_ = false;
  Kind rewarded_{.name = "rewarded-ad"};
  Kind interstitial_{.name = "interstitial-ad"};
  // Somebody wanted to see a rewarded ad while there was none.
  bool shouldShowInterstitial_ = false;
  std::string bannerUnitId_;
  std::unique_ptr<Ad> banner_;
  bool hasRoom_ = false;                     // the banner has
  std::vector<std::unique_ptr<Ad>> ownAds_;  // of CreateInterstitialAd
};

}  // namespace game
