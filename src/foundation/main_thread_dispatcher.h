#pragma once

#include <functional>

#include "foundation/singleton.h"

namespace game {

// Brings work to the main thread, and runs what must outlive the screen that began it.
class MainThreadDispatcher : public Singleton<MainThreadDispatcher> {
 public:
  // Runs the action after the updates of a frame, in the order in which they came. Any thread may
  // call this once the dispatcher exists.
  void Dispatch(std::function<void()> action);

  // The rest is for the main thread.
  void Enqueue(Routine routine) { Run(std::move(routine)); }
  // Runs it at once.
  void Enqueue(const std::function<void()>& action);
  void RunAfterTime(float seconds, std::function<void()> action) {
    After(seconds, std::move(action));
  }
};

}  // namespace game
