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
    listeners_->push_back(std::make_shared<Entry>(Entry{Ref<Target>(owner), std::move(listener)}));
  }
  void Ignore(Target& owner) {
    for (auto& entry : *listeners_) {
      if (entry->owner == &owner) entry->owner = nullptr;
    }
  }
  void Raise(Args... args) {
    // A listener may destroy the signal itself.
    auto listeners = listeners_;
    auto hearing = *listeners;
    for (auto& entry : hearing) {
      if (entry->owner) entry->listener(args...);
    }
    std::erase_if(*listeners, [](const auto& entry) { return !entry->owner; });
  }

 private:
  struct Entry {
    Ref<Target> owner;
    std::function<void(Args...)> listener;
  };
  using List = std::vector<std::shared_ptr<Entry>>;
  std::shared_ptr<List> listeners_ = std::make_shared<List>();
};

}  // namespace engine
