/*
 * Offers a loser some gems or coins back for watching an ad. Offer resets the previous round and
 * shows the button, ShowAd asks for the ad, and OnAdEnded decides whether to request the reward.
 * The payment can show up in two ways: as an answer in OnRewardsReceived, or as a balance that has
 * grown, which ShowPaid recognises. Both end in the reward display of the enclosing
 * MatchingResult.
 */
#include "play/matching/game_end_ad.h"

#include "account/config_manager.h"
#include "account/user_data.h"
#include "engine/component_type.h"
#include "engine/tween.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/number_formatter.h"
#include "net/network.h"
#include "play/matching/matching_result.h"
#include "table/game_manager.h"
#include "wire/account/ad_rules.h"
#include "wire/economy/ad_reward.h"
#include "wire/economy/reward_config.h"
#include "wire/table/game_result.h"

namespace game {
namespace {

const Components<GameEndAd> components;

bool MayRecoverGems(const UserData& user) {
  const auto* experiment = user.experimentData.Get("GRC");
  const auto& rule = The<ConfigManager>().GetMultipleAdsRewardConfig().recoverGemsFromAds;
  // Every condition must hold, and the pointers are tested before they are read: without an
  // experiment value or a rule there are no gems.
  return user.gemsRecoveryAdsEnabled && experiment && *experiment == 1 && rule &&
         user.xp >= rule->minXP;
}

}  // namespace

void GameEndAd::OnCreated() {
  ListenWhileShown("game-end-ad-reward", this, &GameEndAd::OnRewardsReceived);
}

void GameEndAd::Offer(bool hasLost, const wire::GameEnd& end, int bet) {
  // Everything from the last game is cleared before hasLost is looked at, so a winner does not
  // keep an old offer.
  adBtn->SetActive(false);
  spinner->SetActive(false);
  ad_.Forget();
  The<GameManager>().winBack.End();
  betAmount_ = bet;
  roomSummary_ = end.roomSummary;
  if (!hasLost) return;
  // Gems go first. If there are some but the player may not recover them, coins are offered
  // instead, provided there is at least 1.
  if (end.recoveryGems >= 1 && MayRecoverGems(CurrentUser())) {
    ShowButton("RECOVER_GEMS", "EARN_MSG_GEMS", "10", end.recoveryGems, "gem_pile");
  } else if (end.recoveryCoins >= 1) {
    ShowButton("RECOVER_COINS", "EARN_MSG_COINS", "2000", end.recoveryCoins, "coin_pile");
  }
}

void GameEndAd::ShowButton(const char* recoverTag, const char* earnTag, const char* sample,
                           int amount, const char* picture) {
  recover_msg->SetTag(recoverTag);
  earn_msg->SetText(Localized(earnTag, sample, NumberFormatter::ToSimpleK(amount)));
  stack->SetSprite("Sprites/currency/" + std::string(picture));
  adBtn->SetActive(true);
  // Starts at nothing, so the button stays unseen during the second of waiting and then pops
  // slightly past its full size.
  adBtn->SetScale(0);
  Sequence().Wait(1).Append(ScaleTo(*adBtn, 1.05f, 0.3f)).Append(ScaleTo(*adBtn, 1, 0.02f));
}

void GameEndAd::ShowAd() {
  Click();
  if (!Network::IsConnected()) return FloatMessage("NO_INTERNET");
  // Out of reach while the ad is pending, so it cannot be asked for twice.
  adBtn->SetActive(false);
  spinner->SetActive(true);
  ad_.Ask([this](AdEnd end) { OnAdEnded(end); });
}

void GameEndAd::OnAdEnded(AdEnd end) {
  // Somebody with next to nothing gets it without an ad.
  bool isPoor = CurrentUser().gold < The<ConfigManager>().GetGameEndAdRewardConfig().minRewardNoAd;
  if (end == AdEnd::kEarned || (end == AdEnd::kNone && isPoor)) {
    return RequestGameEndRewards();
  }
  // The button returns only after an ad that was closed early. With any other end that brings no
  // reward, both button and spinner stay hidden.
  adBtn->SetActive(end == AdEnd::kClosed);
  spinner->SetActive(false);
}

void GameEndAd::RequestGameEndRewards() {
  wire::GetGameEndAdRewardMessage request;
  request.RouterHeader = "us";
  request.PayloadURI = "GGEAR";
  request.Payload = wire::GetGameEndAdReward{.betAmount = betAmount_, .roomSummary = roomSummary_};
  // The outer function sends the request and notes both balances; the one it returns compares them
  // with the current ones. Gold going from 100 to 2100 calls ShowPaid with 2000 and 0. The request
  // is copied in, and the Ref makes the check answer false once this component is gone.
  The<GameManager>().winBack.Begin([request, result = Ref<GameEndAd>(this)] {
    Network::SendMessageToRouter(request);
    return [result, gold = CurrentUser().gold, gems = CurrentUser().gems] {
      return result && result->ShowPaid(CurrentUser().gold - gold, CurrentUser().gems - gems);
    };
  });
}

bool GameEndAd::ShowPaid(int64_t gold, int64_t gems) {
  // No growth in either balance means not paid yet, and false says so.
  if (gold <= 0 && gems <= 0) return false;
  spinner->SetActive(false);
  // Gems are shown if both have grown. The last value is the gems before the payment: 15 now with
  // 5 gained gives 10.
  Owner().GetInParents<MatchingResult>()->ShowReward(gems > 0, int(gems > 0 ? gems : gold),
                                                     int(CurrentUser().gems - gems));
  return true;
}

void GameEndAd::OnRewardsReceived(const EventDataGameEndAdRewardAck& answer) {
  adBtn->SetActive(false);
  spinner->SetActive(false);
  const wire::GameEndAdRewardAck* reward = answer.gameEndAdRewardAck;
  // No answer or an error code only brings a message; the button stays hidden.
  if (!reward || reward->errorCode != 0) {
    return FloatMessage("ERROR_OCCURED");
  }
  Owner().GetInParents<MatchingResult>()->ShowReward(reward->type == "gems", reward->value,
                                                     int(CurrentUser().gems));
}

}  // namespace game
