/*
 * Celebrates a new level on the star when "new-level-seen" is heard: sparks, then growth to 1.6, a
 * punch of the rotation and the way back to scale 1.
 */
#include "home/level_upgrade_trigger.h"

#include "engine/component_type.h"
#include "engine/tween.h"
#include "foundation/event_manager.h"

namespace game {
namespace {

const Components<LevelUpgradeTrigger> components;

}  // namespace

void LevelUpgradeTrigger::OnCreated() {
  Listen("new-level-seen", this, &LevelUpgradeTrigger::PlayLevelUpgradeAnim);
}

void LevelUpgradeTrigger::PlayLevelUpgradeAnim() {
  constexpr float kGrowth = 1.6f, kSeconds = 0.35f;
  Object& star = Owner();
  // A repeated event may find the star half grown and tilted, so old tweens end and the rotation
  // returns to 0 first.
  KillTweens(star);
  star.SetRotation(0);
  levelSparks->Play();
  Sequence cheer;
  cheer.Append(ScaleTo(star, kGrowth, kSeconds).SetEase(Ease::kOutBack));
  cheer.Append(PunchRotation(star, 14, 0.5f, 6));
  cheer.Append(ScaleTo(star, 1, kSeconds).SetEase(Ease::kInOutQuad));
}

}  // namespace game
