#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/component.h"

namespace engine {

// The repeating timers of components, and one-shot delays.
class Timers {
 public:
  void Repeat(Component& owner, std::string name, float first, float period,
              std::function<void()> step);
  void CancelRepeat(const Component& owner, std::string_view name);
  bool IsRepeating(const Component& owner, std::string_view name) const;
  int After(Target& owner, float seconds, std::function<void()> step);
  void CancelAfter(int delay);
  // Timers started from here on count from this time.
  void BeginFrame(double now);
  // Runs what is due, in order of due time. One started meanwhile waits for the next frame.
  void Advance();

 private:
  struct Timer {
    Ref<Target> owner;
    std::string name;  // empty for a delay
    int id = 0;
    double due = 0;
    double period = 0;
    int64_t frame = 0;  // it may not run in this one
    std::function<void()> step;
  };
  void Add(Target& owner, std::string name, double first, double period,
           std::function<void()> step);
  Timer* NextDue();

  std::vector<Timer> timers_;
  double now_ = 0;
  int64_t frame_ = 0;
  int lastId_ = 0;
};

}  // namespace engine
