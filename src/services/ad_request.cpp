/*
 * Gets an ad shown for each Ask and reports the end through a callback. A rewarded ad is tried
 * first, and an interstitial one may replace it once the rewarded one failed to load. Ask stores
 * the callback, End and Forget clear it, and the load handlers check IsWaiting before they act.
 */
#include "services/ad_request.h"

#include <utility>

#include "foundation/event_manager.h"
#include "foundation/modal_manager.h"
#include "services/ads_manager.h"

namespace game {

void AdRequest::Hear() {
  // Listens once however often Ask is called, or one event would run its handler several times.
  if (std::exchange(isHearing_, true)) return;
  constexpr std::pair<const char*, void (AdRequest::*)()> kSteps[] = {
      {"rewarded-ad-loaded", &AdRequest::OnLoaded},
      {"rewarded-ad-load-failed", &AdRequest::OnLoadFailed},
      {"rewarded-ad-opening", &AdRequest::OnOpening},
      {"rewarded-ad-reward-earned", &AdRequest::OnEarned},
      {"rewarded-ad-closed", &AdRequest::OnClosed},
      {"interstitial-ad-loaded", &AdRequest::OnOtherLoaded},
      {"interstitial-ad-load-failed", &AdRequest::OnOtherFailed},
      {"interstitial-ad-opening", &AdRequest::OnOpening},
      {"interstitial-ad-closed", &AdRequest::OnOtherClosed},
  };
  for (const auto& [event, step] : kSteps) Listen(event, this, step);
}

void AdRequest::Ask(std::function<void(AdEnd)> ended) {
  Hear();
  // The callback and the flags are set before the ad is requested, so that its events meet a
  // request that is ready.
  ended_ = std::move(ended);
  isShown_ = isEarned_ = noRewarded_ = false;
  The<AdsManager>().ShowRewardedAd();
}

void AdRequest::Forget() {
  // Drops the callback without calling it, and leaves the ads manager alone when no request was
  // open.
  if (std::exchange(ended_, nullptr)) The<AdsManager>().AwaitRewardedAd(false);
}

void AdRequest::OnLoadFailed() {
  noRewarded_ = IsWaiting();
  // Another screen that was left meanwhile has called it off.
  if (noRewarded_) The<AdsManager>().AwaitRewardedAd(true);
}

void AdRequest::OnLoaded() {
  // A load that comes after an ad was shown must not start another.
  if (IsWaiting() && !isShown_) The<AdsManager>().ShowRewardedAd();
}

void AdRequest::OnOtherLoaded() {
  // Waits for the rewarded ad to fail, so an interstitial that loads early does not take its
  // place.
  if (IsWaiting() && !isShown_ && noRewarded_) The<AdsManager>().ShowInterstitialAd();
}

void AdRequest::OnOtherFailed() {
  if (!IsWaiting() || isShown_ || !noRewarded_) return;
  FloatMessage("NO_ADS");
  End(AdEnd::kNone);
}

// A further call finds no callback and does nothing, so a request is reported at most once.
void AdRequest::End(AdEnd end) {
  // It may ask for the next one.
  if (auto ended = std::exchange(ended_, nullptr)) ended(end);
}

}  // namespace game
