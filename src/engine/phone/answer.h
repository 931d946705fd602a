#pragma once

#include <functional>
#include <memory>
#include <utility>

#include "engine/main_thread.h"
#include "engine/ref.h"

namespace engine {

// What an outside service calls when it has something to say. It may be called from any thread,
// late or never; the function runs on the main thread, in a later step, and only while its owner
// exists:
//
//   world.phone->http->Get(url, {*this, [this](const HttpResponse& response) { ... }});
template <class... Args>
class Answer {
 public:
  // Nobody wants to know.
  Answer() = default;
  template <class Function>
  Answer(Target& owner, Function function)
      : asked_(std::make_shared<const Asked>(
            Asked{MainThread::Current(), Ref<Target>(owner), std::move(function)})) {}

  void operator()(Args... args) const {
    if (!asked_) return;
    asked_->mainThread->Post([asked = asked_, ... args = std::move(args)] {
      if (asked->owner) asked->function(args...);
    });
  }

  // Whether its owner still exists. On the main thread only.
  bool IsWanted() const { return asked_ && asked_->owner; }

 private:
  struct Asked {
    std::shared_ptr<MainThread> mainThread;
    Ref<Target> owner;
    std::function<void(const Args&...)> function;
  };
  std::shared_ptr<const Asked> asked_;
};

}  // namespace engine
