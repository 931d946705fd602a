#pragma once

#include <algorithm>
#include <functional>
#include <limits>
#include <utility>

#include "server/clock.h"

namespace server {

// What a table that waits for people does next. Whatever they do, they put it off for a while only.
class NextStep {
 public:
  explicit NextStep(Clock& clock) : timers_(clock) {}

  // Nobody waits any more.
  void Cancel() {
    ++number_;
    due_ = latest_ = kNever;
  }
  // Takes the place of the step before.
  void Set(double pause, std::function<void()> step) {
    double now = timers_.Now();
    due_ = IsLate() ? std::min(due_, now + pause) : now + pause;
    latest_ = std::min(latest_, due_ + kPatience);
    timers_.After(due_ - now, [this, number = ++number_, step = std::move(step)] {
      if (number != number_) return;
      due_ = kNever;
      step();
    });
  }
  // Those who are there have waited for long enough for others to come...
  bool IsLate() const { return timers_.Now() > latest_; }
  // ... and for who is coming back: by then all other steps are done.
  bool IsTooLate() const { return timers_.Now() > latest_ + kPatience; }

 private:
  static constexpr double kPatience = 15;
  static constexpr double kNever = std::numeric_limits<double>::infinity();

  Timers timers_;
  int number_ = 0;
  double due_ = kNever, latest_ = kNever;
};

}  // namespace server
