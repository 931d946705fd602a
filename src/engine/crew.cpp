#include "engine/crew.h"

#include <malloc.h>

#include <algorithm>
#include <cstdio>
#include <exception>
#include <utility>

namespace engine {
namespace {

constexpr size_t kWorthWaking = 4;

}  // namespace

Crew::~Crew() {
  {
    std::lock_guard lock(lock_);
    ending_ = true;
  }
  changed_.notify_all();
  for (std::thread& thread : threads_) thread.join();
}

void Crew::Start() {
  // What threads drew with and freed goes back to the system. Otherwise each of them would keep the
  // most that it ever needed.
  mallopt(M_MMAP_THRESHOLD, 128 << 10);
  mallopt(M_ARENA_MAX, 2);
  // One core is that of the caller.
  int count = std::clamp(int(std::thread::hardware_concurrency()) - 1, 1, 7);
  for (int i = 0; i < count; ++i) {
    threads_.emplace_back([this] {
      std::unique_lock lock(lock_);
      while (!ending_) {
        if (!Step(lock)) changed_.wait(lock);
      }
    });
  }
}

void Crew::Run(std::function<void()> work) {
  std::lock_guard lock(lock_);
  waiting_.push_back(std::move(work));
  if (waiting_.size() < kWorthWaking) return;
  if (threads_.empty()) Start();
  changed_.notify_all();
}

void Crew::Finish() {
  std::unique_lock lock(lock_);
  while (Step(lock)) {
  }
  changed_.wait(lock, [this] { return working_ == 0; });
}

bool Crew::Step(std::unique_lock<std::mutex>& lock) {
  if (waiting_.empty()) return false;
  std::function<void()> work = std::move(waiting_.front());
  waiting_.pop_front();
  ++working_;
  lock.unlock();
  try {
    work();
  } catch (const std::exception& error) {
    std::fprintf(stderr, "work beside the main thread: %s\n", error.what());
  }
  work = nullptr;
  lock.lock();
  if (--working_ == 0) changed_.notify_all();
  return true;
}

}  // namespace engine
