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
  dots->SetActive(diceIds_.size() > 1);
  if (!diceIds_.empty()) ShowDice(0);
}

void DiceUnlockModal::ShowDice(int index) {
  shown_ = index;
  left->SetActive(index > 0);
  right->SetActive(index + 1 < int(diceIds_.size()));
  for (int i = 0; i < int(shownDots_.size()); ++i) {
    i == index ? shownDots_[size_t(i)]->ActiveTransition()
               : shownDots_[size_t(i)]->InactiveTransition();
  }
  const std::string& id = diceIds_[size_t(index)];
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
