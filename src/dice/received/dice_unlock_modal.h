/*
 * Keeps the ids of the dice and the position of the one on show. Both page buttons go through
 * ShowDice, which wraps the position round and redraws.
 */
#pragma once

#include <string>
#include <vector>

#include "engine/image.h"
#include "engine/label.h"
#include "foundation/base_modal.h"
#include "foundation/locale.h"
#include "foundation/widgets/page_indicator.h"
#include "wire/types.h"

namespace game {

// Dice that were complete when the player logged in, one after the other, with what they paid.
class DiceUnlockModal : public BaseModal {
 public:
  void Initialize(const wire::List<wire::Text>& diceIds, int clubPoints);
  void OnNext() { ShowDice(shown_ + 1); }
  void OnPrev() { ShowDice(shown_ - 1); }

 private:
  void ShowDice(int index);

  Ref<Image> diceIcon;
  Ref<Locale> diceName;
  Ref<Label> info, coins, gems, clubPoints;
  Ref<Object> clubRow, left, right, dots;
  Template activeDot;

  // Own copies, so turning a page doesn't depend on the list given to Initialize.
  std::vector<std::string> diceIds_;
  // Written only by ShowDice, after wrapping; OnNext and OnPrev may therefore pass an index one
  // out of range.
  int shown_ = 0;
  // Decides only whether the club row shows. The number in it comes from the configuration of the
  // dice.
  bool hasClubPoints_ = false;
  std::vector<Ref<PageIndicator>> shownDots_;  // one for each dice

 public:
  static constexpr auto scene = Scene(
      Extends<BaseModal>, Needs<&DiceUnlockModal::diceIcon>, Needs<&DiceUnlockModal::diceName>,
      Needs<&DiceUnlockModal::info>, Needs<&DiceUnlockModal::coins>, Needs<&DiceUnlockModal::gems>,
      Needs<&DiceUnlockModal::clubPoints>, Needs<&DiceUnlockModal::clubRow>,
      Needs<&DiceUnlockModal::left>, Needs<&DiceUnlockModal::right>, Needs<&DiceUnlockModal::dots>,
      Needs<&DiceUnlockModal::activeDot>, Tap<&DiceUnlockModal::OnNext>,
      Tap<&DiceUnlockModal::OnPrev>);
};

}  // namespace game
