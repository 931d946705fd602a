#pragma once

namespace engine {

// Whether the device has a way to the internet. Cheap enough to ask in every frame.
class Reachability {
 public:
  virtual ~Reachability() = default;
  virtual bool IsReachable() = 0;
};

}  // namespace engine
