/*
 * Counts the time of a turn up, fills a ring with the share that has gone, and reports the last
 * third and the end. StartTimer sets the clock, OnUpdate moves it on while it isn't paused, and
 * EndTimer empties the ring.
 */
#include "play/board/timer.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/world.h"

namespace game {
namespace {

const Components<Timer> components;

}  // namespace

void Timer::StartTimer(float timeLeft, float totalTime) {
  // ShowGone divides by this, so it must not be 0.
  timeDuration_ = std::max(totalTime, 0.001f);
  // A turn can be joined half-way: with 10 of 30 seconds left, 20 have gone.
  stateTime_ = std::clamp(timeDuration_ - timeLeft, 0.f, timeDuration_);
  isRunning_ = started_ = true;
  ShowGone();
}

void Timer::EndTimer() {
  isRunning_ = started_ = false;
  selfImage->SetFillAmount(0);
  Hurry(false);
}

void Timer::Hurry(bool hurries) {
  // The callback runs only when the state changes, though ShowGone calls this on every frame.
  if (std::exchange(hurries_, hurries) != hurries && onHurry) onHurry(hurries);
}

void Timer::OnUpdate() {
  if (!isRunning_) return;
  stateTime_ += World::Current()->Delta();
  if (stateTime_ < timeDuration_) return ShowGone();
  // The timer ends before timeUp is called, so a timer started in that callback keeps running.
  EndTimer();
  if (timeUp) timeUp();
}

void Timer::ShowGone() {
  // Every step is another picture; finer ones can't be told apart.
  constexpr float kSteps = 180;
  constexpr float kLastPart = 1 / 3.f;
  float gone = stateTime_ / timeDuration_;
  selfImage->SetFillAmount(std::round(kSteps * gone) / kSteps);
  Hurry(gone > 1 - kLastPart);
}

}  // namespace game
