#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "engine/drawn_item.h"
#include "engine/geometry.h"
#include "engine/picture.h"
#include "engine/sprite.h"

namespace engine {

class Crew;
class LatePictures;
class ShapedText;

// How a sprite is to look.
struct SpriteLook {
  Color color;
  // At the bottom, where it differs; its alpha is that of the other.
  std::optional<Color> lower;
  bool grey = false;
  // The part of the full circle that shows, clockwise from the top.
  float wedge = 1;
  // Shifts the picture by fractions of its size; it repeats.
  Vec2 offset;
  // It may appear some frames later, when it has yet to be made.
  bool canWait = false;
};

// Collects what graphics draw. Places are in the units of the object that is being drawn.
class Painter {
 public:
  void DrawSprite(const Sprite& sprite, const Rect& area, const SpriteLook& look = {});
  void DrawBox(const Rect& area, const Color& color);
  // From one colour at the top of the letters to the other.
  void DrawText(ShapedText& text, const Rect& area, const Color& color, const Color& lower);
  // One of many small pictures that fly about: cheaper, and less exact in its size. No sprite is a
  // square.
  void DrawGrain(const Sprite& sprite, Vec2 centre, float size, float degrees, const Color& color);
  // Until the object is done, hides what lies outside of the area.
  void Clip(const Rect& area);

 private:
  friend class Renderer;

  // Turns to the next object. A scale that is changing keeps the bitmaps that there are: making
  // new ones for every frame of an animation is too slow.
  void Begin(const Affine& toScreen, const PixelBox& clip, float alpha, bool changing);
  PixelBox ClipFor(const Affine& toScreen, const Rect& area, const PixelBox& clip) const;

  // None while others still make it.
  std::shared_ptr<const Bitmap> BitmapOf(const Picture& picture, const PictureLook& look);
  // The same, but a slow one is made in the background, while a small one stands in for it or, if
  // it can wait, nothing.
  std::shared_ptr<const Bitmap> BitmapInTime(const Sprite& sprite, const PictureLook& look,
                                             bool canWait);
  bool IsUpright() const;
  Vec2 BitmapScale() const;
  // The place of a bitmap that fills the area.
  Affine PlaceOf(const Rect& area, const Bitmap& bitmap) const;
  void PutUpright(std::shared_ptr<const Bitmap> bitmap, int left, int top, PixelBox clip,
                  float alpha);
  void PutTurned(std::shared_ptr<const Bitmap> bitmap, const Affine& place, float alpha);
  void Put(DrawnItem item, float alpha);

  Affine toScreen_;
  PixelBox clip_;
  float alpha_ = 1;
  bool changing_ = false;
  Vec2 scale_;
  float screenScale_ = 1;
  std::vector<DrawnItem> items_;
  // Makes the pictures that are missing, side by side. None: they are made where they are drawn.
  Crew* crew_ = nullptr;
  std::vector<std::pair<const Picture*, PictureLook>> missing_;
  // Makes those that take long. None: no picture is late.
  LatePictures* late_ = nullptr;
  bool isWaiting_ = false;  // for one of them
};

}  // namespace engine
