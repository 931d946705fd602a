#include "engine/turn.h"

#include <algorithm>
#include <climits>
#include <cmath>
#include <cstring>

namespace engine {
namespace {

// The compiler turns these into the machine's instructions for many numbers at once: the channels
// of two neighbouring pixels.
using Bytes = uint8_t __attribute__((vector_size(16)));
using Channels = uint16_t __attribute__((vector_size(16)));

Channels Load(const void* pixels) {
  uint64_t both;
  std::memcpy(&both, pixels, sizeof both);
  using Halves = uint64_t __attribute__((vector_size(16)));
  return Channels(__builtin_shufflevector(Bytes(Halves{both, 0}), Bytes{}, 0, 16, 1, 17, 2, 18, 3,
                                          19, 4, 20, 5, 21, 6, 22, 7, 23));
}

uint32_t Store(const Channels& color) {
  using FewBytes = uint8_t __attribute__((vector_size(8)));
  return uint32_t(uint64_t(__builtin_convertvector(color, FewBytes)));
}

// Between two colours, at a part of 256. What doesn't fit while it reckons cancels out.
Channels Mix(const Channels& from, const Channels& to, int part) {
  return ((from << 8) + (to - from) * uint16_t(part) + 128) >> 8;
}

// The same where nothing is outside of the bitmap.
Channels LoadAt(const Bitmap& bitmap, int x, int y) {
  uint32_t pixels[2] = {};
  for (int i = 0; i < 2; ++i, ++x) {
    if (x >= 0 && y >= 0 && x < bitmap.Width() && y < bitmap.Height()) pixels[i] = bitmap.Row(y)[x];
  }
  return Load(pixels);
}

// Between four pixels: two of a row, and the two below them.
uint32_t Mix(const Channels& above, const Channels& below, int u, int v) {
  Channels both = Mix(above, below, v >> 8 & 255);
  Channels other = __builtin_shufflevector(both, both, 4, 5, 6, 7, 4, 5, 6, 7);
  return Store(Mix(both, other, u >> 8 & 255));
}

// How many steps of a coordinate, from this one on, lie between 0 and the end.
int StepsInside(int at, int step, int end) {
  if (at < 0 || at >= end) return 0;
  if (step == 0) return INT_MAX;
  return 1 + (step > 0 ? (end - 1 - at) / step : at / -step);
}

// The places along a row of the screen at which a coordinate lies between 0 and the length.
struct Span {
  float first, last;

  void Limit(float start, float step, float length) {
    if (std::abs(step) < 1e-6f) {
      if (start < 0 || start > length) last = first - 1;
      return;
    }
    float enter = -start / step, leave = (length - start) / step;
    first = std::max(first, std::min(enter, leave));
    last = std::min(last, std::max(enter, leave));
  }
};

// `start` is the place in the bitmap at the left edge of the screen, so that every part of the
// screen comes out the same.
void TurnRow(const Bitmap& bitmap, Vec2 start, Vec2 step, int left, int right, uint32_t* row) {
  // An edge ends in the middle of the next pixel outside.
  Span span{float(left), float(right - 1)};
  span.Limit(start.x + 1, step.x, float(bitmap.Width()) + 1);
  span.Limit(start.y + 1, step.y, float(bitmap.Height()) + 1);
  if (span.first > span.last) return;
  int first = int(std::floor(span.first)), last = int(std::ceil(span.last));
  auto fixed = [](float value) { return int64_t(std::lround(value * 65536)); };
  int stepX = int(fixed(step.x)), stepY = int(fixed(step.y));
  int u = int(fixed(start.x) + int64_t{stepX} * first);
  int v = int(fixed(start.y) + int64_t{stepY} * first);
  size_t width = size_t(bitmap.Width());
  for (int i = first; i <= last;) {
    int inside = std::min({last + 1 - i, StepsInside(u, stepX, (bitmap.Width() - 1) << 16),
                           StepsInside(v, stepY, (bitmap.Height() - 1) << 16)});
    for (int end = i + inside; i < end; ++i, u += stepX, v += stepY) {
      const uint32_t* corner = bitmap.Row(v >> 16) + (u >> 16);
      row[i - left] = Mix(Load(corner), Load(corner + width), u, v);
    }
    if (i > last) return;
    int x = u >> 16, y = v >> 16;
    row[i - left] = Mix(LoadAt(bitmap, x, y), LoadAt(bitmap, x, y + 1), u, v);
    ++i, u += stepX, v += stepY;
  }
}

}  // namespace

void Turn(const Bitmap& bitmap, const Affine& back, const PixelBox& part, uint32_t* pixels) {
  std::fill_n(pixels, part.Width() * part.Height(), 0);
  for (int y = part.top; y < part.bottom; ++y, pixels += part.Width()) {
    // From the middle of a pixel on the screen to the bitmap, whose pixels have a middle, too.
    Vec2 start = back * Vec2{0.5f, float(y) + 0.5f} - Vec2{0.5f, 0.5f};
    TurnRow(bitmap, start, {back.a, back.b}, part.left, part.right, pixels);
  }
}

}  // namespace engine
