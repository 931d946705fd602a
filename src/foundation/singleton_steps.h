#pragma once

// What all managers do alike. Include this only in the .cpp of a manager, which compiles it:
//   template class Singleton<AudioManager>;

#include "engine/component_type.h"
#include "foundation/singleton.h"

namespace game {

template <class T>
Ref<T> Singleton<T>::instance_;
template <class T>
int Singleton<T>::quittingWorld_ = 0;

template <class T>
T* Singleton<T>::Instance() {
  World* world = World::Current();
  if (!world || quittingWorld_ == world->Id()) return nullptr;
  if (!instance_ && !world->IsQuitting()) {
    world->AddRoot(std::string(TypeOf<T>().name)).template Add<T>();
  }
  return instance_.get();
}

template <class T>
void Singleton<T>::OnCreated() {
  if (instance_) {
    Owner().Destroy();
    return;
  }
  instance_ = static_cast<T*>(this);
  Owner().SurviveSceneLoads();
}

template <class T>
void Singleton<T>::OnDestroyed() {
  // A duplicate that removes itself leaves the kept instance reachable.
  if (instance_ == static_cast<T*>(this)) quittingWorld_ = World::Current()->Id();
}

}  // namespace game
