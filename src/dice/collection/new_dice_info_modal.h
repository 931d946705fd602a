#pragma once

#include <string>
#include <vector>

#include "account/new_dice_info_type.h"
#include "dice/collection/craft_list.h"
#include "dice/collection/craft_view.h"
#include "economy/reward_info_pop_up.h"
#include "engine/particles.h"
#include "foundation/base_modal.h"
#include "foundation/event_payloads.h"
#include "foundation/follows_player.h"
#include "wire/economy/dice_value.h"

namespace game {

// One face of a dice: missing, there, or with copies to give away.
class DiceFaceView : public Component {
 public:
  enum class Use { kGift, kRequest, kNone };
  void Show(const std::string& diceId, int face, int copies, Use use);
  void SetSelected(bool isSelected) { selected->SetActive(isSelected); }
  void OnShare();

 private:
  Ref<DiceFacePicture> picture;
  Ref<Label> count;
  Ref<Object> lock, collected, share, selected;
  int face_ = 1;

 public:
  static constexpr auto scene =
      Scene(Needs<&DiceFaceView::picture>, Needs<&DiceFaceView::count>, Needs<&DiceFaceView::lock>,
            Needs<&DiceFaceView::collected>, Needs<&DiceFaceView::share>,
            Needs<&DiceFaceView::selected>, Tap<&DiceFaceView::OnShare>);
};

// All about one dice: its faces and its prize, and what can be done with it.
class NewDiceInfoModal : public BaseModal, public FollowsPlayer {
 public:
  // In the tutorial the prize must be collected before the player can leave.
  void Initialize(const std::string& diceId, const std::string& name, NewDiceInfoType type,
                  bool isTutorial);
  void OnClickUse();
  void OnClickCollect();
  // Lists what can be made from the dice.
  void OnClickCraft();
  void OnClickBack();
  void OnClickCraftDice();
  // Asks the server to make a dice, or tells the player why that can't be. True when it was asked.
  bool Craft(const std::string& baseDiceId, const std::string& craftDiceId, int sets);
  void OnClick_Request();
  void OnClickInfo();
  void CloseRewardPopUpModal() { rewardLayer->SetActive(false); }
  // A tap on a face: gives a copy away, or chooses it for the club.
  void OnFace(int face);

  void OnCreated() override;
  // Also the list of what can be made stays open.
  void BeginAnew() override;

 private:
  // The player is shown how to collect the prize, and then how to use the dice.
  enum class Lesson { kNone, kCollect, kUse };

  bool Is(NewDiceInfoType type) const { return diceType_ == type; }
  // Shows what the player owns by now. What they have opened or chosen stays.
  void Refill();
  void ShowFaces();
  void ShowPrize();
  void ShowButtons();
  void ShowTutorial();
  void EndTutorial();
  // Keeps a button still until the server has had time to answer.
  void Rest(Object& button);
  void WakeButtons();
  void TellFailure();
  void SendDiceEvent(const std::string& friendId);
  void UseDiceAckEvent(const EventDataUseDice& answer);
  void CollectDiceRewardAckEvent(const EventDataCollectDice& answer);
  void CraftDiceAckEvent(const EventDataCraftDice& answer);
  void SendDiceAckEvent(const EventSendDiceAckData& answer);
  void OnOpenRewardPopUp(const EventOpenRewardPopUp& reward);
  void ShowUpdatedUI();

  Ref<Image> dicePoster;
  Ref<Locale> diceName;
  Ref<Label> diceTypeText, diceCount;
  std::vector<Ref<DiceFaceView>> faces;
  Ref<Object> diceContent;
  Ref<CraftView> craftDiceContent;
  Ref<CraftList> craftContent;
  Ref<Object> rewardInfoHead, cpContainer;
  Ref<Label> gemVal, coinVal, cpVal;
  Ref<Object> collectButton, useButton, craftButton, craftDiceButton, requestDiceButton, backButton;
  Ref<Object> closeButton, useRow;
  Ref<Label> useText;
  Ref<Object> collectTutorialArrowPointer, useTutorialArrowPointer;
  Ref<Particles> gemEffect;
  Ref<RewardInfoPopUp> popUp;
  Ref<Object> rewardLayer;

  std::string diceID_;
  std::string asked_;  // the dice whose prize the server was last asked for
  NewDiceInfoType diceType_ = NewDiceInfoType::Basic;
  wire::DiceValue diceValue_;
  int requestedFace_ = 1;
  int sentFace_ = 1;
  bool canCraft_ = false;
  Lesson lesson_ = Lesson::kNone;

 public:
  static constexpr auto scene = Scene(
      Extends<BaseModal>, Needs<&NewDiceInfoModal::dicePoster>, Needs<&NewDiceInfoModal::diceName>,
      Needs<&NewDiceInfoModal::diceTypeText>, Needs<&NewDiceInfoModal::diceCount>,
      Needs<&NewDiceInfoModal::faces>, Needs<&NewDiceInfoModal::diceContent>,
      Needs<&NewDiceInfoModal::craftDiceContent>, Needs<&NewDiceInfoModal::craftContent>,
      Needs<&NewDiceInfoModal::rewardInfoHead>, Needs<&NewDiceInfoModal::cpContainer>,
      Needs<&NewDiceInfoModal::gemVal>, Needs<&NewDiceInfoModal::coinVal>,
      Needs<&NewDiceInfoModal::cpVal>, Needs<&NewDiceInfoModal::collectButton>,
      Needs<&NewDiceInfoModal::useButton>, Needs<&NewDiceInfoModal::craftButton>,
      Needs<&NewDiceInfoModal::craftDiceButton>, Needs<&NewDiceInfoModal::requestDiceButton>,
      Needs<&NewDiceInfoModal::backButton>, Needs<&NewDiceInfoModal::closeButton>,
      Needs<&NewDiceInfoModal::useRow>, Needs<&NewDiceInfoModal::useText>,
      Needs<&NewDiceInfoModal::collectTutorialArrowPointer>,
      Needs<&NewDiceInfoModal::useTutorialArrowPointer>, Needs<&NewDiceInfoModal::gemEffect>,
      Needs<&NewDiceInfoModal::popUp>, Needs<&NewDiceInfoModal::rewardLayer>,
      Tap<&NewDiceInfoModal::OnClickUse>, Tap<&NewDiceInfoModal::OnClickCollect>,
      Tap<&NewDiceInfoModal::OnClickCraft>, Tap<&NewDiceInfoModal::OnClickBack>,
      Tap<&NewDiceInfoModal::OnClickCraftDice>, Tap<&NewDiceInfoModal::OnClick_Request>,
      Tap<&NewDiceInfoModal::OnClickInfo>, Tap<&NewDiceInfoModal::CloseRewardPopUpModal>);
};

}  // namespace game
