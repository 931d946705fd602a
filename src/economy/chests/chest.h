#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "engine/binding.h"
#include "engine/image.h"
#include "engine/particles.h"
#include "engine/tween.h"
#include "wire/economy/chest.h"

namespace game {

using namespace engine;

// The picture, below Sprites/, of what a tournament's winner gets. It is as precious as the entry.
std::string WinnersChest(int64_t entry);
// The one with this number, if there is one, or that of the type.
std::string ChestPicture(wire::ChestType type, int number);

// A chest that falls onto the stage, swells with light until it bursts open, and throws out one
// card after another.
class Chest : public Component {
 public:
  std::function<void()> cardOut;  // a card leaves the chest

  // Below Sprites/, "_open" for the open one.
  void StartFall(const std::string& picture);
  // Fills with light, and then trembles until the rewards are there. A player in a hurry sees less
  // of it.
  void StartPreReveal(bool isFast);
  void SetRewardReady();
  void PlayRevealAgain();
  void CloseChest();
  bool IsOpen() const { return chestOpen->Owner().IsActiveSelf(); }
  // Accepts a tap or refuses it: they need a pause, which gets shorter.
  bool IsTapable();
  bool IsFast() const { return isFast_; }

  void OnCreated() override { rest_ = body->LocalPosition(); }

 private:
  enum class State { kNone, kFalling, kReady, kPreReveal, kWaiting, kShowing, kNextReady, kClose };

  void Land();
  void SetLight(float strength, float seconds);
  void OnSwollen();
  void BurstOpen();
  void Reveal();

  Ref<Object> body;
  Ref<Image> chestOpen, chestClose;
  Ref<Image> seam, leak;  // light under the lid, and out of it
  Ref<Image> flash;
  Ref<Object> beam, spinner;
  Ref<Particles> burst;
  std::vector<Ref<Particles>> dust;

  Vec2 rest_;
  State currState_ = State::kNone;
  bool rewardReady_ = false;
  bool isFast_ = false;
  bool isRested_ = true;
  int pauseTenths_ = 12;
  int pause_ = 0;
  Tween motion_;

 public:
  static constexpr auto scene =
      Scene(Needs<&Chest::body>, Needs<&Chest::chestOpen>, Needs<&Chest::chestClose>,
            Needs<&Chest::seam>, Needs<&Chest::leak>, Needs<&Chest::flash>, Needs<&Chest::beam>,
            Needs<&Chest::spinner>, Needs<&Chest::burst>, Needs<&Chest::dust>);
};

}  // namespace game
