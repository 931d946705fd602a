#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/composer.h"
#include "engine/crew.h"
#include "engine/late_pictures.h"
#include "engine/painter.h"

namespace engine {

class Graphic;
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
  bool IsWaiting() const { return isWaiting_; }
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
    bool operator==(const Inherited&) const = default;
  };
  // An object, with all below it, as it was drawn.
  struct Branch {
    const Object* object = nullptr;
    Inherited from;
    // Its own items, those of the branches below it, and these branches, which follow it.
    size_t firstItem = 0, endOfOwn = 0, endOfItems = 0;
    size_t end = 0;
    // It looks the same until something changes.
    bool isSettled = false;
  };
  // Branches of the last frame that have the same parent.
  struct Siblings {
    size_t next = 0, end = 0;
  };
  void Resize(int width, int height);
  // Lists all that is to be drawn, and where it differs from the last frame.
  void Collect(const World& world);
  // Frees what only the last frame showed, before the missing pictures take more memory.
  void MakeRoom();
  void Visit(const Object& object, const Inherited& from, Siblings& before);
  // Visits what is below it, too.
  void Draw(const Object& object, Inherited from, const Branch* before);
  void Draw(Graphic& graphic, const Inherited& from, const Branch* before);
  // None when it is new. Those before it that are passed over count as gone.
  const Branch* Find(const Object& object, Siblings& before);
  bool IsAsBefore(const Object& object, const Inherited& from, const Branch& before) const;
  void Keep(const Branch& before);
  bool IsScaleChanging(const Affine& toScreen, const Branch* before) const;
  // Where the screen changes: at the object itself, or where branches were that are gone or come
  // later now.
  void CompareOwn(const Branch& now, const Branch* before);
  void Skip(Siblings& before, size_t until);
  void Change(const DrawnItem& item);

  Crew crew_;
  LatePictures late_;
  Painter painter_;
  Composer composer_;
  Affine toScreen_;  // from the world
  std::vector<DrawnItem> before_;
  std::vector<Branch> branches_, branchesBefore_;
  // What changed since is drawn anew; 0 is everything.
  uint64_t versionBefore_ = 0;
  int unsettled_ = 0;  // graphics that are not yet as they will be
  bool isWaiting_ = false;
  bool isNew_ = false;  // nothing of the last frame stays
  std::string scene_;
  std::shared_ptr<Bitmap> screen_;
  std::vector<PixelBox> changed_;
  int worldId_ = 0;
  uint64_t version_ = 0;
};

}  // namespace engine
