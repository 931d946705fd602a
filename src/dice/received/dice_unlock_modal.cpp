/*
 * Fills the unlock screen from a list of dice ids and pages through them. Initialize stores the
 * ids, rebuilds the page dots and shows the first dice; ShowDice then redraws from the stored
 * list, so a page can only turn after Initialize.
 */
#include "dice/received/dice_unlock_modal.h"

#include "account/config_manager.h"
#include "dice/dice_picture.h"
#include "engine/component_type.h"
#include "foundation/locale_manager.h"
#include "foundation/number_formatter.h"
#include "wire/economy/dice_cards.h"

namespace game {
namespace {

const Components<DiceUnlockModal> components;

}  // namespace

void DiceUnlockModal::Initialize(const wire::List<wire::Text>& diceIds, int clubPoints) {
  diceIds_.assign(diceIds.begin(), diceIds.end());
  hasClubPoints_ = clubPoints != 0;
  dots->DestroyChildren();
  shownDots_.clear();
  for (size_t i = 0; i < diceIds_.size(); ++i) {
    shownDots_.push_back(Instantiate(activeDot, dots.get()).Get<PageIndicator>());
  }
  for (auto& part : {left, right, dots}) part->SetActive(diceIds_.size() > 1);
  if (!diceIds_.empty()) ShowDice(0);
}

// After the last one comes the first.
void DiceUnlockModal::ShowDice(int index) {
  int count = int(diceIds_.size());
  // Adding count first keeps a step back from the first dice positive: with 3 dice, -1 becomes (-1
  // + 3) % 3 = 2 and 3 becomes 0. With no dice this would divide by zero, so Initialize doesn't
  // call it then.
  shown_ = (index + count) % count;
  for (int i = 0; i < count; ++i) {
    i == shown_ ? shownDots_[size_t(i)]->ActiveTransition()
                : shownDots_[size_t(i)]->InactiveTransition();
  }
  const std::string& id = diceIds_[size_t(shown_)];
  const wire::NewDice& dice = The<ConfigManager>().GetDiceCollectionInfo(id);
  game::ShowDice(*diceIcon, id, 1);
  diceName->SetLocaleText(dice.diceName);
  info->SetTag("DICE_UNLOCK_INFO", {{"XYZ", Localized(std::string(dice.diceName))}});
  coins->SetText(NumberFormatter::ToSimpleK(dice.coins));
  gems->SetText(NumberFormatter::ToSimpleK(dice.gems));
  clubRow->SetActive(hasClubPoints_);
  clubPoints->SetText(NumberFormatter::ToSimpleK(dice.clubPoints));
}

}  // namespace game
