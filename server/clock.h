#pragma once

#include <algorithm>
#include <cstdint>
#include <functional>
#include <memory>

namespace server {

// After this many seconds what comes daily comes again. Whoever plays every evening, a bit earlier
// or later, misses none.
constexpr int kDailyPause = 20 * 60 * 60;

// What the time is, and what happens later.
class Clock {
 public:
  virtual ~Clock() = default;

  // In seconds. Only differences mean something.
  virtual double Now() const = 0;
  // The same in seconds since 1970, for what outlasts the server.
  virtual double UnixTime() const = 0;
  int64_t UnixSeconds() const { return static_cast<int64_t>(UnixTime()); }
  // Until that Unix time; 0 when it is over.
  int64_t SecondsUntil(int64_t unixTime) const {
    return std::max<int64_t>(unixTime - UnixSeconds(), 0);
  }
  virtual void After(double seconds, std::function<void()> step) = 0;
};

// Keeps people from doing more than their hands can: each deed takes so many seconds, and a number
// of them may come at once.
class Pace {
 public:
  Pace(double seconds, int atOnce) : seconds_(seconds), ahead_(seconds * atOnce) {}

  // How long the next one has to wait; mostly 0.
  double Wait(double now) const { return std::max(until_ - now - ahead_, 0.0); }
  void Count(double now, double deeds = 1) { until_ = std::max(until_, now) + deeds * seconds_; }
  // Counts one that needn't wait.
  bool Allows(double now) {
    if (Wait(now) > 0) return false;
    Count(now);
    return true;
  }

 private:
  double seconds_, ahead_, until_ = 0;
};

// The later steps of one owner: they end with it.
class Timers {
 public:
  explicit Timers(Clock& clock);

  double Now() const { return clock_.Now(); }
  void After(double seconds, std::function<void()> step);

 private:
  Clock& clock_;
  const std::shared_ptr<char> owner_;
};

}  // namespace server
