/*
 * Draws one dice of the collection as locked, in progress, ready or owned. SetNewDiceInfo first
 * resets the whole card, because pages reuse cards for other dice, and then lets the kind decide
 * what to add. Events about its own dice run the same path again, so a refreshed card can't keep
 * parts of its former state. A tap clears the new mark and opens the dialog.
 */
#include "dice/collection/new_dice_card.h"

#include <algorithm>

#include "account/config_manager.h"
#include "dice/collection/dice_order.h"
#include "dice/dice_picture.h"
#include "dice/modals.h"
#include "engine/component_type.h"
#include "engine/tween.h"
#include "engine/world.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"

namespace game {
namespace {

const Components<NewDiceCard> components;

constexpr float kPremium = 1.125f;
constexpr float kTremblePause = 4;

// How many dice must still be collected until this one opens.
int DiceBefore(const UserData& user, const std::string& id) {
  auto isLocked = [&](const auto& other) { return ValueOf(user, other).Packed() == 0; };
  auto place = std::ranges::find(user.sortedBasicDiceIds, id);
  // Counts the dice itself as well: with two locked dice ahead of it the answer is 3. The count
  // follows the order that the basic page stored in the user.
  return 1 + int(std::count_if(user.sortedBasicDiceIds.begin(), place, isLocked));
}

}  // namespace

void NewDiceCard::OnCreated() {
  ListenWhileShown("collect-dice-ack", this, &NewDiceCard::OnCollected);
  ListenWhileShown("update_dice_collection_ui", this, &NewDiceCard::OnFacesChanged);
}

// The tremble would otherwise go on for a hidden card; SetNewDiceInfo starts it again where it is
// due.
void NewDiceCard::OnDisabled() { CancelRepeat("tremble"); }

void NewDiceCard::SetNewDiceInfo(const std::string& id, NewDiceInfoType type, bool isTutorial) {
  diceId_ = id;
  diceType_ = type;
  // Refreshes leave this argument at false, so they also let taps through again.
  blockClickOp_ = isTutorial;
  for (auto& part : {progress, checkMark, newBanner, lockIcon}) part->SetActive(false);
  notFoundText->SetText("");
  diceName->SetLocaleText(The<ConfigManager>().GetDiceCollectionInfo(id).diceName);
  ShowDice(*dicePoster, id, kPremium);
  dicePoster->SetGrey(false);
  card->SetSprite("Sprites/ui/card");
  // Comes after the plain card sprite and before the kinds, which may turn the card golden. It
  // also stops a tremble left from the dice shown before, even for special dice, which add nothing
  // below.
  ShowReady(false);
  if (type == NewDiceInfoType::Craft) ShowCraft();
  if (type == NewDiceInfoType::Basic || type == NewDiceInfoType::Request) ShowBasic();
}

void NewDiceCard::ShowBasic() {
  wire::DiceValue value = ValueOf(CurrentUser(), diceId_);
  if (value.Packed() == 0) return ShowLocked();
  newBanner->SetActive(IsNewDice(diceId_, NewDiceInfoType::Basic));
  // In the tutorial the flag takes one face away: 6 found shows as "5/6", and the dice doesn't
  // count as complete.
  int found = value.FacesFound() - blockClickOp_;
  bool isComplete = found == wire::DiceValue::kFaces;
  // A complete dice with its prize taken needs just the check mark. With the prize still waiting,
  // it turns golden and keeps its full bar.
  if (isComplete && value.IsCollected()) return checkMark->SetActive(true);
  ShowReady(isComplete);
  progress->SetActive(true);
  fillerBar->SetFillAmount(float(found) / wire::DiceValue::kFaces);
  count->SetText(std::to_string(found) + "/6");
}

void NewDiceCard::ShowLocked() {
  dicePoster->SetGrey(true);
  lockIcon->SetActive(true);
  card->SetSprite("Sprites/ui/panel_inner");
  notFoundText->SetTag("COLLECT_DICES",
                       {{"9999", std::to_string(DiceBefore(CurrentUser(), diceId_))}});
}

void NewDiceCard::ShowCraft() {
  const UserData& user = CurrentUser();
  // A made dice is done, whatever the ready list says. Otherwise it is grey until it can be made.
  if (user.IsCraftDicePresent(diceId_)) {
    checkMark->SetActive(true);
    return newBanner->SetActive(IsNewDice(diceId_, NewDiceInfoType::Craft));
  }
  bool isReady = std::ranges::find(user.readyCraftDices, diceId_) != user.readyCraftDices.end();
  ShowReady(isReady);
  dicePoster->SetGrey(!isReady);
  notFoundText->SetTag(isReady ? "CRAFT_IT" : "NOT_CRAFTED");
}

void NewDiceCard::ShowReady(bool isReady) {
  anim->SetActive(isReady);
  // Cancelled first, so that a refresh never leaves two trembles running on one card.
  CancelRepeat("tremble");
  if (!isReady) return;
  card->SetSprite("Sprites/look/card_gold");
  // Cards for choosing a request turn golden but stay still.
  if (diceType_ == NewDiceInfoType::Request) return;
  // A random start between 0.5 and 4 seconds keeps ready cards from trembling in step; after that
  // each repeats every 4 seconds.
  float first = World::Current()->random.Float(0.5f, kTremblePause);
  Repeat("tremble", first, kTremblePause,
         [this] { PunchRotation(dicePoster->Owner(), 9, 0.6f, 5); });
}

void NewDiceCard::OpenDiceInfo() {
  if (blockClickOp_) return;
  Click();
  newBanner->SetActive(false);
  SetNewDice(diceId_, false);
  modals::OpenNewDiceInfoModal(diceId_, diceName->GetLocaleTag(), diceType_, isTutorial_);
}

void NewDiceCard::OnCollected(const EventDataCollectDice& answer) {
  // Every shown card hears this answer, and those of other dice must not redraw.
  if (answer.errorCode != 0 || answer.diceID != diceId_) return;
  SetNewDiceInfo(diceId_, diceType_);
  // The layer recounts its badges on this event.
  Raise("dice-notif-update");
}

void NewDiceCard::OnFacesChanged(const std::string& diceId) {
  if (diceId == diceId_) SetNewDiceInfo(diceId_, diceType_);
}

}  // namespace game
