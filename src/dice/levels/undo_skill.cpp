/*
 * Draws one row of the undo skills: a price reduction, or for row kExtraUndo whether the dice has
 * the extra undo. Initialize sets the whole look first; ToggleAnimation and PlayUpgrade then add
 * to it.
 */
#include "dice/levels/undo_skill.h"

#include <algorithm>
#include <cmath>

#include "engine/component_type.h"
#include "foundation/locale_manager.h"

namespace game {
namespace {

const Components<UndoSkill> components;

// "1st"; other languages show the number alone.
std::string Ordinal(int row) {
  // Entry 0 serves row 4 and above, which is enough for rows up to 6 but not for 21.
  constexpr const char* kSuffixes[] = {"th", "st", "nd", "rd"};
  bool isEnglish = The<LocaleManager>().GetCurrLang() == Lang::English;
  return std::to_string(row) + (isEnglish ? kSuffixes[row < 4 ? row : 0] : "");
}

}  // namespace

void UndoSkill::Initialize(int row, bool isActive, float costFactor, bool hasExtraUndo) {
  bool isExtra = row == kExtraUndo;
  upgradeEffect->Owner().SetActive(false);
  number->SetText(Ordinal(row));
  unlocksAt->SetTag("LVL_NUM", {{"NUM", std::to_string(row)}});
  ShowUnlocked(isActive || isExtra);
  // The extra row is never locked; a dice without it shows it in grey.
  unlocked->SetGrey(isExtra && !hasExtraUndo);
  statsHeading->SetLocaleText(isExtra ? "EXTRA_UNDO" : "COST_REDUCE");
  if (isExtra) return mainStats->SetTag(hasExtraUndo ? "YES" : "NO");
  // Rounded, since 0.8 as a float gives slightly less than 20, which would be cut to 19%.
  mainStats->SetText(std::to_string(std::lround((1 - costFactor) * 100)) + "%");
}

void UndoSkill::ShowUnlocked(bool isUnlocked) {
  locked->SetActive(!isUnlocked);
  unlocked->Owner().SetActive(isUnlocked);
  disc->SetGrey(!isUnlocked);
  background->SetSprite(isUnlocked ? "Sprites/ui/card" : "Sprites/ui/panel_inner");
}

void UndoSkill::ToggleAnimation(bool isNext) {
  // False leaves the background that ShowUnlocked chose.
  if (isNext) background->SetSprite("Sprites/look/card_gold");
}

void UndoSkill::PlayUpgrade() {
  upgradeEffect->Owner().SetActive(true);
  upgradeEffect->Play();
}

}  // namespace game
