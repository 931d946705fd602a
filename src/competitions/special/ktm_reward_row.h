#pragma once

#include <vector>

#include "engine/image.h"
#include "engine/label.h"
#include "foundation/base_scroll_item.h"
#include "foundation/widgets/button_scale.h"

namespace game {

// A level of the reward track. Level 0 is the banner above the first one.
struct KTMRewardScrollData : BaseScrollData {
  std::string eventID;
  int index = 0;
};

enum class KTMRewardCardState { Locked, Ready, Collected };

// The reward of a level on one of the two tracks.
class KTMRewardCard : public Component {
 public:
  void Show(const std::string& eventID, int level, bool isPaid);
  void OnClickActionBtn();

 private:
  // On the card, and larger on one that is ready.
  std::vector<Ref<Image>> icon;
  std::vector<Ref<Label>> count;
  Ref<Object> completedContainer, lockContainer, collectContainer;
  Ref<ButtonScale> btn;
  KTMRewardCardState state_ = KTMRewardCardState::Locked;
  std::string eventID_;
  int level_ = 0;
  bool isPaid_ = false;

 public:
  static constexpr auto scene =
      Scene(Needs<&KTMRewardCard::icon>, Needs<&KTMRewardCard::count>,
            Needs<&KTMRewardCard::completedContainer>, Needs<&KTMRewardCard::lockContainer>,
            Needs<&KTMRewardCard::collectContainer>, Needs<&KTMRewardCard::btn>,
            Tap<&KTMRewardCard::OnClickActionBtn>);
};

// A level with its two rewards, and its piece of the bar that shows the points.
class KTMRewardScrollItem : public BaseScrollItem {
 public:
  void SetInfo(const ScrollEntry& data) override;

  void OnCreated() override;

 private:
  void Refresh();
  void ShowBar(int row);
  // The player sees how the level is reached.
  void OnLevelAnim(int level);

  Ref<Object> passContainer, rewardContainer, bar, tip;
  Ref<KTMRewardCard> royalReward, normalReward;
  Ref<Label> levelText, tipText;
  Ref<Image> node, fill;
  std::shared_ptr<KTMRewardScrollData> data_;

 public:
  static constexpr auto scene = Scene(
      Needs<&KTMRewardScrollItem::passContainer>, Needs<&KTMRewardScrollItem::rewardContainer>,
      Needs<&KTMRewardScrollItem::bar>, Needs<&KTMRewardScrollItem::tip>,
      Needs<&KTMRewardScrollItem::royalReward>, Needs<&KTMRewardScrollItem::normalReward>,
      Needs<&KTMRewardScrollItem::levelText>, Needs<&KTMRewardScrollItem::tipText>,
      Needs<&KTMRewardScrollItem::node>, Needs<&KTMRewardScrollItem::fill>);
};

}  // namespace game
