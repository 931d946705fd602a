#pragma once

#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>
#include <vector>

namespace engine {

// Threads that share work in no order, as many as the machine has cores. A few pieces are left to
// the caller, who is faster alone.
class Crew {
 public:
  Crew() = default;
  ~Crew();

  void Run(std::function<void()> work);
  // Helps until all is done. Nothing may count on being done before.
  void Finish();

 private:
  void Start();
  // Does the next piece of work; false when there is none.
  bool Step(std::unique_lock<std::mutex>& lock);

  std::mutex lock_;
  std::condition_variable changed_;
  std::deque<std::function<void()>> waiting_;
  int working_ = 0;
  bool ending_ = false;
  std::vector<std::thread> threads_;
};

}  // namespace engine
