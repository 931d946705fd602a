#pragma once

#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>

namespace engine {

// One thread that does work in the order in which it was given, so that the last of two writes to a
// file wins. It starts with the first work and ends when all is done.
class Worker {
 public:
  Worker() = default;
  ~Worker();

  void Run(std::function<void()> work);
  // Until everything given so far is done.
  void Wait();

 private:
  void Work();

  std::mutex lock_;
  std::condition_variable changed_;
  std::deque<std::function<void()>> waiting_;
  bool working_ = false;
  bool ending_ = false;
  std::thread thread_;
};

}  // namespace engine
