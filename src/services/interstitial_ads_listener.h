#pragma once

#include "engine/component.h"

namespace game {

using namespace engine;

struct EventData;

// The base of everything that wants to know how an interstitial ad went. Nothing is heard before
// StartInterstitialAdListener.
class InterstitialAdsListener : public Component {
 public:
  virtual void OnInterstitialAdLoaded(const EventData*) {}
  virtual void OnInterstitialAdLoadFailed(const EventData*) {}
  virtual void OnInterstitialAdOpening(const EventData*) {}
  virtual void OnInterstitialAdClosed(const EventData*) {}
  // Without a connection to the server it tells the player so instead.
  virtual void ShowInterstitialAd();

  void StartInterstitialAdListener();
  void StopInterstitialAdListener();
};

}  // namespace game
