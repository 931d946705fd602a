#pragma once

#include <unordered_map>

#include "foundation/pool.h"
#include "foundation/singleton.h"

namespace game {

// Objects that are used again and again, such as the rows of lists. There is a pool for each
// template.
class SimplePool : public Singleton<SimplePool> {
 public:
  static constexpr int DEFAULT_POOL_SIZE = 4;

  // None without a template. The object hangs below its pool until the caller puts it elsewhere.
  Object* Spawn(const Template& source, Vec2 position = {}, float rotation = 0);
  // Parks the object for the next Spawn. One that no pool made is destroyed.
  void Despawn(Object& object);
  void InitPool(const Template& source, int quantity);
  // Begins with new pools; what the old ones made stays as it is.
  void Reload() { pools_.clear(); }

 private:
  std::unordered_map<const LayoutElement*, Ref<Pool>> pools_;
};

}  // namespace game
