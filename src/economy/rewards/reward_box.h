#pragma once

#include <vector>

#include "economy/chest_card.h"
#include "engine/button.h"
#include "engine/particles.h"
#include "foundation/base_modal.h"
#include "foundation/claim.h"
#include "services/ad_request.h"

namespace game {

// A step on the meter of the reward box: what it pays, or that it has paid.
class RewardPoint : public Component {
 public:
  void Show(wire::GameCurrencyType type, int amount, bool isDone);

 private:
  Ref<Object> done, reward;
  Ref<Image> icon;
  Ref<Label> value;

 public:
  static constexpr auto scene = Scene(Needs<&RewardPoint::done>, Needs<&RewardPoint::reward>,
                                      Needs<&RewardPoint::icon>, Needs<&RewardPoint::value>);
};

// The films of the cinema as a meter: each fills it by one point and reveals the reward there.
class RewardBox : public BaseModal {
 public:
  void Initialize();
  void Watch();
  void CollectReward();

  void OnCreated() override;
  void OnDisabled() override { ad_.Leave(); }

 private:
  void ShowMeter(int seen);
  void SetBusy(bool isBusy);
  void OnAdReward();

  std::vector<Ref<RewardPoint>> points;
  Ref<Object> filler, spinner, closeBtn, allComplete, cardContainer;
  Ref<Button> watchBtn;
  Ref<Label> progress;
  Ref<ChestCard> chestCard;
  Ref<Particles> starBurst, coinBurst, gemBurst;

  AdRequest ad_;
  Claim claim_;
  int nextRewardPoint_ = 1;
  int patience_ = 0;  // with the last film

 public:
  static constexpr auto scene = Scene(
      Extends<BaseModal>, Needs<&RewardBox::points>, Needs<&RewardBox::filler>,
      Needs<&RewardBox::spinner>, Needs<&RewardBox::closeBtn>, Needs<&RewardBox::allComplete>,
      Needs<&RewardBox::cardContainer>, Needs<&RewardBox::watchBtn>, Needs<&RewardBox::progress>,
      Needs<&RewardBox::chestCard>, Needs<&RewardBox::starBurst>, Needs<&RewardBox::coinBurst>,
      Needs<&RewardBox::gemBurst>, Tap<&RewardBox::Watch>, Tap<&RewardBox::CollectReward>);
};

}  // namespace game
