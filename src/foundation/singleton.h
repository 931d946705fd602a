#pragma once

#include "engine/component_type.h"
#include "engine/world.h"

namespace game {

using namespace engine;

// The base of every manager: a component that exists once, is made when first asked for, and
// survives scene changes. A manager that overrides OnCreated or OnDestroyed runs the base step
// first.
//
// Steps reach it by The<AudioManager>(). Once the application quits there is none: that ends them.
// Only destructors, and what must go on without it, ask Instance().
template <class T>
class Singleton : public Component {
 public:
  static T* Instance() {
    World* world = World::Current();
    if (!world || quittingWorld_ == world->Id()) return nullptr;
    if (!instance_ && !world->IsQuitting()) {
      world->AddRoot(std::string(TypeOf<T>().name)).template Add<T>();
    }
    return instance_.get();
  }

  void OnCreated() override {
    if (instance_) {
      Owner().Destroy();
      return;
    }
    instance_ = static_cast<T*>(this);
    Owner().SurviveSceneLoads();
  }

  void OnDestroyed() override {
    // A duplicate that removes itself leaves the kept instance reachable.
    if (instance_ == static_cast<T*>(this)) quittingWorld_ = World::Current()->Id();
  }

 private:
  static inline Ref<T> instance_;
  static inline int quittingWorld_ = 0;
};

template <class T>
T& The() {
  T* manager = T::Instance();
  if (!manager) throw Closing{};
  return *manager;
}

}  // namespace game
