/*
 * Runs the lobby's collection page: it shows the dice in use, slides between the kinds, keeps the
 * badges on the tabs and leads the player to the first dice. Nearly everything is drawn from the
 * current user, so the answers it listens for mostly just cause a redraw. While the tutorial runs,
 * pause_ holds back popups; it also tells the delayed steps and the badge update whether the
 * tutorial is still on.
 */
#include "dice/collection/dice_collection_layer.h"

#include <algorithm>
#include <cmath>

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "dice/dice_picture.h"
#include "dice/dice_tutorial.h"
#include "dice/modals.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/waitlist_manager.h"
#include "lobby/table_manager.h"
#include "net/modals.h"
#include "net/network.h"
#include "wire/economy/dice_cards.h"
#include "wire/economy/dice_collection.h"

namespace game {
namespace {

const Components<DiceCollectionLayer> components;

// Page n rests with the container at x = -800 * n.
constexpr float kPageWidth = 800;
constexpr float kPremium = 1.2f;
constexpr int kCraftPage = 1, kSpecialPage = 2;
// Matched by index with the pages of the scene, which must stand in this order and number no more
// than three.
constexpr NewDiceInfoType kKinds[] = {NewDiceInfoType::Basic, NewDiceInfoType::Craft,
                                      NewDiceInfoType::Special};

// Two tabs stand in one view, and three in the other.
int PageOf(size_t tab) { return int(tab < 2 ? tab : tab - 2); }

void ShowDock(bool shown) {
  // The lobby may be absent, and then there is no dock to change.
  if (auto* lobby = TableManager::InScene()) lobby->ShowDock(shown);
}

}  // namespace

void DiceCollectionLayer::OnCreated() {
  TableItem::OnCreated();
  ListenWhileShown("use-dice-ack", this, &DiceCollectionLayer::UseDiceAckEvent);
  ListenWhileShown("collect-dice-ack", this, &DiceCollectionLayer::DiceNotifUpdate);
  ListenWhileShown("craft-dice-ack", this, &DiceCollectionLayer::CraftDiceAckEvent);
  ListenWhileShown("dice-notif-update", this, &DiceCollectionLayer::DiceNotifUpdate);
  ListenWhileShown("continue-dice-tutorial", this, &DiceCollectionLayer::PointAtDice);
  ListenWhileShown("user-get", this, &DiceCollectionLayer::ShowActiveDice);
  ListenWhileShown("user-get", this, &DiceCollectionLayer::DiceNotifUpdate);
}

void DiceCollectionLayer::OnDisabled() {
  // Leaving in the middle of the tutorial must release the popups and bring back the dock, or both
  // would stay as the tutorial left them.
  if (pause_) HideTutorial();
}

void DiceCollectionLayer::Initialize() {
  bool hasSpecial = !CurrentUser().specialDices.empty();
  twoBtnView->SetActive(!hasSpecial);
  threeBtnView->SetActive(hasSpecial);
  for (size_t i = 0; i < pages.size(); ++i) pages[i]->Show(kKinds[i]);
  // Set at once, without a slide, so that the container agrees with ShowTabs(0) even if another
  // page was left open.
  pageContainer->SetAnchoredPosition({0, pageContainer->AnchoredPosition().y});
  ShowTabs(0);
  ShowActiveDice();
  DiceNotifUpdate();
  CheckTutorial();
}

// --- Pages ---

void DiceCollectionLayer::OnClickPage(int page) {
  Click();
  SlideTo(page);
}

// Only from where another page rests: a tap while they slide does nothing.
void DiceCollectionLayer::SlideTo(int page) {
  // At x = -800 this is 1, a page at rest. Halfway, at -400, it is 0.5, which is 400 units from
  // rest, so the tap is dropped.
  float shown = -pageContainer->AnchoredPosition().x / kPageWidth;
  bool rests = std::abs(shown - std::round(shown)) * kPageWidth < 0.01f;
  if (!rests || std::lround(shown) == page) return;
  MoveAnchoredX(*pageContainer, -kPageWidth * float(page), 0.2f);
  ShowTabs(page);
  if (page != kSpecialPage) return;
  // Seeing the special page is what clears its badge. The event then brings DiceNotifUpdate back
  // here to redraw the counts.
  CurrentUser().readySpecialDices = wire::List<wire::Text>::Empty();
  Raise("dice-notif-update");
}

void DiceCollectionLayer::ShowTabs(int page) {
  // The tabs of both views are set, including those of the hidden one: tabs 0 and 1 stand for
  // pages 0 and 1, and tabs 2, 3 and 4 for pages 0, 1 and 2.
  for (size_t tab = 0; tab < tabsOn.size(); ++tab) {
    tabsOn[tab]->SetActive(PageOf(tab) == page);
    tabsOff[tab]->SetActive(PageOf(tab) != page);
  }
  genericInfo->SetActive(page != kSpecialPage);
  genericText->SetTag(page == kCraftPage ? "SPARE_FACES_MAKE" : "DICE_PRIZE");
}

void DiceCollectionLayer::DiceNotifUpdate() {
  const UserData& user = CurrentUser();
  const wire::List<wire::Text>* ready[] = {&user.readyBasicDices, &user.readyCraftDices,
                                           &user.readySpecialDices};
  for (size_t tab = 0; tab < readyNotif.size(); ++tab) {
    readyNotif[tab]->UpdateCount(int(ready[PageOf(tab)]->size()));
  }
  // The dice dialog raises this same event when its lesson ends, so a cleared flag closes the
  // tutorial here too.
  if (pause_ && !user.eligibleForDiceRewardTutorial) HideTutorial();
}

void DiceCollectionLayer::OnClickInfo() {
  Click();
  modals::OpenDiceCollectionInfoModal(1);
}

void DiceCollectionLayer::OnClickLevels() {
  Click();
  modals::OpenCollectionModal();
}

void DiceCollectionLayer::CraftDiceAckEvent(const EventDataCraftDice& answer) {
  if (answer.errorCode != 0) return;
  SlideTo(kCraftPage);
  DiceNotifUpdate();
}

// --- The dice in use ---

void DiceCollectionLayer::ShowActiveDice() {
  // No id means that the plain dice is in use, so the button that returns to it has nothing to do.
  const std::string& id = CurrentUser().GetActiveDice();
  useBasic->SetInteractable(!id.empty());
  if (id.empty()) {
    activeDice->SetSprite("Sprites/dice/face_6");
    activeDice->Owner().SetScale(1);
    return activeDiceName->SetLocaleText("BASIC");
  }
  ShowDice(*activeDice, id, kPremium);
  activeDiceName->SetLocaleText(The<ConfigManager>().GetDiceCollectionInfo(id).diceName);
}

void DiceCollectionLayer::OnClickUseBasicDice() {
  Click();
  if (modals::CanShowNetworkError(true) || CurrentUser().GetActiveDice().empty()) {
    return;
  }
  Network::Send("us", "UD", wire::UseDice{.diceId = ""});
}

void DiceCollectionLayer::UseDiceAckEvent(const EventDataUseDice& answer) {
  if (answer.errorCode != 0) return FloatMessage("ERROR_GENERIC");
  // The new choice is read from the user, not from the answer, so the user must hold it before
  // this event is raised.
  ShowActiveDice();
}

// --- The first dice ---

void DiceCollectionLayer::CheckTutorial() {
  // Clears what an earlier visit left, so that the tutorial starts from a known state.
  HideTutorial();
  UserData& user = CurrentUser();
  if (!user.eligibleForDiceRewardTutorial) return;
  // Without a ready dice there is nothing to teach, and the tutorial is turned off for this user.
  if (user.readyBasicDices.empty()) return SetDiceTutorial(user, false);
  // Must be held before the timers fire, because ShowTutorialDice gives up without it. The dice
  // first appears with a face missing and is whole 1.2 seconds later.
  pause_ = The<WaitlistManager>().Pause();
  After(0.3f, [this] { ShowTutorialDice(false); });
  After(1.5f, [this] { ShowTutorialDice(true); });
}

void DiceCollectionLayer::ShowTutorialDice(bool isWhole) {
  const UserData& user = CurrentUser();
  // The tutorial may have ended, or the prize been taken, while the timer ran.
  if (!pause_ || user.readyBasicDices.empty()) return;
  ShowDock(false);
  tutorialObj->SetActive(true);
  // The first card of the page lies below it.
  const auto& ready = user.readyBasicDices;
  bool isFirst = !user.sortedBasicDiceIds.empty() &&
                 std::ranges::find(ready, user.sortedBasicDiceIds[0]) != ready.end();
  // Prefers the dice of the first card, so the copy on top matches what lies below. While a face
  // is missing, the last argument also blocks taps.
  tutorialDiceCard->SetNewDiceInfo(isFirst ? user.sortedBasicDiceIds[0] : ready[0],
                                   NewDiceInfoType::Basic, !isWhole);
  tutorialDiceCard->SetTutorial(true);
  if (!isWhole) return;
  PunchScale(tutorialDiceCard->Owner(), {0.15f, 0.15f}, 0.5f, 4);
  PointAtDice(true);
}

void DiceCollectionLayer::PointAtDice(bool shown) {
  // The delay lets other dialogs come or go first. A pending gift is dealt with before the
  // tutorial is checked, so it is shown even when no tutorial runs; as long as a dialog is open,
  // this tries again every second.
  After(1, [this, shown] {
    if (!Owner().IsActive()) return;
    auto& modals = The<ModalManager>();
    if (auto face = The<UserManager>().pendingDiceFaceReward) {
      // Whoever is quick has opened the dice already, and sees the gift after it.
      if (modals.IsModalOpen()) return PointAtDice(shown);
      // Opening it clears what is pending.
      return modals::OpenDiceFaceRecieveModal(*face);
    }
    if (!tutorialObj->IsActive()) return;
    if (!modals.IsModalOpenByName("DiceFaceReceiveModal")) tutorialArrowPointer->SetActive(shown);
  });
}

void DiceCollectionLayer::HideTutorial() {
  // Dropping the handle gives up this layer's hold on the popups. It is harmless when no tutorial
  // was running.
  pause_ = nullptr;
  ShowDock(true);
  tutorialObj->SetActive(false);
  tutorialArrowPointer->SetActive(false);
}

}  // namespace game
