/*
 * Runs queued functions one at a time on a single thread; one mutex guards the queue and both
 * flags, and one condition variable wakes the thread and whoever waits for it.
 */
#include "engine/worker.h"

#include <cstdio>
#include <exception>
#include <utility>

namespace engine {

Worker::~Worker() {
  {
    std::lock_guard lock(lock_);
    ending_ = true;
  }
  changed_.notify_all();
  if (thread_.joinable()) thread_.join();
}

void Worker::Run(std::function<void()> work) {
  {
    std::lock_guard lock(lock_);
    waiting_.push_back(std::move(work));
    if (!thread_.joinable()) thread_ = std::thread([this] { Work(); });
  }
  changed_.notify_all();
}

void Worker::Wait() {
  std::unique_lock lock(lock_);
  changed_.wait(lock, [this] { return waiting_.empty() && !working_; });
}

void Worker::Work() {
  std::unique_lock lock(lock_);
  while (true) {
    changed_.wait(lock, [this] { return !waiting_.empty() || ending_; });
    // Work given before the destructor still runs, because the thread leaves only with an empty
    // queue.
    if (waiting_.empty()) return;
    std::function<void()> work = std::move(waiting_.front());
    waiting_.pop_front();
    working_ = true;
    lock.unlock();
    try {
      work();
    } catch (const std::exception& error) {
      std::fprintf(stderr, "background work: %s\n", error.what());
    }
    // Frees what the function captured without holding the lock, and before Wait can return.
    work = nullptr;
    lock.lock();
    working_ = false;
    changed_.notify_all();
  }
}

}  // namespace engine
