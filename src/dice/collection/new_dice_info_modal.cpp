#include "dice/collection/new_dice_info_modal.h"

#include <algorithm>

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "dice/collection/dice_order.h"
#include "economy/chests/reward_card.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/number_formatter.h"
#include "net/network.h"
#include "social/friend_list_type.h"
#include "wire/economy/dice_collection.h"

namespace game {
namespace {

const Components<NewDiceInfoModal, DiceFaceView> components;

using wire::DiceValue;

void Say(std::string_view tag) { The<ModalManager>().OpenFloatMessage(std::string(tag)); }

}  // namespace

// --- A face ---

void DiceFaceView::Show(const std::string& diceId, int face, int copies, Use use, int required) {
  face_ = face;
  if (Sprite own = FindSprite("Sprites/dice/body_" + diceId)) body->SetSprite(own);
  pips->SetSprite("Sprites/dice/pips_" + std::to_string(face));
  int spare = std::max(copies - 1, 0);
  bool isCraft = use == Use::kCraft;
  body->SetGrey(copies == 0);
  lock->SetActive(copies == 0 && use == Use::kGift);
  collected->SetActive(isCraft ? spare >= required : copies == 1 && use == Use::kGift);
  missing->SetActive(isCraft && spare < required);
  share->SetActive(spare > 0 && use == Use::kGift);
  selected->SetActive(false);
  count->SetText(use == Use::kRequest             ? std::to_string(copies)
                 : isCraft                        ? std::to_string(spare)
                 : spare > 0 && use == Use::kGift ? "+" + std::to_string(spare)
                                                  : "");
}

void DiceFaceView::OnShare() { Owner().GetInParents<NewDiceInfoModal>()->OnFace(face_); }

// --- The dice ---

void NewDiceInfoModal::OnCreated() {
  BaseModal::OnCreated();
  ListenWhileShown("friend-send-dice", this, &NewDiceInfoModal::SendDiceEvent);
  ListenWhileShown("use-dice-ack", this, &NewDiceInfoModal::UseDiceAckEvent);
  ListenWhileShown("collect-dice-ack", this, &NewDiceInfoModal::CollectDiceRewardAckEvent);
  ListenWhileShown("craft-dice-ack", this, &NewDiceInfoModal::CraftDiceAckEvent);
  ListenWhileShown("send-dice-ack", this, &NewDiceInfoModal::SendDiceAckEvent);
}

void NewDiceInfoModal::Initialize(const std::string& diceId, const std::string& name,
                                  NewDiceInfoType type) {
  const auto& config = The<ConfigManager>().GetDiceCollectionConfig();
  diceID_ = diceId;
  name_ = name;
  diceType_ = type;
  bool isCraft = type == NewDiceInfoType::Craft;
  basicDiceID_ = isCraft ? The<ConfigManager>().GetDiceCollectionInfo(diceId).baseDice : diceId;
  diceValue_ = ValueOf(CurrentUser(), basicDiceID_);
  diceCountRequired_ = isCraft ? CraftRequirement(config, diceId) : 0;
  chosenFace_ = 1;
  if (Sprite face = DiceFace(diceId)) dicePoster->SetSprite(face);
  diceName->SetLocaleText(name);
  constexpr const char* kKinds[] = {"BASIC", "CRAFT", "BASIC", "SPECIAL"};
  diceTypeText->SetTag(kKinds[int(type)]);
  ShowFaces();
  ShowPrize();
  ShowButtons();
}

int NewDiceInfoModal::Spare() const { return std::max(diceValue_.Sets() - 1, 0); }

void NewDiceInfoModal::ShowFaces() {
  using Use = DiceFaceView::Use;
  bool isMade = CurrentUser().IsCraftDicePresent(diceID_);
  bool isCraft = diceType_ == NewDiceInfoType::Craft;
  bool isWhole = diceType_ == NewDiceInfoType::Special || (isCraft && isMade);
  Use use = isWhole                                 ? Use::kNone
            : isCraft                               ? Use::kCraft
            : diceType_ == NewDiceInfoType::Request ? Use::kRequest
                                                    : Use::kGift;
  for (int face = 1; face <= DiceValue::kFaces; ++face) {
    faces[face - 1]->Show(isWhole ? diceID_ : basicDiceID_, face,
                          isWhole ? 1 : diceValue_.Copies(face), use, diceCountRequired_);
  }
  if (use == Use::kRequest) faces[0]->SetSelected(true);
  diceCount->SetText(use == Use::kGift && Spare() > 0 ? "x" + std::to_string(Spare()) : "");
  sub_title->Owner().SetActive(isCraft);
  if (isMade) return sub_title->SetTag("DICE_CRAFTED");
  sub_title->SetText(The<LocaleManager>().GetLocaleString("FACE_REQUIRED", "COUNT",
                                                          std::to_string(diceCountRequired_)));
}

void NewDiceInfoModal::ShowPrize() {
  const UserData& user = CurrentUser();
  const wire::NewDice& info = The<ConfigManager>().GetDiceCollectionInfo(diceID_);
  rewardInfoHead->SetActive(diceType_ == NewDiceInfoType::Basic ||
                            diceType_ == NewDiceInfoType::Craft);
  gemVal->SetText(NumberFormatter::ToSimpleK(info.gems));
  coinVal->SetText(NumberFormatter::ToSimpleK(info.coins));
  cpVal->SetText(NumberFormatter::ToSimpleK(info.clubPoints));
  cpContainer->SetActive(bool(user.clubData));
}

void NewDiceInfoModal::ShowButtons() {
  const UserData& user = CurrentUser();
  bool isBasic = diceType_ == NewDiceInfoType::Basic, isCraft = diceType_ == NewDiceInfoType::Craft;
  bool isMade = isCraft && user.IsCraftDicePresent(diceID_);
  bool isUsed = user.GetActiveDice() == diceID_;
  collectButton->SetActive(isBasic && !diceValue_.IsCollected());
  collectButton->Get<Button>()->SetInteractable(diceValue_.IsComplete());
  useButton->SetActive(isBasic || isMade || diceType_ == NewDiceInfoType::Special);
  useButton->Get<Button>()->SetInteractable(!isUsed && (!isBasic || diceValue_.IsComplete()));
  useText->SetTag(isUsed ? "IN_USE" : "USE_IT");
  craftButton->SetActive(isCraft && !isMade);
  craftButton->Get<Button>()->SetInteractable(Spare() >= diceCountRequired_);
  requestDiceButton->SetActive(diceType_ == NewDiceInfoType::Request);
}

// --- Buttons ---

void NewDiceInfoModal::OnClickUse() {
  if (diceType_ == NewDiceInfoType::Basic && !diceValue_.IsComplete()) return Say("COLLECT_FACE");
  if (CurrentUser().GetActiveDice() == diceID_) return Say("DICE_USED");
  The<AudioManager>().PlayEffect("click");
  if (The<ModalManager>().CanShowNetworkError(true)) return;
  Network::Send("us", "UD", wire::UseDice{.diceId = diceID_});
}

void NewDiceInfoModal::OnClickCollect() {
  if (!diceValue_.IsComplete()) return Say("COLLECT_FACE");
  The<AudioManager>().PlayEffect("click");
  if (The<ModalManager>().CanShowNetworkError(true) || diceValue_.IsCollected()) return;
  Network::Send("us", "CDR", wire::UseDice{.diceId = diceID_});
}

void NewDiceInfoModal::OnClickCraftDice() {
  The<AudioManager>().PlayEffect("click");
  diceValue_ = ValueOf(CurrentUser(), basicDiceID_);
  if (diceCountRequired_ <= 0 || Spare() < diceCountRequired_) return Say("FACE_NOT_ENOUGH");
  if (The<ModalManager>().CanShowNetworkError(true)) return;
  Network::Send("us", "CRD", wire::CraftDice{.baseDice = basicDiceID_, .craftedDice = diceID_});
}

void NewDiceInfoModal::OnFace(int face) {
  chosenFace_ = face;
  if (diceType_ == NewDiceInfoType::Request) {
    for (int i = 0; i < int(faces.size()); ++i) faces[i]->SetSelected(i + 1 == face);
    return;
  }
  if (diceType_ != NewDiceInfoType::Basic || diceValue_.Copies(face) < 2) return;
  The<AudioManager>().PlayEffect("click");
  auto& modals = The<ModalManager>();
  auto& users = The<UserManager>();
  if (modals.CanShowNetworkError(true)) return;
  if (!users.IsFbConnected(true)) return modals.OpenFacebookBenefits("LOGIN_WITH_FB");
  if (!users.HasFriendListPermission()) return modals.OpenFacebookPermission("");
  modals.OpenSimpleFriendList(FriendListType::SendDice, "SEND_DICE", "", "SEND_DICE", diceID_);
}

void NewDiceInfoModal::OnClick_Request() {
  if (The<ModalManager>().CanShowNetworkError(true)) return;
  CloseModal();
  Raise("request-dice", EventDataRequestDice{.faceId = chosenFace_ - 1, .diceId = diceID_});
}

void NewDiceInfoModal::OnClickInfo() {
  The<AudioManager>().PlayEffect("click");
  The<ModalManager>().OpenDiceCollectionInfoModal(3);
}

void NewDiceInfoModal::SendDiceEvent(const std::string& friendId) {
  if (friendId.empty() || The<ModalManager>().CanShowNetworkError(true)) return;
  wire::SendDice gift;
  gift.diceId = diceID_;
  gift.faceId = chosenFace_;
  gift.snuId = friendId;
  Network::Send("us", "SD", gift);
}

// --- Answers ---

void NewDiceInfoModal::UseDiceAckEvent(const EventDataUseDice& answer) {
  if (answer.errorCode != 0) Say("ERROR_GENERIC");
  Refill();
}

void NewDiceInfoModal::CollectDiceRewardAckEvent(const EventDataCollectDice& answer) {
  if (answer.errorCode != 0 || answer.diceID.empty()) {
    Say("ERROR_GENERIC");
    return Refill();
  }
  if (answer.diceID != diceID_) return;
  Refill();
  Say(The<LocaleManager>().GetLocaleString("COLLECT_DICE_REWARD", "GEM_COUNT",
                                           std::to_string(answer.reward)));
  gemEffect->Play();
  The<AudioManager>().PlayEffect("gem_collect_sound");
  Raise("dice-notif-update");
}

void NewDiceInfoModal::CraftDiceAckEvent(const EventDataCraftDice& answer) {
  if (answer.errorCode != 0) {
    Say("ERROR_GENERIC");
    return Refill();
  }
  gemEffect->Play();
  The<AudioManager>().PlayEffect("upgrade");
  Refill();
}

void NewDiceInfoModal::SendDiceAckEvent(const EventSendDiceAckData& answer) {
  Say(answer.errorCode == 0   ? "DICE_SENT"
      : answer.errorCode == 3 ? "OLDER_CLIENT"
      : answer.errorCode == 4 ? "DICE_LOCKED_FRIEND"
                              : "ERROR_GENERIC");
  Refill();
}

}  // namespace game
