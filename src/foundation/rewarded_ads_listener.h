#pragma once

#include "engine/component.h"
#include "foundation/moment.h"

namespace game {

using namespace engine;

struct EventData;

// Somebody wants to see a rewarded ad. services/ has them.
inline constinit Moment<> rewardedAdWanted;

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
  virtual void ShowRewardedVideoAd() { rewardedAdWanted(); }

  void StartRewardedAdListener();
  void StopRewardedAdListener();
};

}  // namespace game
