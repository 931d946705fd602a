#pragma once

#include <functional>
#include <string>

#include "engine/binding.h"
#include "engine/image.h"
#include "engine/particles.h"
#include "engine/tween.h"

namespace game {

using namespace engine;

// A chest that falls onto the stage, shakes, bursts open and throws out one card after another.
class Chest : public Component {
 public:
  std::function<void()> cardOut;  // a card leaves the chest

  // Below Sprites/, "_open" for the open one.
  void StartFall(const std::string& picture);
  // Shakes until the rewards are there; a player in a hurry sees less of it.
  void StartPreReveal(bool isFast);
  void SetRewardReady();
  void PlayRevealAgain();
  void CloseChest();
  // Accepts a tap or refuses it: they need a pause, which gets shorter.
  bool IsTapable();

 private:
  enum class State { kNone, kFalling, kReady, kPreReveal, kWaiting, kShowing, kNextReady, kClose };

  void OnShaken();
  void Reveal();

  Ref<Object> body;
  Ref<Image> chestOpen, chestClose;
  Ref<Object> beam, spinner;
  Ref<Particles> burst;

  State currState_ = State::kNone;
  bool rewardReady_ = false;
  bool isFast_ = false;
  bool isRested_ = true;
  int pauseTenths_ = 12;
  Tween motion_;

 public:
  static constexpr auto scene =
      Scene(Needs<&Chest::body>, Needs<&Chest::chestOpen>, Needs<&Chest::chestClose>,
            Needs<&Chest::beam>, Needs<&Chest::spinner>, Needs<&Chest::burst>);
};

}  // namespace game
