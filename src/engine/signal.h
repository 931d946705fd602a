#pragma once

#include <functional>
#include <memory>
#include <utility>
#include <vector>

#include "engine/ref.h"

namespace engine {

// A notice that many can listen to. A listener ends with its owner, and may be added or removed
// while the notice is being raised: added ones hear the next one.
template <class... Args>
class Signal {
 public:
  void Listen(Target& owner, std::function<void(Args...)> listener) {
    listeners_.push_back(std::make_shared<Entry>(Entry{Ref<Target>(owner), std::move(listener)}));
  }
  void Ignore(Target& owner) {
    for (auto& entry : listeners_) {
      if (entry->owner == &owner) entry->owner = nullptr;
    }
  }
  void Raise(Args... args) {
    auto hearing = listeners_;
    for (auto& entry : hearing) {
      if (entry->owner) entry->listener(args...);
    }
    std::erase_if(listeners_, [](const auto& entry) { return !entry->owner; });
  }

 private:
  struct Entry {
    Ref<Target> owner;
    std::function<void(Args...)> listener;
  };
  std::vector<std::shared_ptr<Entry>> listeners_;
};

}  // namespace engine
