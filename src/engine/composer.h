#pragma once

#include <memory>
#include <span>
#include <vector>

#include "engine/bitmap.h"
#include "engine/crew.h"
#include "engine/drawn_item.h"

namespace engine {

// Puts items onto the screen. Those at the back that have not changed for a while are put together
// once, as the ground on which the others move.
class Composer {
 public:
  // The later items are in front; the first `still` are as they were in the last frame. Draws where
  // the screen changed: on black, and in bands side by side. `changed` then lists the parts that
  // were drawn, each once.
  void Compose(std::span<const DrawnItem> items, size_t still, Bitmap& screen,
               std::vector<PixelBox>& changed, Crew& crew);

 private:
  void ChooseGround(size_t still, const Bitmap& screen);

  std::shared_ptr<Bitmap> ground_;
  size_t groundItems_ = 0;
  std::vector<PixelBox> groundParts_;  // where it is drawn already
  size_t stillLately_ = SIZE_MAX;
  int frames_ = 0;
};

}  // namespace engine
