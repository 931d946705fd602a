/*
 * Declares the dialog that shows a crafted dice with its coins, gems and club points. Initialize
 * is its one entry and runs the private steps in order: Reset, StartAnimation and, from within the
 * sequence, ShowDiceAndRays.
 */
#pragma once

#include <string>

#include "engine/image.h"
#include "engine/particles.h"
#include "foundation/instant_modal.h"
#include "foundation/locale.h"

namespace game {

// Celebrates a dice that the player has made, and what that paid.
class CraftAnimationModal : public InstantModal {
 public:
  // An amount of 0 or less hides its row.
  void Initialize(const std::string& craftDiceId, int coinCnt, int gemCnt, int clubPts);

 private:
  void Reset();
  void StartAnimation();
  // Called by the sequence, not directly by Initialize.
  void ShowDiceAndRays();

  Ref<Object> rays, collectBtn, rewards;
  Ref<Locale> diceName;
  // Starts at scale 0 instead of being deactivated like the objects above.
  Ref<Object> ribbon;
  Ref<Image> craftDice, baseCircle;
  // Each must sit inside a row of its own, since its parent is what gets hidden.
  Ref<Label> gemCount, coinCount, clubPoints;
  Ref<Particles> craftEffect, collectEffect;

 public:
  static constexpr auto scene =
      Scene(Extends<InstantModal>, Needs<&CraftAnimationModal::rays>,
            Needs<&CraftAnimationModal::collectBtn>, Needs<&CraftAnimationModal::rewards>,
            Needs<&CraftAnimationModal::diceName>, Needs<&CraftAnimationModal::ribbon>,
            Needs<&CraftAnimationModal::craftDice>, Needs<&CraftAnimationModal::baseCircle>,
            Needs<&CraftAnimationModal::gemCount>, Needs<&CraftAnimationModal::coinCount>,
            Needs<&CraftAnimationModal::clubPoints>, Needs<&CraftAnimationModal::craftEffect>,
            Needs<&CraftAnimationModal::collectEffect>);
};

}  // namespace game
