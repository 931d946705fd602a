#pragma once

#include <functional>
#include <memory>
#include <mutex>
#include <utility>
#include <vector>

namespace engine {

// The queue of work for the main thread. Worker threads and outside services may keep it for as
// long as they like: once the world is gone, what they post is dropped.
class MainThread {
 public:
  // The queue of the running world.
  static std::shared_ptr<MainThread> Current();

  // Runs the action after the late updates. Any thread may call this.
  void Post(std::function<void()> action) {
    std::lock_guard lock(lock_);
    if (!closed_) actions_.push_back(std::move(action));
  }
  std::vector<std::function<void()>> Take() {
    std::lock_guard lock(lock_);
    return std::exchange(actions_, {});
  }
  void Close() {
    std::vector<std::function<void()>> dropped;
    std::lock_guard lock(lock_);
    closed_ = true;
    dropped.swap(actions_);
  }

 private:
  std::mutex lock_;
  std::vector<std::function<void()>> actions_;
  bool closed_ = false;
};

}  // namespace engine
