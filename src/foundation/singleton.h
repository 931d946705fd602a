#pragma once

#include "engine/world.h"

namespace game {

using namespace engine;

// The base of every manager: a component that exists once, is made when first asked for, and
// survives scene changes. A manager that overrides OnCreated or OnDestroyed runs the base step
// first. Its .cpp compiles this class for it; see "foundation/singleton_steps.h".
//
// Steps reach it by The<AudioManager>(). Once the application quits there is none: that ends them.
// Only destructors, and what must go on without it, ask Instance().
template <class T>
class Singleton : public Component {
 public:
  static T* Instance();

  void OnCreated() override;
  void OnDestroyed() override;

 private:
  static Ref<T> instance_;
  static int quittingWorld_;
};

template <class T>
T& The() {
  T* manager = T::Instance();
  if (!manager) throw Closing{};
  return *manager;
}

}  // namespace game
