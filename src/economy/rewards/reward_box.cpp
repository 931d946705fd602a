/*
 * Runs the meter of rewarded films, from the tap to the collected reward. Watch asks for a film,
 * and once it is earned claims the reward from the server. The answer reaches OnAdReward, which
 * grows the bar and reveals the card; CollectReward hides the card and draws the meter anew.
 * nextRewardPoint_ ties these steps together: ShowMeter sets it, and it must stay the same until
 * the reward is collected.
 */
#include "economy/rewards/reward_box.h"

#include <algorithm>

#include "account/config_manager.h"
#include "account/user_data.h"
#include "engine/component_type.h"
#include "engine/tween.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/number_formatter.h"
#include "net/network.h"
#include "wire/economy/ad_reward.h"
#include "wire/economy/reward_config.h"

namespace game {
namespace {

using wire::GameCurrencyType;

const Components<RewardBox, RewardPoint> components;

constexpr int kPoints = 6;
constexpr float kPointWidth = 95, kOverlap = 10;
// After it the box can be left, though an advertisement or its reward may still come.
constexpr float kPatience = 10;

// Counted from 1.
wire::AdReward RewardAt(int point) {
  const auto& ladder = The<ConfigManager>().GetAdRewardConfig().elements;
  bool isKnown = point >= 1 && point <= int(ladder.size()) && ladder[size_t(point - 1)];
  // A point outside the ladder, or an empty place in it, gives gold, so callers need no check of
  // their own.
  return isKnown ? *ladder[size_t(point - 1)] : wire::AdReward{.type = GameCurrencyType::Gold};
}

float WidthOf(int point) {
  // Between the ends the bar reaches a little past its point: 0 gives 0, 3 gives 295, and 6 gives
  // 570 without the overlap.
  return kPointWidth * float(point) + (point > 0 && point < kPoints ? kOverlap : 0);
}

}  // namespace

void RewardPoint::Show(GameCurrencyType type, int amount, bool isDone) {
  done->SetActive(isDone);
  reward->SetActive(!isDone);
  bool isGems = type == GameCurrencyType::Gem;
  // The pile starts above the limit: 25 gems still show the single picture, 26 the pile.
  bool isMuch = amount > (isGems ? 25 : 400);
  icon->SetSprite(type == GameCurrencyType::Chest ? "Sprites/chests/chest_8"
                  : isGems ? (isMuch ? "Sprites/currency/gem_pile" : "Sprites/currency/gem")
                           : (isMuch ? "Sprites/currency/coin_pile" : "Sprites/currency/coin"));
  value->SetText(NumberFormatter::ToSimpleK(amount));
}

// Also when the box was left before the answer: later it would ask for the film again.
void RewardBox::OnCreated() { Listen("ad-reward", this, &RewardBox::OnAdReward); }

void RewardBox::Initialize() {
  // Drops what an earlier visit was still waiting for, before the meter is drawn as free.
  ad_.Forget();
  claim_.End();
  cardContainer->SetActive(false);
  ShowMeter(CurrentUser().adNum);
}

void RewardBox::ShowMeter(int seen) {
  seen = std::clamp(seen, 0, kPoints);
  // Goes up to 7 when all six are seen, which OnAdReward takes as nothing left to reveal.
  nextRewardPoint_ = seen + 1;
  for (int i = 0; i < int(points.size()); ++i) {
    wire::AdReward reward = RewardAt(i + 1);
    points[size_t(i)]->Show(reward.type, reward.value, i < seen);
  }
  filler->SetActive(seen > 0);
  filler->SetSize({WidthOf(seen), filler->Size().y});
  progress->SetText(std::to_string(seen) + "/" + std::to_string(kPoints));
  allComplete->SetActive(seen == kPoints);
  watchBtn->Owner().SetActive(seen < kPoints);
  SetBusy(false);
}

void RewardBox::SetBusy(bool isBusy) {
  watchBtn->SetInteractable(!isBusy);
  spinner->SetActive(isBusy);
  closeBtn->SetActive(!isBusy);
}

void RewardBox::Watch() {
  Click();
  SetBusy(true);
  // The timer of the previous film would otherwise bring back the close button too early.
  CancelAfter(patience_);
  patience_ = After(kPatience, [this] {
    if (!ad_.IsWaiting() && !claim_.IsWaiting()) return;
    FloatMessage("STH_WRONG_WATCH_LATER");
    // Only the way out comes back. The watch button stays blocked, as the film or its reward is
    // still awaited.
    closeBtn->SetActive(true);
  });
  ad_.Ask([this](AdEnd end) {
    if (end == AdEnd::kClosed) FloatMessage("WATCH_FULL");
    if (end != AdEnd::kEarned) return SetBusy(false);
    claim_.Begin([this] {
      // With two films seen, nextRewardPoint_ is 3: the request carries 2, and the reward counts
      // as paid once adNum is 3.
      Network::Send("us", "GAR", wire::GetAdReward{.adNumber = nextRewardPoint_ - 1});
      return [this] {
        bool isPaid = CurrentUser().adNum == nextRewardPoint_;
        // The user's data can show the payment without an "ad-reward" notice, so the card is
        // revealed from here too.
        if (isPaid) OnAdReward();
        return isPaid;
      };
    });
  });
}

void RewardBox::OnAdReward() {
  claim_.End();
  // The claim has ended by now even if the box is closed. An open card means that this reward is
  // already revealed, so a further notice changes nothing.
  if (!IsRunning() || nextRewardPoint_ > kPoints || cardContainer->IsActive()) return;
  spinner->SetActive(false);
  PlaySound("swoosh");
  filler->SetActive(true);
  ResizeTo(*filler, {WidthOf(nextRewardPoint_), filler->Size().y}, 0.3f).OnComplete([this] {
    PlaySound("firework");
    starBurst->Play();
    wire::AdReward reward = RewardAt(nextRewardPoint_);
    chestCard->Initialize(reward.type, reward.value);
    cardContainer->SetActive(true);
    cardContainer->SetScale(0.2f);
    ScaleTo(*cardContainer, 1, 0.4f).SetEase(Ease::kOutBack);
  });
}

void RewardBox::CollectReward() {
  PlaySound("coin_added");
  // Read before ShowMeter moves nextRewardPoint_ on to the following reward. A chest gets the
  // burst of coins.
  bool isGems = RewardAt(nextRewardPoint_).type == GameCurrencyType::Gem;
  (isGems ? gemBurst : coinBurst)->Play();
  cardContainer->SetActive(false);
  ShowMeter(CurrentUser().adNum);
}

}  // namespace game
