/*
 * Offers a player who lost a game some of the loss back for watching an ad. Offer decides on gems
 * or coins, ShowAd asks for the ad, and the ad events lead on to a request to the server, whose
 * answer goes to the MatchingResult. Two flags carry the state: waitingForAd_ means that an ad is
 * to open as soon as one has loaded, and isWanted_ that a reward is still to be requested.
 */
#include "lobby/matching/game_end_ad.h"

#include "account/config_manager.h"
#include "account/user_data.h"
#include "engine/component_type.h"
#include "engine/tween.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/number_formatter.h"
#include "lobby/matching/matching_result.h"
#include "net/network.h"
#include "services/ads_manager.h"
#include "wire/account/ad_rules.h"
#include "wire/economy/ad_reward.h"
#include "wire/economy/reward_config.h"
#include "wire/table/game_result.h"

namespace game {
namespace {

const Components<GameEndAd> components;

constexpr const char* kRequest = "reward";

// A missing experiment entry or a missing rule counts as no. The rule is tested before its minimum
// is read, so the order of the conditions matters.
bool MayRecoverGems(const UserData& user) {
  const auto* experiment = user.experimentData.Get("GRC");
  const auto& rule = The<ConfigManager>().GetMultipleAdsRewardConfig().recoverGemsFromAds;
  return user.gemsRecoveryAdsEnabled && experiment && *experiment == 1 && rule &&
         user.xp >= rule->minXP;
}

}  // namespace

void GameEndAd::OnCreated() {
  ListenWhileShown("rewarded-ad-loaded", this, &GameEndAd::OnRewardedAdLoaded);
  ListenWhileShown("rewarded-ad-opening", this, &GameEndAd::OnAdOpening);
  ListenWhileShown("rewarded-ad-closed", this, &GameEndAd::OnRewardedAdClosed);
  ListenWhileShown("rewarded-ad-reward-earned", this, &GameEndAd::InvokeRequestReward);
  ListenWhileShown("interstitial-ad-loaded", this, &GameEndAd::OnInterstitialAdLoaded);
  ListenWhileShown("interstitial-ad-load-failed", this, &GameEndAd::OnNoAd);
  ListenWhileShown("interstitial-ad-opening", this, &GameEndAd::OnAdOpening);
  ListenWhileShown("interstitial-ad-closed", this, &GameEndAd::OnInterstitialAdClosed);
  ListenWhileShown("game-end-ad-reward", this, &GameEndAd::OnRewardsReceived);
}

void GameEndAd::Offer(bool hasLost, const wire::GameEnd& end, int bet) {
  adBtn->SetActive(false);
  spinner->SetActive(false);
  // Forgets an earlier offer, so that ad events still to come from it neither open an ad nor
  // request a reward.
  isWanted_ = waitingForAd_ = false;
  betAmount_ = bet;
  roomSummary_ = end.roomSummary;
  if (!hasLost) return;
  // Gems go first, but a player who may not recover them falls through to coins: with 5 gems and
  // 500 coins to recover, the offer is then 500 coins. Below 1 of either, the button stays hidden.
  if (end.recoveryGems >= 1 && MayRecoverGems(CurrentUser())) {
    ShowButton("RECOVER_GEMS", "EARN_MSG_GEMS", "10", end.recoveryGems, "gem_pile");
  } else if (end.recoveryCoins >= 1) {
    ShowButton("RECOVER_COINS", "EARN_MSG_COINS", "2000", end.recoveryCoins, "coin_pile");
  }
}

void GameEndAd::ShowButton(const char* recoverTag, const char* earnTag, const char* sample,
                           int amount, const char* picture) {
  recover_msg->SetTag(recoverTag);
  earn_msg->SetText(
      The<LocaleManager>().GetLocaleString(earnTag, sample, NumberFormatter::ToSimpleK(amount)));
  stack->SetSprite("Sprites/currency/" + std::string(picture));
  adBtn->SetActive(true);
  // Starts at nothing, so the button stays unseen during the wait of a second, then grows slightly
  // too large and settles.
  adBtn->SetScale(0);
  Sequence().Wait(1).Append(ScaleTo(*adBtn, 1.05f, 0.3f)).Append(ScaleTo(*adBtn, 1, 0.02f));
}

void GameEndAd::ShowAd() {
  The<AudioManager>().PlayEffect("click");
  if (!Network::IsConnected()) return The<ModalManager>().OpenFloatMessage("NO_INTERNET");
  adBtn->SetActive(false);
  spinner->SetActive(true);
  // Set before the call below, so that the handlers already find the flags if an event comes
  // during it.
  isWanted_ = waitingForAd_ = true;
  The<AdsManager>().ShowRewardedAd();
}

void GameEndAd::OnRewardedAdLoaded() {
  // The exchange clears the flag while testing it, so one tap opens one ad, and ads that load
  // without a tap do not open.
  if (std::exchange(waitingForAd_, false)) The<AdsManager>().ShowRewardedAd();
}

void GameEndAd::OnInterstitialAdLoaded() {
  if (std::exchange(waitingForAd_, false)) The<AdsManager>().ShowInterstitialAd();
}

void GameEndAd::OnRewardedAdClosed() {
  // Once the request is sent isWanted_ is false, and the spinner stays until the answer. Otherwise
  // the button comes back for another try.
  if (!isWanted_) return;
  waitingForAd_ = false;
  adBtn->SetActive(true);
  spinner->SetActive(false);
}

void GameEndAd::OnInterstitialAdClosed() {
  waitingForAd_ = false;
  InvokeRequestReward();
}

void GameEndAd::OnNoAd() {
  // A failed load that no tap is waiting for brings no message.
  if (!std::exchange(waitingForAd_, false)) return;
  The<ModalManager>().OpenFloatMessage("NO_ADS");
  spinner->SetActive(false);
  // Somebody with next to nothing gets it without an ad.
  if (CurrentUser().gold < The<ConfigManager>().GetGameEndAdRewardConfig().minRewardNoAd) {
    InvokeRequestReward();
  }
}

void GameEndAd::InvokeRequestReward() {
  // Several events can lead here for one ad. A request that is sent already, or still being tried,
  // is not started again.
  if (isWanted_ && !IsRepeating(kRequest)) {
    Repeat(kRequest, 0, 1, [this] { RequestGameEndRewards(); });
  }
}

void GameEndAd::RequestGameEndRewards() {
  // Leaves the repeat running, so the request is tried again each second until there is a
  // connection.
  if (!Network::IsConnected()) return;
  wire::GetGameEndAdRewardMessage request;
  request.RouterHeader = "us";
  request.PayloadURI = "GGEAR";
  request.Payload = wire::GetGameEndAdReward{.betAmount = betAmount_, .roomSummary = roomSummary_};
  Network::SendMessageToRouter(request);
  // Together with the cancelled repeat this ends the matter: a later closing event finds nothing
  // wanted and sends no second request.
  isWanted_ = false;
  CancelRepeat(kRequest);
}

void GameEndAd::OnRewardsReceived(const EventDataGameEndAdRewardAck& answer) {
  adBtn->SetActive(false);
  spinner->SetActive(false);
  const wire::GameEndAdRewardAck* reward = answer.gameEndAdRewardAck;
  if (!reward || reward->errorCode != 0) {
    return The<ModalManager>().OpenFloatMessage("ERROR_OCCURED");
  }
  // Needs a MatchingResult above this object. Any type other than "gems" is shown as coins or
  // whatever false stands for there.
  Owner().GetInParents<MatchingResult>()->ShowReward(reward->type == "gems", reward->value);
}

}  // namespace game
