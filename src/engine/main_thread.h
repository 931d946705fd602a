#pragma once

#include <functional>
#include <memory>
#include <mutex>
#include <vector>

namespace engine {

// The queue of work for the main thread. Worker threads and outside services may keep it for as
// long as they like: once the world is gone, what they post is dropped.
class MainThread {
 public:
  // The queue of the running world.
  static std::shared_ptr<MainThread> Current();

  // Runs the action after the late updates. Any thread may call this.
  void Post(std::function<void()> action);
  std::vector<std::function<void()>> Take();
  void Close();

 private:
  std::mutex lock_;
  std::vector<std::function<void()>> actions_;
  bool closed_ = false;
};

}  // namespace engine
