#pragma once

#include "engine/particles.h"

namespace game {

using namespace engine;

// The star with the player's level. It celebrates a new one, once the notice of it is closed.
class LevelUpgradeTrigger : public Component {
 public:
  void OnCreated() override;
  void PlayLevelUpgradeAnim();

 private:
  Ref<Particles> levelSparks;

 public:
  static constexpr auto scene = Scene(Needs<&LevelUpgradeTrigger::levelSparks>);
};

}  // namespace game
