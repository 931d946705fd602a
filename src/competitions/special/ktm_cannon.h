#pragma once

#include <functional>
#include <string>

#include "engine/animator.h"
#include "engine/input.h"

namespace game {

using namespace engine;

// What a press on the cannon does.
enum class KTMCannonLock { Unlocked, NoAmmo, PendingReward };

// Aims while a finger holds it: a pointer swings to and fro. Fires when the finger leaves it, if it
// is loaded by then.
class KTMCannon : public Touchable {
 public:
  // With the angle of the pointer in degrees, from 0 to 360.
  std::function<void(float angle)> onFire;

  void SetInfo(Animator& cannon, Animator& pointer, Object& needle, const std::string& id);
  void SetLock(KTMCannonLock reason) { lock_ = reason; }

  bool OnPress(const Touch& touch) override;
  void OnRelease(const Touch& touch) override;
  void OnEnabled() override;

 private:
  // Triggers that no state took must not act later.
  void ResetSoon();

  Ref<Animator> cannon_, pointer_;
  Ref<Object> needle_;
  KTMCannonLock lock_ = KTMCannonLock::Unlocked;
  std::string eventID_;
  // How long no finger was on it since it was shown. The first moments after a shot don't count as
  // a new aim.
  double restSeconds_ = 0;
  double restingSince_ = -1;
};

}  // namespace game
