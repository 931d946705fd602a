#pragma once

#include <vector>

#include "engine/object.h"
#include "engine/template.h"

namespace game {

// The objects made from one template. Those that nobody uses are parked below its own object.
class Pool : public engine::Component {
 public:
  // Room for `quantity` parked objects; none is made in advance.
  void Init(const engine::Template& source, int quantity);
  // A parked object, or a new one when there is none. It is shown at this place of the world.
  engine::Object& Spawn(engine::Vec2 position, float rotation);
  void Despawn(engine::Object& object);

 private:
  engine::Object& Take();

  int nextId_ = 1;
  engine::Template template_;
  std::vector<engine::Ref<engine::Object>> inactive_;
};

}  // namespace game
