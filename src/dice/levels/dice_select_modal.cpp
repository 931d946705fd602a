/*
 * Lets the player put one dice into the kinds of game listed in kKinds, and saves the choices
 * together. A tap on a slot goes up to DiceSelectModal::OnSlotActivity, which redraws the slot at
 * once and notes the change in diceSettings_. That map holds the differences still to be saved,
 * and the save button is active while it has entries. OnSave sends it and turns the spinner on;
 * the "dice-setting" event then closes the dialog.
 */
#include "dice/levels/dice_select_modal.h"

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "dice/dice_picture.h"
#include "engine/characters.h"
#include "engine/component_type.h"
#include "engine/tween.h"
#include "foundation/asset_manager.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"
#include "net/network.h"
#include "wire/account/documents.h"
#include "wire/economy/dice_cards.h"

namespace game {
namespace {

const Components<DiceUseSlot, DiceSelectModal> components;

using wire::GameMode, wire::RoomType;

// Stands for an emptied slot in the saved map, while SetCurrDice takes an empty string for the
// same.
constexpr const char* kEmptied = "0";

struct Kind {
  GameMode mode;
  RoomType room;
};
// A slot's index picks its kind here, so the order must match the slots of the scene, and there
// can be no more slots than entries.
constexpr Kind kKinds[] = {
    {GameMode::OneVsOne, RoomType::Classic},   {GameMode::OneVsOne, RoomType::Quick},
    {GameMode::FourPlayer, RoomType::Classic}, {GameMode::FourPlayer, RoomType::Quick},
    {GameMode::Private, RoomType::Classic},    {GameMode::Private, RoomType::Quick},
    {GameMode::Teamup, RoomType::Classic},     {GameMode::Teamup, RoomType::Quick},
};

std::string ModeText(GameMode mode) {
  if (mode == GameMode::OneVsOne) return "1vs1";
  if (mode == GameMode::FourPlayer) return "4P";
  return characters::Upper(Localized(mode == GameMode::Private ? "PRIVATE_MODE" : "TEAMUP_MODE"));
}

// Mode and room by their enum numbers: mode 2 with room 1 gives "2:1". Renumbering either enum
// changes the keys that are sent.
std::string KeyOf(const DiceUseSlot& slot) {
  return std::to_string(int(slot.GetGameMode())) + ":" + std::to_string(int(slot.GetRoomType()));
}

}  // namespace

// --- A slot ---

GameMode DiceUseSlot::GetGameMode() const { return kKinds[slotIndex_].mode; }
RoomType DiceUseSlot::GetRoomType() const { return kKinds[slotIndex_].room; }

void DiceUseSlot::Initialize(int slotIndex) {
  // Set first, since GetGameMode and GetRoomType below read it.
  slotIndex_ = slotIndex;
  std::string room = The<LocaleManager>().GetLocaleRoomType(GetRoomType());
  std::string game = ModeText(GetGameMode()) + " " + characters::Upper(room);
  bool isPublic = GetGameMode() != GameMode::Private;
  typeStr->SetText(isPublic ? Localized("PUBLIC_GAME", "GAME", game) : game);
  SetCurrDice(CurrentUser().GetDiceByType(GetGameMode(), GetRoomType()).id);
}

// Changes the look of the slot alone; what will be saved is noted by OnSlotActivity.
void DiceUseSlot::SetCurrDice(const std::string& diceId) {
  bool isFilled = !diceId.empty();
  cardFill->SetActive(isFilled);
  removeBtn->SetActive(isFilled);
  cardEmpty->SetActive(!isFilled);
  diceName->SetText("");
  // An empty id has no picture or config to look up.
  if (!isFilled) return;
  ShowDice(*dicePoster, diceId, 1);
  diceName->SetText(NameOf(The<ConfigManager>().GetDiceInfoById(diceId)));
}

void DiceUseSlot::OnSlotSelected() {
  Owner().GetInParents<DiceSelectModal>()->OnSlotActivity(*this, true);
  PunchScale(*cardFill, {0.12f, 0.12f}, 0.3f, 3);
}

void DiceUseSlot::OnCardRemoved() {
  Owner().GetInParents<DiceSelectModal>()->OnSlotActivity(*this, false);
}

// --- The choice ---

void DiceSelectModal::OnCreated() {
  ListenWhileShown("dice-setting", this, &DiceSelectModal::OnDiceSettingUpdated);
}

void DiceSelectModal::Initialize(const std::string& diceId) {
  selectedDiceId_ = diceId;
  // Choices left from an earlier opening are dropped before the slots are filled from the user
  // data.
  diceSettings_ = wire::OrderedMap<wire::Text, wire::Text>::Empty();
  for (int i = 0; i < int(diceUseSlots.size()); ++i) diceUseSlots[i]->Initialize(i);
  BeginAnew();
}

void DiceSelectModal::OnSlotActivity(DiceUseSlot& slot, bool addition) {
  Click();
  std::string key = KeyOf(slot);
  slot.SetCurrDice(addition ? selectedDiceId_ : "");
  const wire::Text* asked = diceSettings_.Get(key);
  // What the user data holds for this slot, whatever was tapped here since.
  const wire::DiceData& held = CurrentUser().GetDiceByType(slot.GetGameMode(), slot.GetRoomType());
  // If the slot holds A and A is selected, removing it notes "0" and putting it back erases the
  // note, so nothing is left to save. If B is selected instead, the same two taps end with B
  // noted.
  if (addition && asked && *asked == kEmptied && held.id == selectedDiceId_) {
    diceSettings_.erase(key);  // It was only taken out and put back.
  } else {
    diceSettings_[key] = addition ? selectedDiceId_ : kEmptied;
  }
  ShowSave();
}

void DiceSelectModal::BeginAnew() {
  diceCard->SetDiceInfo(The<ConfigManager>().GetDiceInfoById(selectedDiceId_), false);
  spinner->SetActive(false);
  ShowSave();
}

// What was saved before the dialog was left is shown, but takes no new choice away.
void DiceSelectModal::OnDiceSettingUpdated() {
  // The spinner tells that this dialog has sent a save and was waiting for the answer.
  if (spinner->IsActiveSelf()) return CloseModal();
  // With choices pending, the slots stay as they are, or they would no longer show what
  // diceSettings_ will send.
  if (diceSettings_.empty()) Initialize(selectedDiceId_);
}

void DiceSelectModal::ShowSave() { saveBtn->SetInteractable(!diceSettings_.empty()); }

void DiceSelectModal::OnSave() {
  if (diceSettings_.empty()) return CloseModal();
  Click();
  // Turned off until BeginAnew, so a second tap can't send the same choices again.
  saveBtn->SetInteractable(false);
  spinner->SetActive(true);
  Network::Send("us", "DS", wire::DiceSetting{.diceSettings = diceSettings_});
  The<AssetManager>().LoadDice(selectedDiceId_);
}

}  // namespace game
