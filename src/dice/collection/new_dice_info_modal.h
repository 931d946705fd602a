#pragma once

#include <string>
#include <vector>

#include "dice/new_dice_info_type.h"
#include "engine/particles.h"
#include "foundation/base_modal.h"
#include "foundation/event_payloads.h"
#include "foundation/locale.h"
#include "wire/economy/dice_value.h"

namespace game {

// One face of a dice: missing, there, or with copies to give away.
class DiceFaceView : public Component {
 public:
  // What the copies beyond the first are counted for.
  enum class Use { kGift, kCraft, kRequest, kNone };
  void Show(const std::string& diceId, int face, int copies, Use use, int required);
  void SetSelected(bool isSelected) { selected->SetActive(isSelected); }
  void OnShare();

 private:
  Ref<Image> body, pips;
  Ref<Label> count;
  Ref<Object> lock, collected, share, selected, missing;
  int face_ = 1;

 public:
  static constexpr auto scene = Scene(
      Needs<&DiceFaceView::body>, Needs<&DiceFaceView::pips>, Needs<&DiceFaceView::count>,
      Needs<&DiceFaceView::lock>, Needs<&DiceFaceView::collected>, Needs<&DiceFaceView::share>,
      Needs<&DiceFaceView::selected>, Needs<&DiceFaceView::missing>, Tap<&DiceFaceView::OnShare>);
};

// All about one dice: its faces and its prize, and what can be done with it.
class NewDiceInfoModal : public BaseModal {
 public:
  void Initialize(const std::string& diceId, const std::string& name, NewDiceInfoType type);
  void OnClickUse();
  void OnClickCollect();
  void OnClickCraftDice();
  void OnClick_Request();
  void OnClickInfo();
  // A tap on a face: gives a copy away, or chooses it for the club.
  void OnFace(int face);

  void OnCreated() override;

 private:
  void ShowFaces();
  void ShowButtons();
  void ShowPrize();
  void Refill() { Initialize(diceID_, name_, diceType_); }
  void SendDiceEvent(const std::string& friendId);
  void UseDiceAckEvent(const EventDataUseDice& answer);
  void CollectDiceRewardAckEvent(const EventDataCollectDice& answer);
  void CraftDiceAckEvent(const EventDataCraftDice& answer);
  void SendDiceAckEvent(const EventSendDiceAckData& answer);
  int Spare() const;  // whole sets beyond the first

  Ref<Image> dicePoster;
  Ref<Locale> diceName;
  Ref<Label> diceTypeText, diceCount, sub_title;
  std::vector<Ref<DiceFaceView>> faces;
  Ref<Object> rewardInfoHead, cpContainer;
  Ref<Label> gemVal, coinVal, cpVal;
  Ref<Object> collectButton, useButton, craftButton, requestDiceButton;
  Ref<Label> useText;
  Ref<Particles> gemEffect;

  std::string diceID_, name_;
  std::string basicDiceID_;  // whose faces are shown
  NewDiceInfoType diceType_ = NewDiceInfoType::Basic;
  wire::DiceValue diceValue_;
  int diceCountRequired_ = 0;
  int chosenFace_ = 1;

 public:
  static constexpr auto scene = Scene(
      Extends<BaseModal>, Needs<&NewDiceInfoModal::dicePoster>, Needs<&NewDiceInfoModal::diceName>,
      Needs<&NewDiceInfoModal::diceTypeText>, Needs<&NewDiceInfoModal::diceCount>,
      Needs<&NewDiceInfoModal::sub_title>, Needs<&NewDiceInfoModal::faces>,
      Needs<&NewDiceInfoModal::rewardInfoHead>, Needs<&NewDiceInfoModal::cpContainer>,
      Needs<&NewDiceInfoModal::gemVal>, Needs<&NewDiceInfoModal::coinVal>,
      Needs<&NewDiceInfoModal::cpVal>, Needs<&NewDiceInfoModal::collectButton>,
      Needs<&NewDiceInfoModal::useButton>, Needs<&NewDiceInfoModal::craftButton>,
      Needs<&NewDiceInfoModal::requestDiceButton>, Needs<&NewDiceInfoModal::useText>,
      Needs<&NewDiceInfoModal::gemEffect>, Tap<&NewDiceInfoModal::OnClickUse>,
      Tap<&NewDiceInfoModal::OnClickCollect>, Tap<&NewDiceInfoModal::OnClickCraftDice>,
      Tap<&NewDiceInfoModal::OnClick_Request>, Tap<&NewDiceInfoModal::OnClickInfo>);
};

}  // namespace game
