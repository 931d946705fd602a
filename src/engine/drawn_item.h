#pragma once

#include <algorithm>
#include <cstdint>
#include <memory>

#include "engine/bitmap.h"
#include "engine/geometry.h"

namespace engine {

// A rectangle of pixels; y grows downwards.
struct PixelBox {
  int left = 0, top = 0, right = 0, bottom = 0;

  constexpr int Width() const { return right - left; }
  constexpr int Height() const { return bottom - top; }
  constexpr bool IsEmpty() const { return left >= right || top >= bottom; }
  constexpr bool Covers(const PixelBox& o) const {
    return left <= o.left && top <= o.top && right >= o.right && bottom >= o.bottom;
  }
  constexpr PixelBox Cut(const PixelBox& o) const {
    return {std::max(left, o.left), std::max(top, o.top), std::min(right, o.right),
            std::min(bottom, o.bottom)};
  }
  constexpr bool operator==(const PixelBox&) const = default;
};

// One bitmap or plain colour on the screen.
struct DrawnItem {
  Vec2 scale;    // of the object that draws it
  PixelBox box;  // what it covers
  std::shared_ptr<const Bitmap> bitmap;
  uint32_t color = 0;  // where there is no bitmap
  int alpha = 255;
  int left = 0, top = 0;  // the bitmap's corner on the screen
  // A turned or scaled one is drawn through this, from its pixels to the screen's.
  bool turned = false;
  Affine place;

  bool operator==(const DrawnItem&) const = default;
  bool IsSolid() const { return alpha == 255 && !turned && (!bitmap || bitmap->IsOpaque()); }
};

}  // namespace engine
