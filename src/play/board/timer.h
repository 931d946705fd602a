#pragma once

#include <functional>

#include "engine/binding.h"
#include "engine/image.h"

namespace game {

using namespace engine;

// The ring around a player's picture: it shows how much of the turn has gone. It stands still while
// dice roll or a pawn is on its way, so that time is never up in the middle of that.
class Timer : public Component {
 public:
  std::function<void()> timeUp;
  std::function<void(bool)> onHurry;  // the last seconds begin, or are over

  void StartTimer(float timeLeft, float totalTime);
  void EndTimer();
  void PauseTimer() { isRunning_ = false; }
  void ResumeTimer() { isRunning_ = stateTime_ < timeDuration_ && started_; }
  float GetTimeLeft() const { return timeDuration_ - stateTime_; }

  void OnUpdate() override;

 private:
  void ShowGone();
  void Hurry(bool hurries);

  Ref<Image> selfImage;  // fills up
  bool isRunning_ = false;
  bool started_ = false;
  bool hurries_ = false;
  float timeDuration_ = 30;
  float stateTime_ = 0;

 public:
  static constexpr auto scene = Scene(Needs<&Timer::selfImage>);
};

}  // namespace game
