/*
 * Connects a component to the interstitial events on the bus through one table, which starting and
 * stopping both walk, so they cover the same events. A request to show goes to AdsManager, which
 * may merely begin to load; the subclass then has to ask again.
 */
#include "services/interstitial_ads_listener.h"

#include "foundation/event_manager.h"
#include "foundation/modal_manager.h"
#include "net/network.h"
#include "services/ads_manager.h"

namespace game {
namespace {

// The handlers are virtual, so a call through the pointer reaches the override of the subclass.
struct Subscription {
  const char* event;
  void (InterstitialAdsListener::*handler)(const EventData*);
};
constexpr Subscription kSubscriptions[] = {
    {"interstitial-ad-loaded", &InterstitialAdsListener::OnInterstitialAdLoaded},
    {"interstitial-ad-load-failed", &InterstitialAdsListener::OnInterstitialAdLoadFailed},
    {"interstitial-ad-opening", &InterstitialAdsListener::OnInterstitialAdOpening},
    {"interstitial-ad-closed", &InterstitialAdsListener::OnInterstitialAdClosed},
};

}  // namespace

void InterstitialAdsListener::StartInterstitialAdListener() {
  for (const auto& [event, handler] : kSubscriptions) Listen(event, this, handler);
}

void InterstitialAdsListener::StopInterstitialAdListener() {
  for (const auto& [event, handler] : kSubscriptions) StopListening(event, this, handler);
}

void InterstitialAdsListener::ShowInterstitialAd() {
  if (Network::IsConnected()) {
    The<AdsManager>().ShowInterstitialAd();
  } else {
    FloatMessage("NO_INTERNET");
  }
}

}  // namespace game
