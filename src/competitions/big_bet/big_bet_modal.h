/*
 * Declares the dialog that pages through the tiers of the big bet, and the component that stands
 * for one tier in it. The dialog keeps the chosen tier as an index, which the swipe handlers
 * change through Select, beside one list of tier nodes and one of page dots. The scene lists bind
 * fields and tap handlers by member pointer, so a new field that the scene must fill has to be
 * added there too.
 */
#pragma once

#include <string>
#include <vector>

#include "engine/image.h"
#include "engine/label.h"
#include "foundation/base_modal.h"
#include "foundation/widgets/page_indicator.h"

namespace wire {
// A declaration is enough, since this header names the type only behind a pointer. Code that reads
// a tier's fields needs the wire header.
struct BigBetInfo;
}

namespace game {

// A tier of the big bet: its kind of game, and how long it is open.
class BigBetNode : public Component {
 public:
  void SetInfo(int index);
  // Stands so many places from the one that is chosen.
  void StandAt(int place, bool animate);
  void OnClick();

  void OnUpdate() override;

 private:
  Ref<Image> picture, fill;
  Ref<Label> gameMode, roomType, timerText;
  int index_ = 0;

 public:
  // Has to stay below the fields, because its initialiser can name only members that are declared
  // above it.
  static constexpr auto scene =
      Scene(Needs<&BigBetNode::picture>, Needs<&BigBetNode::fill>, Needs<&BigBetNode::gameMode>,
            Needs<&BigBetNode::roomType>, Needs<&BigBetNode::timerText>, Tap<&BigBetNode::OnClick>);
};

// Rooms with high stakes, open for a while.
class BigBetModal : public BaseModal {
 public:
  void Initialize();
  void Select(int index);
  void OnClickJoin();
  void OnClickInfoBtn();
  void OnClickSaleBtn();
  // The new index is passed on unchecked: from tier 0 a swipe to the right hands Select -1.
  void OnSwipeLeft() { Select(selectedBetIndex_ + 1); }
  void OnSwipeRight() { Select(selectedBetIndex_ - 1); }

  void OnCreated() override;

 private:
  const wire::BigBetInfo* Selected() const;
  void ShowTiers();
  void ShowSale();
  void UpdateWinAmount();
  void ShowDots();

  Ref<Object> betContainer, navContainer, rewardContainer, clubReward, spinner, saleBtn;
  Template betNode, pageIndicator;
  Ref<Label> goldReward, clanPointReward, playBtnTxt, salePrice;
  Ref<Image> playBtn;
  std::vector<Ref<BigBetNode>> nodes_;
  std::vector<Ref<PageIndicator>> dots_;
  int selectedBetIndex_ = 0;

 public:
  static constexpr auto scene = Scene(
      Extends<BaseModal>, Needs<&BigBetModal::betContainer>, Needs<&BigBetModal::navContainer>,
      Needs<&BigBetModal::pageIndicator>, Needs<&BigBetModal::rewardContainer>,
      Needs<&BigBetModal::clubReward>, Needs<&BigBetModal::spinner>, Needs<&BigBetModal::saleBtn>,
      Needs<&BigBetModal::betNode>, Needs<&BigBetModal::goldReward>,
      Needs<&BigBetModal::clanPointReward>, Needs<&BigBetModal::playBtnTxt>,
      Needs<&BigBetModal::salePrice>, Needs<&BigBetModal::playBtn>, Tap<&BigBetModal::OnClickJoin>,
      Tap<&BigBetModal::OnClickInfoBtn>, Tap<&BigBetModal::OnClickSaleBtn>,
      Tap<&BigBetModal::OnSwipeLeft>, Tap<&BigBetModal::OnSwipeRight>);
};

}  // namespace game
