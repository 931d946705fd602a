/*
 * Keeps a rewarded and an interstitial ad loaded for the game's screens, gives callers
 * interstitials of their own, and runs the banner. Request makes an ad, Watch ties its notices to
 * the On... methods, and those update the Kind before they raise its event on the bus. A closed ad
 * is replaced at once while the phone is online, so the cycle goes on by itself. When a rewarded
 * ad fails to load and somebody waits for it, the interstitial is tried instead.
 */
#include "services/ads_manager.h"

#include "engine/phone.h"
#include "engine/phone/ads.h"
#include "engine/phone/attribution.h"
#include "engine/phone/mobile_backend.h"
#include "engine/phone/reachability.h"
#include "engine/settings.h"
#include "foundation/event_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/rewarded_ads_listener.h"
#include "foundation/singleton_steps.h"
#include "net/network.h"

namespace game {

template class Singleton<AdsManager>;

namespace {

// Screens that are lower than this have no room for a banner, in pixels and in height by width.
constexpr float kLeastBannerHeight = 1200;
constexpr float kLeastBannerRatio = 1.8f;

bool IsOnline() { return ThePhone().reachability->IsReachable() || Network::IsConnected(); }

const Hearer showRewardedAd(rewardedAdWanted, [] {
  if (!Network::IsConnected()) return FloatMessage("NO_INTERNET");
  The<AdsManager>().ShowRewardedAd();
});

}  // namespace

AdsManager::AdsManager() = default;
AdsManager::~AdsManager() = default;

void AdsManager::Initialize() {
  // These two lines run on every call, so a load that never answered no longer blocks Request,
  // which can then replace that ad.
  rewarded_.loading = false;
  interstitial_.loading = false;
  if (initialized_) return;
  initialized_ = true;
  rewarded_.unitId = settings::Get("ads_rewarded_unit");
  interstitial_.unitId = settings::Get("ads_interstitial_unit");
  bannerUnitId_ = settings::Get("ads_banner_unit");
  ThePhone().ads->Initialize({*this, [this] {
                                RequestRewardBasedVideo();
                                RequestInterstitialAd();
                              }});
}

// --- Ads that fill the screen ---

void AdsManager::RequestRewardBasedVideo() { Request(rewarded_); }

void AdsManager::RequestInterstitialAd() { Request(interstitial_); }

void AdsManager::ShowRewardedAd() {
  if (CanShow(rewarded_)) return rewarded_.ad->Show();
  // Whoever still waits for it hears how this ends, and says so.
  if (rewarded_.loading) return;
  // Set before the request, because OnLoadFailed reads it to decide on the interstitial. While a
  // load is already under way, the flag stays as it was.
  shouldShowInterstitial_ = true;
  RequestRewardBasedVideo();
}

void AdsManager::ShowInterstitialAd() {
  if (CanShow(interstitial_)) return interstitial_.ad->Show();
  if (!interstitial_.loading) RequestInterstitialAd();
}

bool AdsManager::CanShow(const Kind& kind) const {
  return kind.ad && (kind.available || kind.ad->IsLoaded());
}

void AdsManager::Request(Kind& kind) {
  if (!initialized_) return Initialize();
  if (kind.loading || CanShow(kind)) return;
  // Set before Load, so that a failure reported from within Load can clear it again. Set
  // afterwards, it would block later requests.
  kind.loading = true;
  Ads& ads = *ThePhone().ads;
  kind.ad = &kind == &rewarded_ ? ads.MakeRewarded(kind.unitId) : ads.MakeInterstitial(kind.unitId);
  Watch(kind);
  kind.ad->Load();
}

void AdsManager::Watch(Kind& kind) {
  Ad& ad = *kind.ad;
  ad.loaded.Listen(*this, [this, &kind] { OnLoaded(kind); });
  ad.failedToLoad.Listen(*this, [this, &kind] { OnLoadFailed(kind); });
  ad.opening.Listen(*this, [this, &kind] { OnOpening(kind); });
  ad.closed.Listen(*this, [this, &kind] { OnClosed(kind); });
  ad.rewardEarned.Listen(*this, [&kind] { Raise(kind.name + "-reward-earned"); });
  ad.paid.Listen(*this, [this, &kind](const AdRevenue& revenue) {
    ReportRevenue(*kind.ad, kind.unitId, revenue);
  });
}

void AdsManager::StopWatching(Ad& ad) {
  for (auto* notice : {&ad.loaded, &ad.failedToLoad, &ad.opening, &ad.closed, &ad.rewardEarned}) {
    notice->Ignore(*this);
  }
  ad.paid.Ignore(*this);
}

// An ad is loaded once. Said again after it was shown, it would count as a fresh one.
void AdsManager::HearNoMoreOfLoading(Ad& ad) {
  ad.loaded.Ignore(*this);
  ad.failedToLoad.Ignore(*this);
}

void AdsManager::OnLoaded(Kind& kind) {
  HearNoMoreOfLoading(*kind.ad);
  kind.loading = false;
  // Set before the event, so a screen that answers it with ShowRewardedAd or ShowInterstitialAd
  // finds the ad ready.
  kind.available = true;
  Raise(kind.name + "-loaded");
}

void AdsManager::OnLoadFailed(Kind& kind) {
  StopWatching(*kind.ad);
  kind.loading = false;
  Raise(kind.name + "-load-failed");
  // Read after the event, so a listener can still call this off with AwaitRewardedAd(false). If no
  // interstitial is loaded either, this merely starts to load one.
  if (&kind == &rewarded_ && shouldShowInterstitial_) ShowInterstitialAd();
}

void AdsManager::OnOpening(Kind& kind) {
  HearNoMoreOfLoading(*kind.ad);
  kind.loading = false;
  kind.available = false;
  Raise(kind.name + "-opening");
}

void AdsManager::OnClosed(Kind& kind) {
  // The order matters: Request may put a new ad into kind.ad, and StopWatching must reach the old
  // one. Offline nothing is requested, and a later call has to start the load.
  StopWatching(*kind.ad);
  if (IsOnline()) {
    if (&kind == &rewarded_) shouldShowInterstitial_ = false;
    Request(kind);
  }
  Raise(kind.name + "-closed");
}

// --- An interstitial of the caller ---

Ref<Ad> AdsManager::CreateInterstitialAd(std::function<void(Ad&)> onAdLoaded,
                                         AdAction onAdFailedToLoad, AdAction onAdOpened,
                                         AdAction onAdClosed) {
  std::string unitId = settings::Get("ads_interstitial_unit");
  // The vector may move its pointers as it grows, but the Ad itself stays where it is, so the
  // captured reference holds until DestroyOwnAd.
  Ad& ad = *ownAds_.emplace_back(ThePhone().ads->MakeInterstitial(unitId));
  auto end = [this, &ad](const AdAction& action) {
    DestroyOwnAd(&ad);
    if (action) action();
  };
  ad.loaded.Listen(*this, [this, &ad, onAdLoaded] {
    HearNoMoreOfLoading(ad);
    if (onAdLoaded) onAdLoaded(ad);
  });
  ad.failedToLoad.Listen(*this, [end, onAdFailedToLoad] { end(onAdFailedToLoad); });
  ad.opening.Listen(*this, [onAdOpened] {
    if (onAdOpened) onAdOpened();
  });
  ad.closed.Listen(*this, [end, onAdClosed] { end(onAdClosed); });
  ad.Load();
  return ad;
}

void AdsManager::DestroyOwnAd(const Ad* ad) {
  std::erase_if(ownAds_, [&](const auto& each) { return each.get() == ad; });
}

// --- The banner ---

void AdsManager::RequestBanner() {
  Vec2 screen = World::Current()->ScreenPixels();
  // Both limits must be met: 1080 by 1920 gives 1.78 and gets no banner, 1080 by 2400 gives 2.22
  // and does. On refusal a banner that already exists is left as it is.
  if (screen.y < kLeastBannerHeight || screen.y / screen.x < kLeastBannerRatio) return;
  DestroyBanner();
  banner_ = ThePhone().ads->MakeBanner(bannerUnitId_);
  banner_->paid.Listen(
      *this, [this](const AdRevenue& revenue) { ReportRevenue(*banner_, bannerUnitId_, revenue); });
  banner_->loaded.Listen(*this, [this] { MakeRoom(true); });
  banner_->Load();
}

void AdsManager::DestroyBanner() {
  MakeRoom(false);
  banner_.reset();
}

void AdsManager::ShowBanner() {
  if (!banner_) return;
  banner_->Show();
  MakeRoom(banner_->IsLoaded());
}

void AdsManager::HideBanner() {
  if (banner_) banner_->Hide();
  MakeRoom(false);
}

// Screens keep clear of the banner as they do of the system's own bars.
void AdsManager::MakeRoom(bool shown) {
  constexpr float kBannerHeight = 128;
  // The height is added to what is covered already, so a repeated call would count it twice: 128,
  // then 256.
  if (shown == hasRoom_) return;
  hasRoom_ = shown;
  Edges covered = World::Current()->Covered();
  covered.bottom += shown ? kBannerHeight : -kBannerHeight;
  World::Current()->SetCovered(covered);
}

void AdsManager::ReportRevenue(Ad& ad, const std::string& unitId, const AdRevenue& revenue) {
  // Micros are millionths of the currency unit: 1,250,000 becomes 1.25 for attribution, while the
  // backend gets the raw number.
  double amount = static_cast<double>(revenue.micros) / 1'000'000;
  ThePhone().attribution->TrackAdRevenue("admob_sdk", amount, revenue.currency);
  ThePhone().backend->LogEvent("paid_ad_impression", {{"valuemicros", revenue.micros},
                                                      {"currency", revenue.currency},
                                                      {"precision", revenue.precision},
                                                      {"adunitid", unitId},
                                                      {"network", ad.NetworkName()}});
}

}  // namespace game
