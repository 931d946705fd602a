#pragma once

#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/world.h"

namespace game {

using namespace engine;

// A place where screens and managers wait for one kind of news. They are told in the order in which
// they came, and end with themselves.
//
//   Network::RouterJoinAckHandler.Add(this, &MiniGame::OnRouterJoined);
//   Network::RouterJoinAckHandler.Remove(this, &MiniGame::OnRouterJoined);
template <class... Args>
class HandlerSlot {
 public:
  template <class Owner, class Class>
  void Add(Owner* owner, void (Class::*handler)(Args...)) {
    Class* self = owner;
    handlers_.push_back(std::make_shared<Handler>(
        Handler{Ref<Target>(self), Identity(handler),
                [self, handler](Args... args) { (self->*handler)(args...); }}));
  }
  template <class Owner, class Class>
  void Remove(Owner* owner, void (Class::*handler)(Args...)) {
    Class* self = owner;
    for (auto& each : handlers_) {
      if (each->owner == self && each->identity == Identity(handler)) each->owner = nullptr;
    }
  }
  // In place of all others.
  template <class Owner, class Class>
  void Set(Owner* owner, void (Class::*handler)(Args...)) {
    Clear();
    Add(owner, handler);
  }
  void Clear() {
    for (auto& each : handlers_) each->owner = nullptr;
  }

  // Whether anyone waits.
  explicit operator bool() const {
    for (auto& each : handlers_) {
      if (each->owner) return true;
    }
    return false;
  }
  // Those who come meanwhile hear the next news. One who fails keeps it from nobody else.
  void operator()(Args... args) {
    std::erase_if(handlers_, [](const auto& each) { return !each->owner; });
    auto telling = handlers_;
    for (auto& each : telling) {
      if (!each->owner) continue;
      World::Current()->Guard("news from the server", [&] { each->call(args...); });
    }
  }

 private:
  struct Handler {
    Ref<Target> owner;
    std::string identity;  // the bytes of the member pointer
    std::function<void(Args...)> call;
  };
  template <class Pointer>
  static std::string Identity(Pointer handler) {
    return {reinterpret_cast<const char*>(&handler), sizeof(handler)};
  }

  std::vector<std::shared_ptr<Handler>> handlers_;
};

}  // namespace game
