/*
 * Declares a modal that offers a row of films and pays a reward for watching them. The layer is
 * the side that holds the ad request and the claim; a button is told through Show which reward and
 * which of three states to present. Disabling the layer leaves the ad request.
 */
#pragma once

#include <vector>

#include "engine/image.h"
#include "engine/label.h"
#include "foundation/base_modal.h"
#include "foundation/claim.h"
#include "foundation/event_payloads.h"
#include "services/ad_request.h"

namespace wire {
// Show takes a pointer alone, so this header can do with the declaration.
struct AdReward;
}

namespace game {

// One film of the cinema and what it pays.
class RewardedAdsBtn : public Component {
 public:
  enum class State { kSeen, kNext, kLocked };
  // Without a reward nothing is known about this step.
  void Show(const wire::AdReward* reward, State state);
  void SetWaiting(bool isWaiting);
  void ShowAd();

 private:
  Ref<Image> picture;
  Ref<Label> rewardText;
  Ref<Object> lockIcon, spinner, collectButton, completed, goldBorder;

 public:
  static constexpr auto scene =
      Scene(Needs<&RewardedAdsBtn::picture>, Needs<&RewardedAdsBtn::rewardText>,
            Needs<&RewardedAdsBtn::lockIcon>, Needs<&RewardedAdsBtn::spinner>,
            Needs<&RewardedAdsBtn::collectButton>, Needs<&RewardedAdsBtn::completed>,
            Needs<&RewardedAdsBtn::goldBorder>, Tap<&RewardedAdsBtn::ShowAd>);
};

// The cinema: six advertisements, one after the other, each with a better reward.
class RewardedAdsLayer : public BaseModal {
 public:
  // RewardsPage subtracts the player's adNum from this to count the films left: with adNum at 4
  // two wait, and at 6 the cinema's card turns to its countdown.
  static constexpr int kAds = 6;

  void Initialize();
  void Watch();

  void OnCreated() override;
  void OnUpdate() override;
  void OnDisabled() override { ad_.Leave(); }

 private:
  void UpdateButtons();
  void OnRewardsReceived(const EventDataAdRewardAck& answer);

  std::vector<Ref<RewardedAdsBtn>> buttons;
  Ref<Object> exhaustedView, wallet;
  Ref<Label> timerText;

  AdRequest ad_;
  Claim claim_;

 public:
  static constexpr auto scene =
      Scene(Extends<BaseModal>, Needs<&RewardedAdsLayer::buttons>,
            Needs<&RewardedAdsLayer::exhaustedView>, Needs<&RewardedAdsLayer::wallet>,
            Needs<&RewardedAdsLayer::timerText>);
};

}  // namespace game
