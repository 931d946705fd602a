#include "dice/collection/dice_collection_layer.h"

#include <algorithm>

#include "account/config_manager.h"
#include "account/waitlist_manager.h"
#include "dice/collection/dice_order.h"
#include "economy/chests/reward_card.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "net/network.h"
#include "wire/economy/dice_collection.h"

namespace game {
namespace {

const Components<DiceCollectionLayer, DiceCollectionPage, NewDiceCard> components;

constexpr size_t kCardsAFrame = 4;
constexpr NewDiceInfoType kKinds[] = {NewDiceInfoType::Basic, NewDiceInfoType::Craft,
                                      NewDiceInfoType::Special};

const wire::DiceCollectionConfig& Config() {
  return The<ConfigManager>().GetDiceCollectionConfig();
}

}  // namespace

// --- A card ---

void NewDiceCard::OnCreated() {
  ListenWhileShown("collect-dice-ack", this, &NewDiceCard::OnCollected);
}

void NewDiceCard::SetNewDiceInfo(const std::string& id, NewDiceInfoType type) {
  diceId_ = id;
  diceType_ = type;
  for (auto& part : {progress, checkMark, anim, newBanner, lockIcon}) part->SetActive(false);
  notFoundText->SetText("");
  diceName->SetLocaleText(The<ConfigManager>().GetDiceCollectionInfo(id).diceName);
  if (Sprite face = DiceFace(id)) dicePoster->SetSprite(face);
  dicePoster->SetGrey(false);
  card->SetSprite("Sprites/ui/card");
  if (type == NewDiceInfoType::Craft) ShowCraft();
  if (type == NewDiceInfoType::Basic || type == NewDiceInfoType::Request) ShowBasic();
}

void NewDiceCard::ShowBasic() {
  const UserData& user = CurrentUser();
  wire::DiceValue value = ValueOf(user, diceId_);
  if (value.Packed() == 0) {
    dicePoster->SetGrey(true);
    lockIcon->SetActive(true);
    card->SetSprite("Sprites/ui/panel_inner");
    auto place = std::ranges::find(user.sortedBasicDiceIds, diceId_);
    int before = int(place - user.sortedBasicDiceIds.begin()) - int(user.myDices.size()) + 1;
    return notFoundText->SetText(
        The<LocaleManager>().GetLocaleString("COLLECT_DICES", "9999", std::to_string(before)));
  }
  newBanner->SetActive(IsNewDice(diceId_, NewDiceInfoType::Basic));
  if (value.IsCollected()) return checkMark->SetActive(true);
  int found = value.FacesFound();
  bool isReady = found == wire::DiceValue::kFaces;
  anim->SetActive(isReady);
  if (isReady) card->SetSprite("Sprites/look/card_gold");
  progress->SetActive(true);
  fillerBar->SetFillAmount(float(found) / wire::DiceValue::kFaces);
  count->SetText(std::to_string(found) + "/6");
}

void NewDiceCard::ShowCraft() {
  const UserData& user = CurrentUser();
  if (user.IsCraftDicePresent(diceId_)) {
    checkMark->SetActive(true);
    return newBanner->SetActive(IsNewDice(diceId_, NewDiceInfoType::Craft));
  }
  bool isReady = std::ranges::find(user.readyCraftDices, diceId_) != user.readyCraftDices.end();
  anim->SetActive(isReady);
  dicePoster->SetGrey(!isReady);
  if (isReady) card->SetSprite("Sprites/look/card_gold");
  notFoundText->SetTag(isReady ? "CRAFT_IT" : "NOT_CRAFTED");
}

void NewDiceCard::OpenDiceInfo() {
  The<AudioManager>().PlayEffect("click");
  newBanner->SetActive(false);
  SetNewDice(diceId_, false);
  The<ModalManager>().OpenNewDiceInfoModal(diceId_, diceName->GetLocaleTag(), diceType_, false);
}

void NewDiceCard::OnCollected(const EventDataCollectDice& answer) {
  if (answer.errorCode != 0 || answer.diceID != diceId_) return;
  SetNewDiceInfo(diceId_, diceType_);
}

// --- A page ---

void DiceCollectionPage::OnCreated() {
  ListenWhileShown("craft-dice-ack", this, &DiceCollectionPage::OnCrafted);
  ListenWhileShown("update_dice_collection_ui", this, &DiceCollectionPage::SetupCards);
}

void DiceCollectionPage::Show(NewDiceInfoType type) {
  type_ = type;
  SetupCards();
}

void DiceCollectionPage::SetupCards() {
  UserData& user = CurrentUser();
  sortedList_ = SortedDice(Config(), user, type_);
  if (type_ == NewDiceInfoType::Basic) {
    user.sortedBasicDiceIds = {};
    for (const std::string& id : sortedList_) user.sortedBasicDiceIds.push_back(id);
  }
  for (size_t i = sortedList_.size(); i < cards_.size(); ++i) cards_[i]->Owner().SetActive(false);
  filled_ = 0;
  scroll->SetNormalisedPosition({0, 1});
}

void DiceCollectionPage::OnUpdate() {
  for (size_t i = 0; i < kCardsAFrame && filled_ < sortedList_.size(); ++i, ++filled_) {
    if (filled_ == cards_.size()) {
      cards_.push_back(Instantiate(diceCardPrefab, diceCardHolder.get()).Get<NewDiceCard>());
    }
    cards_[filled_]->Owner().SetActive(true);
    cards_[filled_]->SetNewDiceInfo(sortedList_[filled_], type_);
  }
}

void DiceCollectionPage::OnCrafted(const EventDataCraftDice& answer) {
  if (answer.errorCode != 0) return;
  SetNewDice(answer.craftDiceID, true);
  SetupCards();
}

// --- The screen ---

void DiceCollectionLayer::OnCreated() {
  TableItem::OnCreated();
  ListenWhileShown("use-dice-ack", this, &DiceCollectionLayer::UseDiceAckEvent);
  ListenWhileShown("collect-dice-ack", this, &DiceCollectionLayer::DiceNotifUpdate);
  ListenWhileShown("craft-dice-ack", this, &DiceCollectionLayer::CraftDiceAckEvent);
}

void DiceCollectionLayer::Initialize() {
  specialTab->SetActive(!CurrentUser().specialDices.empty());
  for (size_t i = 0; i < pages.size(); ++i) pages[i]->Show(kKinds[i]);
  ShowActiveDice();
  DiceNotifUpdate();
  ShowPage(0);
  ShowTutorial();
}

void DiceCollectionLayer::OnClickPage(int page) {
  The<AudioManager>().PlayEffect("click");
  ShowPage(page);
}

void DiceCollectionLayer::ShowPage(int page) {
  for (int i = 0; i < int(pages.size()); ++i) {
    tabsOn[i]->SetActive(i == page);
    tabsOff[i]->SetActive(i != page);
    pages[i]->Owner().SetActive(i == page);
  }
  if (page != 2) return;
  CurrentUser().readySpecialDices = wire::List<wire::Text>::Empty();
  Raise("dice-notif-update");
}

void DiceCollectionLayer::ShowActiveDice() {
  const std::string& id = CurrentUser().GetActiveDice();
  useBasic->SetActive(!id.empty());
  if (id.empty()) {
    activeDice->SetSprite("Sprites/dice/face_6");
    return activeDiceName->SetLocaleText("BASIC");
  }
  if (Sprite face = DiceFace(id)) activeDice->SetSprite(face);
  activeDiceName->SetLocaleText(The<ConfigManager>().GetDiceCollectionInfo(id).diceName);
}

void DiceCollectionLayer::OnClickUseBasicDice() {
  The<AudioManager>().PlayEffect("click");
  if (The<ModalManager>().CanShowNetworkError(true) || CurrentUser().GetActiveDice().empty()) {
    return;
  }
  Network::Send("us", "UD", wire::UseDice{.diceId = ""});
}

void DiceCollectionLayer::OnClickInfo() {
  The<AudioManager>().PlayEffect("click");
  The<ModalManager>().OpenDiceCollectionInfoModal(1);
}

void DiceCollectionLayer::UseDiceAckEvent(const EventDataUseDice& answer) {
  if (answer.errorCode != 0) The<ModalManager>().OpenFloatMessage("ERROR_GENERIC");
  ShowActiveDice();
}

void DiceCollectionLayer::CraftDiceAckEvent(const EventDataCraftDice& answer) {
  if (answer.errorCode != 0) return;
  ShowPage(1);
  DiceNotifUpdate();
}

void DiceCollectionLayer::DiceNotifUpdate() {
  const UserData& user = CurrentUser();
  readyNotif[0]->UpdateCount(int(user.readyBasicDices.size()));
  readyNotif[1]->UpdateCount(int(user.readyCraftDices.size()));
  readyNotif[2]->UpdateCount(int(user.readySpecialDices.size()));
  if (tutorialHand->IsActive()) ShowTutorial();
}

void DiceCollectionLayer::ShowTutorial() {
  UserData& user = CurrentUser();
  bool isOver = !user.eligibleForDiceRewardTutorial || user.readyBasicDices.empty();
  if (isOver && (tutorialHand->IsActive() || user.eligibleForDiceRewardTutorial)) {
    user.eligibleForDiceRewardTutorial = false;
    YRPlayerPrefs::SetInt(Prefs::EligibleForDiceRewardTutorial, 0);
    YRPlayerPrefs::Flush();
    The<WaitlistManager>().tempPause = false;
  }
  tutorialHand->SetActive(!isOver);
}

}  // namespace game
