#pragma once

#include <memory>
#include <utility>

#include "engine/main_thread.h"
#include "engine/ref.h"
#include "engine/signal.h"

namespace engine {

// The base of everything outside that gives notices. An implementation raises them from whichever
// thread they come; listeners hear them on the main thread, in a later step.
class Service : public Target {
 public:
  ~Service() override = default;

 protected:
  template <class... Args, class... Values>
  void Raise(Signal<Args...>& signal, Values... values) {
    mainThread_->Post([self = self_, &signal, ... values = std::move(values)] {
      if (self) signal.Raise(values...);
    });
  }

 private:
  const std::shared_ptr<MainThread> mainThread_ = MainThread::Current();
  const Ref<Service> self_{this};
};

}  // namespace engine
