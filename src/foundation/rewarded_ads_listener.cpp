/*
 * Starting and stopping walk the same table, so a subscription can't be left behind by one of
 * them. The handlers are virtual, and a call through a member pointer still reaches the override
 * of the derived dialog.
 */
#include "foundation/rewarded_ads_listener.h"

#include "foundation/event_manager.h"

namespace game {
namespace {

struct Subscription {
  const char* event;
  void (RewardedAdsListener::*handler)(const EventData*);
};
// A row added here is both subscribed and unsubscribed without further changes.
constexpr Subscription kSubscriptions[] = {
    {"rewarded-ad-loaded", &RewardedAdsListener::OnAdLoaded},
    {"rewarded-ad-load-failed", &RewardedAdsListener::OnAdLoadFailed},
    {"rewarded-ad-opening", &RewardedAdsListener::OnRewardedAdOpening},
    {"rewarded-ad-closed", &RewardedAdsListener::OnRewardedAdClosed},
    {"rewarded-ad-reward-earned", &RewardedAdsListener::OnRewardEarned},
};

}  // namespace

void RewardedAdsListener::StartRewardedAdListener() {
  for (const auto& [event, handler] : kSubscriptions) Listen(event, this, handler);
}

void RewardedAdsListener::StopRewardedAdListener() {
  for (const auto& [event, handler] : kSubscriptions) StopListening(event, this, handler);
}

}  // namespace game
