/*
 * Runs the dialog of a single dice: its faces, prize and buttons, and the requests to use,
 * collect, craft, give or ask for it. Initialize sets the kind and the dice, and Refill then draws
 * everything from the current user; answers from the server mostly end in another Refill. The list
 * of what can be crafted covers the rest while it is open, and Refill leaves the covered parts
 * alone. A tutorial goes through two lessons, collecting the prize and then using the dice.
 */
#include "dice/collection/new_dice_info_modal.h"

#include <algorithm>

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "dice/collection/dice_order.h"
#include "dice/dice_tutorial.h"
#include "dice/modals.h"
#include "engine/characters.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/number_formatter.h"
#include "lobby/popups.h"
#include "net/modals.h"
#include "net/network.h"
#include "services/social_events.h"
#include "social/friend_list_type.h"
#include "social/modals.h"
#include "wire/economy/dice_collection.h"

namespace game {
namespace {

const Components<NewDiceInfoModal, DiceFaceView> components;

using wire::DiceValue;

constexpr float kPremium = 1.1f;

// A grey button still says why it does nothing.
void ShowEnabled(Object& button, bool isEnabled) { button.Get<Image>()->SetGrey(!isEnabled); }

}  // namespace

// --- A face ---

void DiceFaceView::Show(const std::string& diceId, int face, int copies, Use use) {
  // As a gift, 0 copies show a lock, 1 shows that the face is found, and 4 show "+3" with the
  // share button, since one is kept. In a request the full number is shown.
  face_ = face;
  picture->Show(diceId, face);
  picture->SetGrey(copies == 0);
  bool isGift = use == Use::kGift;
  lock->SetActive(isGift && copies == 0);
  collected->SetActive(isGift && copies == 1);
  share->SetActive(isGift && copies > 1);
  // Redrawing drops the selection; ShowFaces sets it again for the requested face.
  selected->SetActive(false);
  count->SetText(use == Use::kRequest   ? std::to_string(copies)
                 : isGift && copies > 1 ? "+" + std::to_string(copies - 1)
                                        : "");
}

// The view finds the dialog among its parents, so it has to stand beneath one in the scene.
void DiceFaceView::OnShare() { Owner().GetInParents<NewDiceInfoModal>()->OnFace(face_); }

// --- The dice ---

void NewDiceInfoModal::OnCreated() {
  ListenWhileShown("friend-send-dice", this, &NewDiceInfoModal::SendDiceEvent);
  ListenWhileShown("use-dice-ack", this, &NewDiceInfoModal::UseDiceAckEvent);
  ListenWhileShown("collect-dice-ack", this, &NewDiceInfoModal::CollectDiceRewardAckEvent);
  // Whoever has left meanwhile celebrates, too.
  Listen("craft-dice-ack", this, &NewDiceInfoModal::CraftDiceAckEvent);
  ListenWhileShown("send-dice-ack", this, &NewDiceInfoModal::SendDiceAckEvent);
  ListenWhileShown("open-reward-popup", this, &NewDiceInfoModal::OnOpenRewardPopUp);
  ListenWhileShown("update_dice_collection_ui", this, &NewDiceInfoModal::ShowUpdatedUI);
}

void NewDiceInfoModal::Initialize(const std::string& diceId, const std::string& name,
                                  NewDiceInfoType type, bool isTutorial) {
  const auto& config = The<ConfigManager>().GetDiceCollectionConfig();
  // Basic and craft dice must be in the config; the other kinds are taken without this check.
  bool isKnown = type == NewDiceInfoType::Basic   ? config.basicDices.contains(diceId)
                 : type == NewDiceInfoType::Craft ? config.craftDices.contains(diceId)
                                                  : true;
  if (!isKnown) return;
  diceID_ = diceId;
  diceType_ = type;
  lesson_ = isTutorial && type == NewDiceInfoType::Basic ? Lesson::kCollect : Lesson::kNone;
  // Faces count from 1, so both start at a valid face even if the player never picks one.
  requestedFace_ = sentFace_ = 1;
  ShowDice(*dicePoster, diceId, kPremium);
  diceName->SetLocaleText(name);
  // Indexed by the value of the enum, so the words must follow its order and grow along with it.
  constexpr const char* kKinds[] = {"BASIC", "CRAFT", "BASIC", "SPECIAL"};
  diceTypeText->SetText("(" + characters::Upper(Localized(kKinds[int(type)])) + ")");
  CloseRewardPopUpModal();
  craftContent->Owner().SetActive(false);
  diceContent->SetActive(!Is(NewDiceInfoType::Craft));
  craftDiceContent->Owner().SetActive(Is(NewDiceInfoType::Craft));
  // Needed because Show closes the faces just for a dice that is already made; otherwise they
  // could stay open from the dice before.
  craftDiceContent->HideFaces();
  WakeButtons();
  Refill();
}

void NewDiceInfoModal::BeginAnew() {
  WakeButtons();
  // Refill stops early while the list is open, so the list has to be refreshed here.
  if (craftContent->Owner().IsActiveSelf()) craftContent->Show(diceID_);
  Refill();
}

void NewDiceInfoModal::Refill() {
  // Read first, since the lesson, faces and buttons below all depend on it, and taps use it until
  // the next Refill.
  diceValue_ = ValueOf(CurrentUser(), diceID_);
  // When there is nothing left to collect, the player must get out, whichever way the prize came.
  if (lesson_ == Lesson::kCollect && !diceValue_.IsReadyToCollect()) EndTutorial();
  // The list of what can be made lies above all else.
  if (craftContent->Owner().IsActiveSelf()) return;
  // Show draws the view as well as giving the answer, so it runs only for craft dice. ShowButtons
  // needs the result.
  canCraft_ = Is(NewDiceInfoType::Craft) && craftDiceContent->Show(diceID_);
  ShowFaces();
  ShowPrize();
  ShowButtons();
  ShowTutorial();
}

void NewDiceInfoModal::ShowFaces() {
  using Use = DiceFaceView::Use;
  Use use = Is(NewDiceInfoType::Basic)     ? Use::kGift
            : Is(NewDiceInfoType::Request) ? Use::kRequest
                                           : Use::kNone;
  for (int face = 1; face <= DiceValue::kFaces; ++face) {
    // Kinds without a count pass 1, which keeps their faces from turning grey.
    int copies = use == Use::kNone ? 1 : diceValue_.Copies(face);
    faces[face - 1]->Show(diceID_, face, copies, use);
  }
  if (use == Use::kRequest) faces[requestedFace_ - 1]->SetSelected(true);
  bool hasExtra = use == Use::kGift && diceValue_.Sets() > 1;
  // One set is the player's own: 3 sets show "x2".
  diceCount->SetText(hasExtra ? "x" + std::to_string(diceValue_.Sets() - 1) : "");
}

void NewDiceInfoModal::ShowPrize() {
  const wire::NewDice& info = The<ConfigManager>().GetDiceCollectionInfo(diceID_);
  rewardInfoHead->SetActive(Is(NewDiceInfoType::Basic) || Is(NewDiceInfoType::Craft));
  gemVal->SetText(NumberFormatter::ToSimpleK(info.gems));
  coinVal->SetText(NumberFormatter::ToSimpleK(info.coins));
  cpVal->SetText(NumberFormatter::ToSimpleK(info.clubPoints));
  // Club points are shown only to a player who has club data.
  cpContainer->SetActive(bool(CurrentUser().clubData));
}

void NewDiceInfoModal::ShowButtons() {
  const UserData& user = CurrentUser();
  bool isBasic = Is(NewDiceInfoType::Basic), isCraft = Is(NewDiceInfoType::Craft);
  bool isMade = isCraft && user.IsCraftDicePresent(diceID_);
  bool isUsed = user.GetActiveDice() == diceID_;
  // The button stays until the prize is taken, and is merely grey while faces are missing, so a
  // tap can explain why.
  collectButton->SetActive(isBasic && !diceValue_.IsCollected());
  ShowEnabled(*collectButton, diceValue_.IsComplete());
  useRow->SetActive(isBasic || isMade || Is(NewDiceInfoType::Special));
  // Basic dice must be complete to be used. The other kinds with this row are there because the
  // player has them already.
  ShowEnabled(*useButton, !isUsed && (!isBasic || diceValue_.IsComplete()));
  useText->SetTag(isUsed ? "IN_USE" : "USE_IT");
  craftButton->SetActive(isBasic);
  craftDiceButton->SetActive(isCraft && !isMade);
  ShowEnabled(*craftDiceButton, canCraft_);
  requestDiceButton->SetActive(Is(NewDiceInfoType::Request));
  // This runs only with the craft list closed, where there is nothing to go back from.
  backButton->SetActive(false);
}

// --- Buttons ---

void NewDiceInfoModal::Rest(Object& button) {
  constexpr float kAnswerTime = 3;
  Button& tapped = *button.Get<Button>();
  // Stops a second tap from sending the request twice. The timer wakes the button even if no
  // answer arrives, while WakeButtons does so earlier when one does.
  tapped.SetEnabled(false);
  After(kAnswerTime, [&tapped] { tapped.SetEnabled(true); });
}

// What they waited for has come.
void NewDiceInfoModal::WakeButtons() {
  for (auto& button : {collectButton, craftDiceButton}) button->Get<Button>()->SetEnabled(true);
}

void NewDiceInfoModal::OnClickUse() {
  if (Is(NewDiceInfoType::Basic) && !diceValue_.IsComplete()) return FloatMessage("COLLECT_FACE");
  if (CurrentUser().GetActiveDice() == diceID_) return FloatMessage("DICE_USED");
  Click();
  if (modals::CanShowNetworkError(true)) return;
  // The arrow shows only in the second lesson, so it tells whether this tap belongs to the
  // tutorial.
  if (useTutorialArrowPointer->IsActiveSelf()) {
    useTutorialArrowPointer->SetActive(false);
    LogSocialEvent("Dice_use_2");
  }
  Network::Send("us", "UD", wire::UseDice{.diceId = diceID_});
}

void NewDiceInfoModal::OnClickCollect() {
  if (!diceValue_.IsComplete()) return FloatMessage("COLLECT_FACE");
  Click();
  if (modals::CanShowNetworkError(true) || diceValue_.IsCollected()) return;
  Rest(*collectButton);
  // Kept apart from diceID_, because the dialog may show another dice when the answer comes;
  // TellFailure looks at this one.
  asked_ = diceID_;
  Network::Send("us", "CDR", wire::UseDice{.diceId = diceID_});
}

void NewDiceInfoModal::OnClickCraft() {
  Click();
  craftContent->Owner().SetActive(true);
  craftContent->Show(diceID_);
  backButton->SetActive(true);
  // These parts are hidden by hand, and stay so, since Refill doesn't touch them while the list is
  // open.
  for (auto& other : {diceContent, rewardInfoHead, collectButton, useRow}) other->SetActive(false);
}

void NewDiceInfoModal::OnClickBack() {
  Click();
  // Has to be closed before Refill, which would otherwise return at once. Refill brings back the
  // buttons and the prize, but not diceContent.
  craftContent->Owner().SetActive(false);
  diceContent->SetActive(true);
  Refill();
}

void NewDiceInfoModal::OnClickCraftDice() {
  Click();
  auto& configs = The<ConfigManager>();
  std::string base = configs.GetDiceCollectionInfo(diceID_).baseDice;
  int sets = CraftRequirement(configs.GetDiceCollectionConfig(), diceID_);
  // The button rests only when a request went out; after a refusal it can be tapped again at once.
  if (Craft(base, diceID_, sets)) Rest(*craftDiceButton);
}

bool NewDiceInfoModal::Craft(const std::string& baseDiceId, const std::string& craftDiceId,
                             int sets) {
  auto refuse = [](const char* why) {
    FloatMessage(why);
    return false;
  };
  const UserData& user = CurrentUser();
  // Returns true only if the request was sent. The player is told why when the dice is made
  // already or the copies fall short: a cost of 2 sets needs 3, as one is kept.
  if (!user.myDices.contains(baseDiceId)) return refuse("FACE_NOT_ENOUGH");
  if (modals::CanShowNetworkError(true)) return false;
  if (user.IsCraftDicePresent(craftDiceId)) return refuse("DICE_CRAFTED");
  if (!CanSpare(user, baseDiceId, sets)) return refuse("FACE_NOT_ENOUGH");
  asked_ = craftDiceId;
  Network::Send("us", "CRD", wire::CraftDice{.baseDice = baseDiceId, .craftedDice = craftDiceId});
  return true;
}

void NewDiceInfoModal::OnFace(int face) {
  if (Is(NewDiceInfoType::Request)) {
    requestedFace_ = face;
    // The views count from 0 and faces from 1, so face 3 is the view at index 2.
    for (int i = 0; i < int(faces.size()); ++i) faces[i]->SetSelected(i + 1 == face);
    return;
  }
  // The last copy of a face can't be given away.
  if (!Is(NewDiceInfoType::Basic) || diceValue_.Copies(face) < 2) return;
  auto& users = The<UserManager>();
  if (modals::CanShowNetworkError(true)) return;
  // Stored now because the friend is chosen later, in another dialog, and SendDiceEvent brings
  // back only the friend's id.
  sentFace_ = face;
  Click();
  // Login comes first, then permission, then the list of friends. A missing step opens its own
  // dialog and ends here, so the player has to tap the face again afterwards.
  if (!users.IsFbConnected(true)) return modals::OpenFacebookBenefits("LOGIN_WITH_FB");
  if (!users.HasFriendListPermission()) return modals::OpenFacebookPermission("");
  modals::OpenSimpleFriendList(FriendListType::SendDice, "SEND_DICE");
}

void NewDiceInfoModal::OnClick_Request() {
  if (modals::CanShowNetworkError(true)) return;
  CloseModal();
  // This event counts faces from 0, so face 3 goes out as 2. The gift in SendDiceEvent keeps
  // counting from 1.
  Raise("request-dice", EventDataRequestDice{.faceId = requestedFace_ - 1, .diceId = diceID_});
}

void NewDiceInfoModal::OnClickInfo() {
  Click();
  // Page 3 is the one about giving faces away.
  modals::OpenDiceCollectionInfoModal(3);
}

void NewDiceInfoModal::SendDiceEvent(const std::string& friendId) {
  if (friendId.empty() || modals::CanShowNetworkError(true)) return;
  wire::SendDice gift;
  gift.diceId = diceID_;
  gift.faceId = sentFace_;
  gift.snuId = friendId;
  Network::Send("us", "SD", gift);
}

void NewDiceInfoModal::OnOpenRewardPopUp(const EventOpenRewardPopUp& reward) {
  rewardLayer->SetActive(true);
  popUp->Initialize(reward.coins, reward.coins, reward.gems, reward.gems, 0, 0, reward.cps,
                    reward.ammo);
  popUp->Owner().SetPosition(reward.screenPos);
}

// --- The first dice ---

void NewDiceInfoModal::ShowTutorial() {
  // Until the prize is collected, the dialog can't be closed and the craft list can't be opened.
  // This is why Refill ends the lesson as soon as nothing is left to collect.
  stubborn = lesson_ == Lesson::kCollect;
  closeButton->SetActive(!stubborn);
  craftButton->Get<Button>()->SetInteractable(!stubborn);
  collectTutorialArrowPointer->SetActive(stubborn);
  bool isInUse = CurrentUser().GetActiveDice() == diceID_;
  // The arrow goes away once this dice is in use, also when a later Refill passes here.
  useTutorialArrowPointer->SetActive(lesson_ == Lesson::kUse && !isInUse);
}

void NewDiceInfoModal::EndTutorial() {
  // Moves on to using the dice instead of stopping, so that ShowTutorial can point at the next
  // button. The event lets the layer behind drop its own tutorial.
  lesson_ = Lesson::kUse;
  SetDiceTutorial(CurrentUser(), false);
  Raise("dice-notif-update");
}

// --- Answers ---

// A second tap finds the prize taken, when the dialog was left and opened anew after the first one.
void NewDiceInfoModal::TellFailure() {
  const UserData& user = CurrentUser();
  // Checks the dice that was asked for, not the one on show. If the player has it by now, nothing
  // was lost and no error is told.
  bool isTheirs = user.IsCraftDicePresent(asked_) || ValueOf(user, asked_).IsCollected();
  if (!isTheirs) FloatMessage("ERROR_GENERIC");
}

void NewDiceInfoModal::UseDiceAckEvent(const EventDataUseDice& answer) {
  if (answer.errorCode != 0) FloatMessage("ERROR_GENERIC");
  // Also after a failure, so that the button matches the dice really in use.
  Refill();
}

void NewDiceInfoModal::CollectDiceRewardAckEvent(const EventDataCollectDice& answer) {
  // A failure may come without an id, so it is handled whatever dice is shown; a success for
  // another dice is ignored.
  bool failed = answer.errorCode != 0 || answer.diceID.empty();
  if (!failed && answer.diceID != diceID_) return;
  WakeButtons();
  if (failed) TellFailure();
  // Has to come before Refill, which moves the lesson on once the prize is gone.
  if (lesson_ == Lesson::kCollect && !failed) LogSocialEvent("Dice_collection_2");
  Refill();
  if (failed) return;
  // The number of gems comes with the answer, the coins from the config.
  int coins = The<ConfigManager>().GetDiceCollectionInfo(diceID_).coins;
  FloatMessage(The<LocaleManager>().GetLocaleReplace("COLLECT_DICE_REWARD", "GEM_COUNT",
                                                     std::to_string(answer.reward), "COIN_COUNT",
                                                     std::to_string(coins)));
  gemEffect->Play();
  PlaySound("gem_collect_sound");
  Raise("dice-notif-update");
}

void NewDiceInfoModal::CraftDiceAckEvent(const EventDataCraftDice& answer) {
  if (answer.errorCode != 0) {
    // A player who has left the dialog isn't told of the failure.
    if (!IsRunning()) return;
    WakeButtons();
    TellFailure();
    return Refill();
  }
  // Copies the answer, since the lobby may run this long after the event is over.
  auto celebrate = [answer] {
    modals::OpenCraftAnimationModal(answer.craftDiceID, answer.coins, answer.gems,
                                    answer.clubPoints);
  };
  // With the dialog gone, the celebration waits for its turn in the lobby. Otherwise the dialog
  // closes first, to make room for it.
  if (!IsRunning()) return ShowInLobby(WaitlistType::None, celebrate);
  CloseModal();
  celebrate();
}

void NewDiceInfoModal::SendDiceAckEvent(const EventSendDiceAckData& answer) {
  FloatMessage(answer.errorCode == 0   ? "DICE_SENT"
               : answer.errorCode == 3 ? "OLDER_CLIENT"
               : answer.errorCode == 4 ? "DICE_LOCKED_FRIEND"
                                       : "ERROR_GENERIC");
  // Giving changes the copies, so the counts and share buttons are drawn anew.
  Refill();
}

void NewDiceInfoModal::ShowUpdatedUI() {
  After(1, [this] {
    // A second later the dialog may be closed, or be showing another kind, so both are checked
    // when the timer fires.
    if (Owner().IsActive() && Is(NewDiceInfoType::Basic)) Refill();
  });
}

}  // namespace game
