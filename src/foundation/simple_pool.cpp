/*
 * Pools are made on demand and found by the address of the template's element. Despawn doesn't
 * look in that map but follows the object's own PoolIdentifier, so it doesn't depend on what
 * Reload has cleared.
 */
#include "foundation/simple_pool.h"

#include "foundation/pool_identifier.h"
#include "foundation/singleton_steps.h"

namespace game {

template class Singleton<SimplePool>;

Object* SimplePool::Spawn(const Template& source, Vec2 position, float rotation) {
  if (!source) return nullptr;
  InitPool(source, DEFAULT_POOL_SIZE);
  return &pools_[&source.Element()]->Spawn(position, rotation);
}

void SimplePool::Despawn(Object& object) {
  auto* identifier = object.Get<PoolIdentifier>();
  if (identifier && identifier->myPool) {
    identifier->myPool->Despawn(object);
  } else {
    object.Destroy();
  }
}

void SimplePool::InitPool(const Template& source, int quantity) {
  // An existing pool keeps its size, so a call that asks for another quantity must come before the
  // first Spawn.
  if (!source || pools_.contains(&source.Element())) return;
  Pool& pool = Owner().AddChild("holder_" + source.Name()).Add<Pool>();
  pool.Init(source, quantity);
  pools_[&source.Element()] = pool;
}

}  // namespace game
