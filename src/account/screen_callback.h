#pragma once

#include <functional>
#include <utility>

#include "engine/ref.h"

namespace game {

using namespace engine;

// What one screen wants to be told. It ends with the screen, and a later one takes its place.
//
//   users->DailyBonus.Set(*this, [this](int coins) { ShowCoins(coins); });
template <class... Args>
class ScreenCallback {
 public:
  void Set(Target& owner, std::function<void(Args...)> callback) {
    owner_ = owner;
    callback_ = std::move(callback);
  }
  void Clear() { owner_ = nullptr; }
  explicit operator bool() const { return static_cast<bool>(owner_); }

  // Does nothing when nobody waits for it.
  void operator()(Args... args) const {
    if (!owner_) return;
    auto callback = callback_;  // it may set or clear this
    callback(args...);
  }

 private:
  Ref<Target> owner_;
  std::function<void(Args...)> callback_;
};

}  // namespace game
