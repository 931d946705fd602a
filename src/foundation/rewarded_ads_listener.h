#pragma once

#include "engine/component.h"
#include "foundation/moment.h"

namespace game {

using namespace engine;

struct EventData;

// Somebody wants to see a rewarded ad. services/ has them.
inline constinit Moment<> rewardedAdWanted;

// Tells a dialog how rewarded ads go, from StartRewardedAdListener on. None needs it at present:
// those that reward an ad use `AdRequest` (services/ad_request.h), which also takes other kinds.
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
