/*
 * Gathers actions from many threads under one lock and gives them up in a single batch; after
 * Close, new ones are dropped.
 */
#include "engine/main_thread.h"

#include <utility>

#include "engine/world.h"

namespace engine {

std::shared_ptr<MainThread> MainThread::Current() { return World::Current()->mainThread; }

void MainThread::Post(std::function<void()> action) {
  std::lock_guard lock(lock_);
  if (!closed_) actions_.push_back(std::move(action));
}

std::vector<std::function<void()>> MainThread::Take() {
  std::lock_guard lock(lock_);
  return std::exchange(actions_, {});
}

void MainThread::Close() {
  // Declared before the lock, so the dropped actions are destroyed after it is released, and their
  // destructors may post again without a deadlock.
  std::vector<std::function<void()>> dropped;
  std::lock_guard lock(lock_);
  closed_ = true;
  dropped.swap(actions_);
}

}  // namespace engine
