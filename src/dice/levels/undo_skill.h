#pragma once

#include "engine/image.h"
#include "engine/label.h"
#include "engine/particles.h"
#include "foundation/locale.h"

namespace game {

// What a level of a dice does for taking rolls back.
class UndoSkill : public Component {
 public:
  // The last of them is an extra undo, which a dice has at every level or at none.
  static constexpr int kExtraUndo = 6;

  // Rows count from 1; the factor tells what is left of the price.
  void Initialize(int row, bool isActive, float costFactor, bool hasExtraUndo);
  // It is what the next upgrade brings.
  void ToggleAnimation(bool isNext);
  void PlayUpgrade();

 private:
  void ShowUnlocked(bool isUnlocked);

  Ref<Object> locked;
  Ref<Image> unlocked, background, disc;
  Ref<Label> mainStats, number, unlocksAt;
  Ref<Locale> statsHeading;
  Ref<Particles> upgradeEffect;

 public:
  static constexpr auto scene =
      Scene(Needs<&UndoSkill::locked>, Needs<&UndoSkill::unlocked>, Needs<&UndoSkill::background>,
            Needs<&UndoSkill::disc>, Needs<&UndoSkill::mainStats>, Needs<&UndoSkill::number>,
            Needs<&UndoSkill::unlocksAt>, Needs<&UndoSkill::statsHeading>,
            Needs<&UndoSkill::upgradeEffect>);
};

}  // namespace game
