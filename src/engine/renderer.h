#pragma once

#include <memory>
#include <vector>

#include "engine/crew.h"
#include "engine/late_pictures.h"
#include "engine/painter.h"

namespace engine {

class Object;
class World;

// Draws the world into memory. What did not change since the last drawing is not drawn again.
class Renderer {
 public:
  Renderer();
  ~Renderer();

  // Pictures that take long are then whole some frames later. Without this, every frame is.
  void AllowLatePictures() { painter_.late_ = &late_; }

  // False when nothing had to be done.
  bool Draw(const World& world);
  // Whether the last frame lacked such a picture.
  bool IsWaiting() const { return painter_.isWaiting_; }
  const Bitmap& Screen() const { return *screen_; }
  // The parts of the screen that the last drawing touched.
  const std::vector<PixelBox>& Changed() const { return changed_; }
  // The bitmaps and colours that the world consists of.
  const std::vector<DrawnItem>& Items() const { return painter_.items_; }

 private:
  // What an object hands down to those below it.
  struct Inherited {
    PixelBox clip;
    float alpha = 1;
  };
  void Resize(int width, int height);
  // Lists all that is to be drawn.
  void Collect(const World& world);
  void Visit(const Object& object, Inherited from);
  bool IsScaleChanging(const void* owner, const Affine& toScreen);
  void FindChanges();

  Crew crew_;
  LatePictures late_;
  Painter painter_;
  Affine toScreen_;  // from the world
  std::vector<DrawnItem> before_;
  size_t cursor_ = 0;
  bool unsettled_ = false;
  bool resized_ = false;
  std::shared_ptr<Bitmap> screen_;
  std::vector<PixelBox> changed_;
  int worldId_ = 0;
  uint64_t version_ = 0;
};

}  // namespace engine
