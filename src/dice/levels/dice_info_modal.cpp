/*
 * Shows a dice's level, its undo skills and the way to its next level, and sends the upgrade to
 * the server. Initialize reads the player's level and the config, then fills the card, the words,
 * the skill rows and the buttons from them. UpgradeDice marks the dice as asked for in upgrades_
 * and sends the request. The "dice-upgrade" event later ends that wait and runs Initialize again,
 * so the new level comes from the user data and not from the tap.
 */
#include "dice/levels/dice_info_modal.h"

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "dice/modals.h"
#include "economy/modals.h"
#include "economy/store_type.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/number_formatter.h"
#include "net/modals.h"
#include "net/network.h"
#include "wire/account/documents.h"
#include "wire/economy/dice_cards.h"

namespace game {
namespace {

const Components<DiceInfoModal> components;

// Index of the extra undo in undoCosts: row 6 counts from 1, so its entry is 5.
constexpr size_t kExtraUndo = UndoSkill::kExtraUndo - 1;
constexpr float kCheerSeconds = 1;

}  // namespace

void DiceInfoModal::OnCreated() { Listen("dice-upgrade", this, &DiceInfoModal::OnUpgraded); }

void DiceInfoModal::Initialize(const std::string& diceId) {
  diceId_ = diceId;
  level_ = CurrentUser().GetDiceDataById(diceId).level;
  const wire::DiceInfo& info = The<ConfigManager>().GetDiceInfoById(diceId);
  bool isReady = diceCard->SetDiceInfo(info, false);
  ShowWords(info, level_);
  ShowSkills(info, level_, isReady);
  ShowButtons(level_, isReady);
}

void DiceInfoModal::ShowWords(const wire::DiceInfo& info, int level) {
  auto& locale = The<LocaleManager>();
  bool isArabic = locale.GetCurrLang() == Lang::Arabic;
  diceExplain->SetText(isArabic ? info.arDescription : info.description);
  skill->SetText(isArabic ? info.arLocation : info.location);
  std::string name = NameOf(info);
  // Level 0 shows the bare name.
  if (level > 0) name = locale.GetLocaleString("LEVEL", "NUM", std::to_string(level)) + " " + name;
  diceName->SetText(name);
}

// What the document leaves out changes nothing.
void DiceInfoModal::ShowSkills(const wire::DiceInfo& info, int level, bool isReady) {
  const auto& costs = info.undoCosts;
  bool hasExtraUndo = costs.size() > kExtraUndo && costs[kExtraUndo] == 0;
  for (int i = 0; i < int(undoSkills.size()); ++i) {
    // The reductions end before entry 5, which is a flag for the extra undo and not a price.
    bool hasCost = size_t(i) < std::min(costs.size(), kExtraUndo);
    // With level 2, rows 1 and 2 are active. A missing cost becomes the factor 1, which reads as
    // 0%.
    undoSkills[i]->Initialize(i + 1, i < level, hasCost ? costs[i] : 1, hasExtraUndo);
    // Index i is row i + 1, so i == level is the row that the next level unlocks.
    undoSkills[i]->ToggleAnimation(isReady && level > 0 && i == level);
  }
}

void DiceInfoModal::ShowButtons(int level, bool isReady) {
  int cost = CurrentUser().GetDiceLevelCost(level + 1);
  // Looked up by dice, so reopening the dialog during a request still shows the spinner and keeps
  // the button off.
  bool isAsked = bool(upgrades_[diceId_]);
  btnsContainer->SetActive(level > 0);
  spinner->SetActive(isAsked);
  upgradeBtn->SetInteractable(isReady && !isAsked);
  priceTag->SetActive(cost >= 0);
  upgradeCost->SetText(cost >= 10'000 ? NumberFormatter::ToSimpleK(cost) : std::to_string(cost));
}

void DiceInfoModal::UpgradeDice() {
  Click();
  if (modals::CanShowNetworkError(true)) return;
  UserData& user = CurrentUser();
  // Too little gold leads to the store before anything is marked as asked for.
  if (user.gold < user.GetDiceLevelCost(level_ + 1)) {
    return modals::OpenStoreModal(StoreType::Gold, -1, false);
  }
  upgradeBtn->SetInteractable(false);
  spinner->SetActive(true);
  upgrades_[diceId_].Begin();
  Network::Send("us", "DU", wire::DiceUpgrade{.diceId = diceId_});
}

void DiceInfoModal::UseDice() {
  Click();
  modals::OpenDiceSelectModal(diceId_);
}

// An answer that left the level as it was is no reason to cheer.
void DiceInfoModal::OnUpgraded(const std::string& diceId) {
  // Ended before the early return, so an answer for another dice is counted too, and before
  // Initialize, whose ShowButtons reads it.
  upgrades_[diceId].End();
  if (diceId != diceId_ || !IsRunning()) return;
  // Kept now because Initialize overwrites level_.
  int before = level_;
  Initialize(diceId);
  if (level_ <= before || level_ > int(undoSkills.size())) return;
  undoSkills[level_ - 1]->PlayUpgrade();
  diceCard->PlayUpgrade();
  PlaySound("upgrade");
  // Without this check the delayed call would enable a button that ShowButtons had left off.
  if (!upgradeBtn->IsInteractable()) return;
  // The next level costs more: the second tap of a quick finger doesn't buy it, too.
  upgradeBtn->SetInteractable(false);
  Later(kCheerSeconds, [this] { upgradeBtn->SetInteractable(true); });
}

}  // namespace game
