#pragma once

#include <algorithm>
#include <vector>

#include "server/chance.h"
#include "server/clock.h"

namespace tests {

// Time that passes only when a test lets it. What the server leaves to chance is the same in each
// run.
class HandClock : public server::Clock {
 public:
  explicit HandClock(double unixTime = 1'800'000'000) : begin_(unixTime) {
    server::Chance().Seed(1);
  }

  double Now() const override { return now_; }
  double UnixTime() const override { return begin_ + now_; }
  void After(double seconds, std::function<void()> step) override {
    waiting_.push_back({now_ + std::max(seconds, 0.0), order_++, std::move(step)});
    std::ranges::push_heap(waiting_, Later);
  }
  // Takes the next step; false when nothing waits.
  bool Step() {
    if (waiting_.empty()) return false;
    std::ranges::pop_heap(waiting_, Later);
    Waiting next = std::move(waiting_.back());
    waiting_.pop_back();
    now_ = next.time;
    next.step();
    return true;
  }
  // The machine sleeps: nothing happens, and what was to happen waits as long as before.
  void Sleep(double seconds) { begin_ += seconds; }
  void Pass(double seconds) {
    double end = now_ + seconds;
    while (!waiting_.empty() && waiting_.front().time <= end) Step();
    now_ = end;
  }

 private:
  struct Waiting {
    double time;
    int order;
    std::function<void()> step;
  };
  static bool Later(const Waiting& a, const Waiting& b) {
    return a.time != b.time ? a.time > b.time : a.order > b.order;
  }

  double begin_;
  double now_ = 0;
  int order_ = 0;
  std::vector<Waiting> waiting_;
};

}  // namespace tests
