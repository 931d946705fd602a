#pragma once

#include <vector>

#include "engine/object.h"
#include "engine/template.h"

namespace game {

using namespace engine;

// The objects made from one template. Those that nobody uses are parked below its own object.
class Pool : public Component {
 public:
  // Room for `quantity` parked objects; none is made in advance.
  void Init(const Template& source, int quantity);
  // A parked object, or a new one when there is none. It is shown at this place of the world.
  Object& Spawn(Vec2 position, float rotation);
  void Despawn(Object& object);

 private:
  Object& Take();

  int nextId_ = 1;
  Template template_;
  std::vector<Ref<Object>> inactive_;
};

}  // namespace game
