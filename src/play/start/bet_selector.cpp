/*
 * Lets the player step through a list of bets. Offer stores the list and picks the first choice,
 * and both it and the two buttons go through SetBetValue, which updates index, buttons, label and
 * colour before it tells the listener. The colour is also renewed on each hud-update while shown,
 * as the player's gold may have changed.
 */
#include "play/start/bet_selector.h"

#include <algorithm>
#include <utility>

#include "account/config_manager.h"
#include "account/user_data.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/number_formatter.h"
#include "play/start/start_rules.h"
#include "wire/economy/reward_config.h"

namespace game {
namespace {

const Components<BetSelector> components;

constexpr Color kAffordable{1, 1, 1, 1};
constexpr Color kTooHigh{1, 0, 0, 1};

}  // namespace

void BetSelector::OnCreated() {
  ListenWhileShown("hud-update", this, &BetSelector::ShowWhetherAffordable);
}

void BetSelector::Offer(std::vector<int64_t> bets) {
  bets_ = std::move(bets);
  const UserData& player = CurrentUser();
  int share = The<ConfigManager>().GetGameEndAdRewardConfig().maxBetAmountPercent;
  bool fromLowest = player.showIncreasingBetOrder == 1;
  SetBetValue(fromLowest ? 0 : GetMaxUsableBetIndex(bets_, player.gold, share));
}

void BetSelector::SetBetValue(int index) {
  // An empty list gives 0 here, which disables both buttons and leaves a bet of 0. With three bets
  // the last index is 2, and a request for 3 is clamped to it.
  int last = std::max(int(bets_.size()) - 1, 0);
  selectedBetIndex_ = std::clamp(index, 0, last);
  minusBtn->SetInteractable(selectedBetIndex_ > 0);
  plusBtn->SetInteractable(selectedBetIndex_ < last);
  betAmount->SetText(NumberFormatter::ToSimpleK(double(GetBet())));
  ShowWhetherAffordable();
  // Called last, so that a listener asking GetBet gets the new bet.
  if (onSelect) onSelect();
}

void BetSelector::ShowWhetherAffordable() {
  betAmount->SetColor(CurrentUser().gold >= GetBet() ? kAffordable : kTooHigh);
}

void BetSelector::OnPlusBtnClicked() {
  Click();
  SetBetValue(selectedBetIndex_ + 1);
}

void BetSelector::OnMinusBtnClicked() {
  Click();
  SetBetValue(selectedBetIndex_ - 1);
}

}  // namespace game
