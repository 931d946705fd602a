#pragma once

#include "engine/component.h"

namespace game {

using namespace engine;

struct EventData;

// The base of everything that wants to know how a rewarded ad went. Nothing is heard before
// StartRewardedAdListener.
class RewardedAdsListener : public Component {
 public:
  virtual void OnAdLoaded(const EventData*) {}
  virtual void OnAdLoadFailed(const EventData*) {}
  virtual void OnRewardedAdOpening(const EventData*) {}
  virtual void OnRewardedAdClosed(const EventData*) {}
  virtual void OnRewardEarned(const EventData*) {}
  // Without a connection to the server it tells the player so instead.
  virtual void ShowRewardedVideoAd();

  void StartRewardedAdListener();
  void StopRewardedAdListener();
};

}  // namespace game
