#pragma once

#include <coroutine>
#include <cstdint>
#include <exception>
#include <utility>

namespace engine {

using RoutineId = uint64_t;

// What a routine waits for.
struct Wait {
  enum Kind { kFrame, kSeconds, kEndOfFrame } kind = kFrame;
  float seconds = 0;
};
inline Wait NextFrame() { return {Wait::kFrame}; }
inline Wait EndOfFrame() { return {Wait::kEndOfFrame}; }
inline Wait Seconds(float seconds) { return {Wait::kSeconds, seconds}; }

// A function that goes on over several frames:
//
//   Routine Shop::CountDown() {
//     for (int left = 3; left > 0; --left) {
//       label->SetText(std::to_string(left));
//       co_await Seconds(1);
//     }
//   }
//
// Arguments are copied into the routine, so take them by value.
class Routine {
 public:
  struct promise_type {
    Wait wait;
    std::exception_ptr error;
    Routine get_return_object() {
      return Routine(std::coroutine_handle<promise_type>::from_promise(*this));
    }
    std::suspend_always initial_suspend() { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    std::suspend_always await_transform(Wait next) {
      wait = std::move(next);
      return {};
    }
    void return_void() {}
    void unhandled_exception() { error = std::current_exception(); }
  };

  Routine(Routine&& other) noexcept : handle_(std::exchange(other.handle_, nullptr)) {}
  Routine& operator=(Routine&& other) noexcept {
    std::swap(handle_, other.handle_);
    return *this;
  }
  ~Routine() {
    if (handle_) handle_.destroy();
  }

  bool IsDone() const { return !handle_ || handle_.done(); }
  // Runs to the next wait and returns it.
  const Wait& Resume() {
    handle_.resume();
    if (handle_.promise().error) std::rethrow_exception(std::exchange(handle_.promise().error, {}));
    return handle_.promise().wait;
  }

 private:
  explicit Routine(std::coroutine_handle<promise_type> handle) : handle_(handle) {}
  std::coroutine_handle<promise_type> handle_;
};

}  // namespace engine
