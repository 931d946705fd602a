#pragma once

#include <array>
#include <atomic>
#include <chrono>
#include <list>
#include <vector>

#include "engine/picture.h"
#include "engine/sprite.h"
#include "engine/worker.h"

namespace engine {

// Makes pictures in the background while frames go on without them.
class LatePictures {
 public:
  // Asks for a look of the picture, once however often it is called until it is there.
  void Want(const Sprite& sprite, const PictureLook& look);
  // Makes what was asked for since. Call it when the frame is done, which needs all cores itself.
  void Start();

 private:
  using Clock = std::chrono::steady_clock;
  struct Wanted {
    Sprite sprite;  // a picture may only end on the main thread
    PictureLook look;
    std::atomic<Clock::time_point> asked = Clock::now();
    std::atomic<bool> isDone = false;
  };
  std::list<Wanted> wanted_;
  std::vector<Wanted*> new_;
  std::array<Worker, 3> workers_;
  size_t next_ = 0;
};

}  // namespace engine
