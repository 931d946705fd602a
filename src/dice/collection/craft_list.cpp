/*
 * Lists what can be crafted from one basic dice and passes a tapped craft to the enclosing
 * NewDiceInfoModal. Show builds a row for each open option, and SetupCards gives it the ids that
 * OnClickStart hands over and CraftDiceAckEvent later compares. The spinner marks a craft under
 * way and also blocks further taps.
 */
#include "dice/collection/craft_list.h"

#include "account/config_manager.h"
#include "dice/collection/dice_order.h"
#include "dice/collection/new_dice_info_modal.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"

namespace game {
namespace {

const Components<CraftDiceCard, CraftList> components;

constexpr float kPremium = 1.2f;

}  // namespace

// --- A row ---

void CraftDiceCard::OnCreated() {
  ListenWhileShown("craft-dice-ack", this, &CraftDiceCard::CraftDiceAckEvent);
}

// The row listens for answers only while it is shown. One that came while it was hidden would
// otherwise leave the spinner on and OnClickStart blocked.
void CraftDiceCard::OnDisabled() { spinnerStart->SetActive(false); }

void CraftDiceCard::SetupCards(const std::string& baseDiceId, const std::string& craftDiceId,
                               int required) {
  basicDiceID_ = baseDiceId;
  craftDiceID_ = craftDiceId;
  countRequired_ = required;
  const UserData& user = CurrentUser();
  ShowDice(*basicDice, baseDiceId, 1);
  ShowDice(*craftDice, craftDiceId, kPremium);
  diceName->SetLocaleText(The<ConfigManager>().GetDiceCollectionInfo(craftDiceId).diceName);
  count->SetText("x" + std::to_string(required));
  copy->SetText(required == 1 ? Localized("SET_ONE")
                              : std::to_string(required) + " " + Localized("SET"));
  spinnerStart->SetActive(false);
  // A dice can be crafted only once, so having it greys the button even when there are sets to
  // spare.
  bool canStart = CanSpare(user, baseDiceId, required) && !user.IsCraftDicePresent(craftDiceId);
  button->SetGrey(!canStart);
}

// A second tap while the server works would only bring a refusal.
void CraftDiceCard::OnClickStart() {
  if (spinnerStart->IsActiveSelf()) return;
  Click();
  // The row must sit under a NewDiceInfoModal, since the result is used without a check. The
  // spinner then follows what Craft returns.
  auto* dialog = Owner().GetInParents<NewDiceInfoModal>();
  spinnerStart->SetActive(dialog->Craft(basicDiceID_, craftDiceID_, countRequired_));
}

void CraftDiceCard::OnClickGiftIcon() {
  const wire::NewDice& info = The<ConfigManager>().GetDiceCollectionInfo(craftDiceID_);
  Raise("open-reward-popup", EventOpenRewardPopUp{.coins = info.coins,
                                                  .gems = info.gems,
                                                  .cps = info.clubPoints,
                                                  .screenPos = rewards->Position()});
}

void CraftDiceCard::CraftDiceAckEvent(const EventDataCraftDice& answer) {
  spinnerStart->SetActive(false);
  // Every row on show hears every answer, so the two ids pick out the one that was crafted. A
  // refusal comes without ids and greys none.
  if (answer.baseDiceID == basicDiceID_ && answer.craftDiceID == craftDiceID_) {
    button->SetGrey(true);
  }
}

// --- The list ---

void CraftList::Show(const std::string& baseDiceId) {
  const auto& config = The<ConfigManager>().GetDiceCollectionConfig();
  scrollContent->DestroyChildren();
  const auto* options = config.craft.Get(baseDiceId);
  for (const auto& option : options ? *options : wire::List<wire::CraftOptions>()) {
    // Options that craftDices lacks are skipped like those already crafted, so crafted_info below
    // appears whenever no row is left to show.
    bool isKnown = config.craftDices.contains(option.craftDiceId);
    if (!isKnown || CurrentUser().IsCraftDicePresent(option.craftDiceId)) continue;
    Object& row = Instantiate(craftCardPrefab, scrollContent.get());
    row.Get<CraftDiceCard>()->SetupCards(baseDiceId, option.craftDiceId, option.count);
  }
  crafted_info->SetActive(scrollContent->ChildCount() == 0);
}

}  // namespace game
