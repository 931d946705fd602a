/*
 * Turns a press and a release on the cannon into a shot. A press starts aiming and loading, or
 * explains through the lock why it can't; the release reads the needle and reports its angle
 * through `onFire`. SetInfo must come before the first touch, since it supplies the animators and
 * the needle.
 */
#include "competitions/special/ktm_cannon.h"

#include <cmath>

#include "competitions/modals.h"
#include "engine/component_type.h"
#include "engine/world.h"
#include "foundation/modal_manager.h"
#include "net/modals.h"
#include "rules/special_event.h"

namespace game {
namespace {

const Components<KTMCannon> components;

constexpr float kResetAfter = 0.1f;
constexpr double kRest = 1;
constexpr const char* kLoaded = "Cannon_Loading_idle";

}  // namespace

void KTMCannon::SetInfo(Animator& cannon, Animator& pointer, Object& needle,
                        const std::string& id) {
  cannon_ = cannon;
  pointer_ = pointer;
  needle_ = needle;
  eventID_ = id;
  lock_ = KTMCannonLock::Unlocked;
}

void KTMCannon::OnEnabled() {
  restSeconds_ = 0;
  restingSince_ = -1;
}

void KTMCannon::ResetSoon() {
  After(kResetAfter, [this] {
    for (const char* aim : {"isAmmoAim", "isAmmoNotAim"}) pointer_->ResetTrigger(aim);
    for (const char* load : {"isCannonIdle", "isCannonLoading"}) cannon_->ResetTrigger(load);
  });
}

bool KTMCannon::OnPress(const Touch&) {
  if (restingSince_ >= 0) restSeconds_ += World::Current()->Now() - restingSince_;
  restingSince_ = -1;
  if (lock_ == KTMCannonLock::NoAmmo) {
    modals::OpenSpecialEventModal(eventID_, SpecialEventPrefabType::KTMAmmoSale);
  } else if (lock_ == KTMCannonLock::PendingReward) {
    FloatMessage("COLLECT_REWARDS_FIRST");
  } else if (!modals::CanShowNetworkError(true)) {
    // The rest adds up over all pauses since the cannon was shown. The first press has 0 and aims;
    // one 0.4 seconds after the release is too soon; a further pause of 0.7 makes 1.1, which aims
    // again.
    bool isTooSoon = restSeconds_ > 0 && restSeconds_ <= kRest;
    pointer_->SetTrigger(isTooSoon ? "isAmmoNotAim" : "isAmmoAim");
    cannon_->SetTrigger(isTooSoon ? "isCannonIdle" : "isCannonLoading");
    ResetSoon();
  }
  return true;
}

void KTMCannon::OnRelease(const Touch& touch) {
  // Noted before the lock is checked, so that pauses count for a locked cannon too.
  restingSince_ = World::Current()->Now();
  if (lock_ != KTMCannonLock::Unlocked) return;
  // Brings negative rotations into the range from 0 to below 360: -30 becomes 690 and then 330.
  float angle = std::fmod(needle_->Rotation() + 720, 360.f);
  // A finger that slid off the cannon, or let go before loading was done, cancels the shot.
  bool fires = Owner().Covers(touch.world) && cannon_->StateName() == kLoaded;
  pointer_->SetTrigger("isAmmoNotAim");
  if (fires) {
    cannon_->SetTrigger(rules::HitAt(angle).animation);
    if (onFire) onFire(angle);
  } else {
    cannon_->SetTrigger("isCannonIdle");
  }
  ResetSoon();
}

}  // namespace game
