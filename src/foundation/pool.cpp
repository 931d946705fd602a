/*
 * Hands out objects of one template and takes them back for later use. Spawn gets an object from
 * Take, which prefers the one parked last, then places and shows it. Despawn hides it and parks it
 * below the pool's owner.
 */
#include "foundation/pool.h"

#include "foundation/pool_identifier.h"

namespace game {

using namespace engine;

void Pool::Init(const Template& source, int quantity) {
  nextId_ = 1;
  template_ = source;
  inactive_.clear();
  inactive_.reserve(quantity);
}

Object& Pool::Spawn(Vec2 position, float rotation) {
  Object& object = Take();
  object.SetPosition(position);
  object.SetRotation(rotation);
  object.SetActive(true);
  return object;
}

Object& Pool::Take() {
  // Parked objects that are gone meanwhile are dropped on the way to one that still exists.
  while (!inactive_.empty()) {
    Ref<Object> parked = inactive_.back();
    inactive_.pop_back();
    if (parked) return *parked;
  }
  Object& made = Instantiate(template_, &Owner());
  made.name = template_.Name() + "_" + std::to_string(nextId_++);
  // The mark lets whoever holds the object find the pool it came from.
  made.Add<PoolIdentifier>().myPool = this;
  return made;
}

void Pool::Despawn(Object& object) {
  // Given back twice, it would be handed out twice.
  if (object.Parent() == &Owner() && !object.IsActiveSelf()) return;
  object.SetActive(false);
  object.SetParent(&Owner());
  inactive_.push_back(object);
}

}  // namespace game
