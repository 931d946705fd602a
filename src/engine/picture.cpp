/*
 * Makes bitmaps of a picture for the looks that are asked for and keeps them in a list for each
 * picture. At finds or adds an entry under the lock and fills it outside; MakeLook builds it from
 * simpler looks: a coloured one from the plain one, a sliced one from the whole, a large one with
 * the help of a small one. Lookups stamp entries with the frame count, by which Tidy, called after
 * each frame, decides what to drop. The set of all pictures has no lock, so making, destroying and
 * tidying pictures must not overlap.
 */
#include "engine/picture.h"

#include <cairo.h>
#include <pixman.h>

#include <algorithm>
#include <atomic>
#include <cmath>
#include <cstdlib>
#include <numbers>
#include <unordered_set>

#include "engine/kept_drawings.h"

namespace engine {
namespace {

// Tidy starts to drop above this. It is no hard limit, because what is held elsewhere stays.
constexpr size_t kEnoughBytes = 32u << 20;
// Of one picture in one run: while its size changes, nothing is worth keeping on disk.
constexpr int kMostKeptSizes = 8;
// Advanced by Tidy alone; entries carry its value as the time of their last use.
std::atomic<uint64_t> drawnFrames = 1;
// At adds a bitmap once it is made, and Drop takes the same bytes off again.
std::atomic<size_t> bytesInUse = 0;

// Not freed, so that a picture with static lifetime can still take itself out when the program
// ends.
std::unordered_set<const Picture*>& AllPictures() {
  static auto* pictures = new std::unordered_set<const Picture*>;
  return *pictures;
}

// These are first made small.
constexpr int kLargePixels = 1 << 17;
// A picture can be larger than any screen, as glows and rays are. It has no more pixels than these
// and is stretched further where it is drawn. What covers all behind it is drawn faster as it is.
constexpr int kMostSoftPixels = 1 << 19, kMostPixels = 2 << 20, kMostSolidPixels = 4 << 20;
// 512x256 is just not large, 512x257 is.
bool IsLarge(int width, int height) { return width * height > kLargePixels; }

std::string SizeName(int width, int height) {
  return "-" + std::to_string(width) + "x" + std::to_string(height);
}

// Whether the colours between any two pixels lie on a line, as far as one sees: then the picture
// can be stretched.
bool IsSoft(const Bitmap& bitmap) {
  constexpr int kUnseen = 10;  // what is between two pixels is off by a quarter of it
  auto isLine = [](uint32_t a, uint32_t b, uint32_t c) {
    for (int shift = 0; shift < 32; shift += 8) {
      // Zero on a straight line. 100, 104, 118 bend by 10 and pass; with 119 at the end it is 11
      // and the picture is not soft.
      int bend = int(a >> shift & 255) - 2 * int(b >> shift & 255) + int(c >> shift & 255);
      if (std::abs(bend) > kUnseen) return false;
    }
    return true;
  };
  int width = bitmap.Width();
  // The outermost pixels lack a neighbour and serve only as neighbours. A bitmap less than three
  // pixels wide or high counts as soft.
  for (int y = 1; y + 1 < bitmap.Height(); ++y) {
    const uint32_t *above = bitmap.Row(y - 1), *row = bitmap.Row(y), *below = bitmap.Row(y + 1);
    for (int x = 1; x + 1 < width; ++x) {
      if (!isLine(row[x - 1], row[x], row[x + 1]) || !isLine(above[x], row[x], below[x])) {
        return false;
      }
    }
  }
  return true;
}

// Draws a part of one bitmap onto a part of another, smoothly where their sizes differ.
struct Part {
  int x, y, width, height;
};
void Stretch(const Bitmap& from, Part source, Bitmap& to, Part target) {
  // Slice passes empty parts where a side has no border or no room for a middle; they would divide
  // by zero below.
  if (source.width <= 0 || source.height <= 0 || target.width <= 0 || target.height <= 0) return;
  pixman_image_t* view = from.View(source.x, source.y, source.width, source.height);
  if (source.width != target.width || source.height != target.height) {
    pixman_transform_t transform;
    // Pixman maps target pixels back to the source, hence this way round: from 200 pixels to 100
    // the scale is 2.
    double scaleX = double(source.width) / target.width;
    double scaleY = double(source.height) / target.height;
    pixman_transform_init_scale(&transform, pixman_double_to_fixed(scaleX),
                                pixman_double_to_fixed(scaleY));
    pixman_image_set_transform(view, &transform);
    // The filter reads past the edge; without the repeated edge pixels the rim would fade into
    // transparency.
    pixman_image_set_repeat(view, PIXMAN_REPEAT_PAD);
    // Bilinear looks at four source pixels and would skip others when shrinking, so here all that
    // fall on a target pixel are averaged. One shrinking side is enough.
    if (scaleX > 1 || scaleY > 1) {
      int count = 0;
      pixman_fixed_t* weights = pixman_filter_create_separable_convolution(
          &count, pixman_double_to_fixed(scaleX), pixman_double_to_fixed(scaleY),
          PIXMAN_KERNEL_LINEAR, PIXMAN_KERNEL_LINEAR, PIXMAN_KERNEL_BOX, PIXMAN_KERNEL_BOX, 4, 4);
      pixman_image_set_filter(view, PIXMAN_FILTER_SEPARABLE_CONVOLUTION, weights, count);
      // Pixman has copied the weights.
      free(weights);
    } else {
      pixman_image_set_filter(view, PIXMAN_FILTER_BILINEAR, nullptr, 0);
    }
  }
  pixman_image_composite32(PIXMAN_OP_SRC, view, nullptr, to.Image(), 0, 0, 0, 0, target.x, target.y,
                           target.width, target.height);
  pixman_image_unref(view);
}

// With an unchanged size this is a plain copy, which MakeLook uses to get a bitmap it may write
// to.
std::shared_ptr<Bitmap> Resize(const Bitmap& from, int width, int height) {
  auto resized = std::make_shared<Bitmap>(width, height);
  Stretch(from, {0, 0, from.Width(), from.Height()}, *resized,
          {0, 0, resized->Width(), resized->Height()});
  return resized;
}

void Paint(Bitmap& bitmap, uint32_t tint, uint32_t lowerTint, bool grey) {
  // Rounds, and a factor of 255 changes nothing: 200 by 128 gives 100, 200 by 255 gives 200.
  auto multiply = [](uint32_t a, uint32_t b) { return (a * b + 127) / 255; };
  // The top row gets exactly the upper tint and the bottom row the lower one. With 5 rows, from
  // 255 to 55, the middle row gets 255 - 200 * 2 / 4 = 155. At least 1, for a bitmap of a single
  // row.
  int last = std::max(1, bitmap.Height() - 1);
  for (int y = 0; y < bitmap.Height(); ++y) {
    auto mixed = [&](int shift) {
      int upper = tint >> shift & 255, lower = lowerTint >> shift & 255;
      return uint32_t(upper + (lower - upper) * y / last);
    };
    uint32_t red = mixed(16), green = mixed(8), blue = mixed(0);
    uint32_t* row = bitmap.Row(y);
    for (int x = 0; x < bitmap.Width(); ++x) {
      uint32_t r = row[x] >> 16 & 255, g = row[x] >> 8 & 255, b = row[x] & 255;
      // The weights add up to 256, so white stays 255.
      if (grey) r = g = b = (r * 77 + g * 151 + b * 28) >> 8;
      row[x] = (row[x] & 0xFF000000) | multiply(r, red) << 16 | multiply(g, green) << 8 |
               multiply(b, blue);
    }
  }
}

// Leaves a wedge of the picture, clockwise from the top.
void CutWedge(Bitmap& bitmap, int wedge) {
  // Cairo works directly in the bitmap's memory, so the rows must lie there without gaps.
  cairo_surface_t* surface = cairo_image_surface_create_for_data(
      reinterpret_cast<unsigned char*>(bitmap.Row(0)), CAIRO_FORMAT_ARGB32, bitmap.Width(),
      bitmap.Height(), bitmap.Width() * 4);
  cairo_t* cairo = cairo_create(surface);
  double x = bitmap.Width() / 2.0, y = bitmap.Height() / 2.0;
  double top = -std::numbers::pi / 2;
  // Erases what is filled, so the path is the part that goes, not the one that stays.
  cairo_set_operator(cairo, CAIRO_OPERATOR_DEST_OUT);
  cairo_move_to(cairo, x, y);
  // The radius reaches past the corners: for 40x20 it is 30, and they are 22.4 away. A wedge of
  // 180 is a quarter turn: the arc runs from the right round to the top and leaves the upper right
  // quarter.
  cairo_arc(cairo, x, y, x + y, top + wedge * std::numbers::pi / 360, top + 2 * std::numbers::pi);
  cairo_fill(cairo);
  cairo_destroy(cairo);
  cairo_surface_destroy(surface);
}

}  // namespace

Picture::Picture(Vec2 size, const Borders& borders)
    : size_(size),
      borders_(borders),
      sliced_(borders.left + borders.right > 0 || borders.top + borders.bottom > 0) {
  AllPictures().insert(this);
}

Picture::~Picture() {
  // Every finished entry is older than this, so all their bytes leave the count, even of bitmaps
  // that somebody still holds.
  Drop(UINT64_MAX);
  AllPictures().erase(this);
}

// A lookup counts as a use, also through IfMade and also while the entry is still being made.
std::shared_ptr<Picture::Made> Picture::Find(const PictureLook& look) const {
  auto known = std::ranges::find(made_, look, [](const auto& made) { return made->look; });
  if (known == made_.end()) return nullptr;
  (*known)->lastUse = drawnFrames;
  return *known;
}

std::optional<std::shared_ptr<const Bitmap>> Picture::IfMade(const PictureLook& look) const {
  std::lock_guard lock(lock_);
  auto made = Find(look);
  // No value means not made yet or still in the making; a null bitmap as the value means that
  // making it failed.
  if (!made || !made->isDone) return std::nullopt;
  return made->bitmap;
}

std::shared_ptr<const Bitmap> Picture::At(const PictureLook& look) const {
  std::shared_ptr<Made> made;
  {
    // The lock covers just the list. MakeLook asks At for other looks, which would lock it a
    // second time, and other threads should not wait for a slow drawing.
    std::lock_guard lock(lock_);
    made = Find(look);
    if (!made) {
      made = made_.emplace_back(std::make_shared<Made>());
      made->look = look;
      made->lastUse = drawnFrames;
    }
  }
  // MakeLook may ask At only for a look that differs from this one: the same flag entered again by
  // the same thread would wait for itself.
  std::call_once(made->once, [&] {
    auto bitmap = MakeLook(look);
    if (bitmap) {
      bitmap->Finish();
      bytesInUse += bitmap->Bytes();
    }
    // Set before isDone, because IfMade and Drop read the bitmap on the strength of isDone alone.
    // A failure is kept as null and not tried again until the entry is dropped.
    made->bitmap = std::move(bitmap);
    made->isDone = true;
  });
  return made->bitmap;
}

bool Picture::IsSlow(const PictureLook& look) const {
  // Asks whether there is an entry, not whether it holds a bitmap, so a size that failed is not
  // slow either. Colours don't matter, as they take only a copy of the plain one.
  if (sliced_ || !IsLarge(look.width, look.height) || IfMade({look.width, look.height})) {
    return false;
  }
  std::string name = KeptName();
  return !name.empty() && !kept_drawings::Has(name + SizeName(look.width, look.height));
}

bool Picture::HasOthersLike(const PictureLook& look) const {
  std::lock_guard lock(lock_);
  // The look itself is already in the list when MakeLook asks, since At adds it first; it must not
  // count.
  return std::ranges::any_of(made_, [&](const auto& made) {
    const PictureLook& other = made->look;
    return other != look && other.width == look.width && other.height == look.height;
  });
}

std::shared_ptr<Bitmap> Picture::MakeLook(const PictureLook& look) const {
  PictureLook plain{look.width, look.height, look.scale};
  if (look != plain) {
    // Only further colours are worth keeping the plain one for.
    auto source = HasOthersLike(look) ? At(plain) : MakeLook(plain);
    if (!source) return nullptr;
    // The source may be in the list and on the screen, so the changes go to a copy. It has the
    // source's size, which can be smaller than what was asked for.
    auto made = Resize(*source, source->Width(), source->Height());
    uint32_t lower = look.lowerTint.value_or(look.tint);
    // The bits of both tints together are all set only if both are white; then there is nothing to
    // multiply.
    if (look.grey || (look.tint & lower) != 0xFFFFFF) Paint(*made, look.tint, lower, look.grey);
    if (look.wedge < 720) CutWedge(*made, look.wedge);
    return made;
  }
  if (sliced_ && look.scale > 0) {
    // The whole is made once for each scale and then serves all sliced sizes: 30x20 units at a
    // scale of 1.5 give one of 45x30 pixels. Its own scale is 0, so it takes the path below.
    Vec2 natural = size_ * look.scale;
    auto whole =
        At({std::max(1, int(std::lround(natural.x))), std::max(1, int(std::lround(natural.y))), 0});
    return whole ? Slice(*whole, look) : nullptr;
  }
  std::string name = KeptName();
  if (name.empty()) return MakeWhole(look.width, look.height);
  // Named after the size asked for, before it is reduced below, so that the next request finds it.
  name += SizeName(look.width, look.height);
  if (auto kept = kept_drawings::Find(name)) return kept;
  int width = look.width, height = look.height;
  if (IsLarge(width, height)) {
    // Shows cheaply what kind of picture it is. It can be large itself: 4096x4096 asks for
    // 1024x1024, and that for 256x256, where it ends.
    auto small = At(look.Small());
    if (!small) return nullptr;
    bool isSoft = IsSoft(*small);
    int most = small->IsOpaque() ? kMostSolidPixels : isSoft ? kMostSoftPixels : kMostPixels;
    // The root, because both sides shrink: a soft 2048x2048 may have an eighth of its pixels, so
    // each side is multiplied by 0.354 and becomes 724.
    double part = std::min(1.0, std::sqrt(double(most) / width / height));
    width = std::max(1, int(width * part));
    height = std::max(1, int(height * part));
    // Not kept on disk: enlarging the small one again needs no drawing.
    if (isSoft) return Resize(*small, width, height);
  }
  auto made = MakeWhole(width, height);
  // The count does not go down when bitmaps are dropped. From the ninth drawn size on, nothing
  // more is written.
  if (made && ++keptSizes_ <= kMostKeptSizes) kept_drawings::Add(name, made);
  return made;
}

std::shared_ptr<Bitmap> Picture::MakeWhole(int width, int height) const {
  auto made = Make(width, height);
  // Make may answer with a size of its own, as photos do.
  if (!made || (made->Width() == width && made->Height() == height)) return made;
  made->Finish();
  return Resize(*made, width, height);
}

std::shared_ptr<Bitmap> Picture::Slice(const Bitmap& whole, const PictureLook& look) const {
  // Along one side: where the three parts begin and end, in the source and in the target.
  struct Cuts {
    int source[4], target[4];
  };
  // With 50 units in 100 pixels and borders of 10, the source is cut at 0, 20, 80, 100. A target
  // of 200 is cut at 0, 20, 180, 200; one of 30 has a squeeze of 0.75 and is cut at 0, 15, 15, 30,
  // without a middle.
  auto cut = [&](float low, float high, float length, int source, int target) {
    float scale = source / length;
    // Where there is no room for both borders, they share it.
    float squeeze = std::min(1.0f, target / std::max(1.0f, (low + high) * scale));
    int sourceLow = int(std::lround(low * scale)), sourceHigh = int(std::lround(high * scale));
    // A narrow middle keeps a pixel however small the picture is: it may fill most of the target.
    if (sourceLow + sourceHigh >= source) --(sourceLow > sourceHigh ? sourceLow : sourceHigh);
    return Cuts{{0, sourceLow, source - sourceHigh, source},
                {0, int(std::lround(sourceLow * squeeze)),
                 target - int(std::lround(sourceHigh * squeeze)), target}};
  };
  Cuts x = cut(borders_.left, borders_.right, size_.x, whole.Width(), look.width);
  Cuts y = cut(borders_.top, borders_.bottom, size_.y, whole.Height(), look.height);
  auto made = std::make_shared<Bitmap>(look.width, look.height);
  for (int row = 0; row < 3; ++row) {
    for (int column = 0; column < 3; ++column) {
      // The same index picks the part in source and target: corners keep their size unless
      // squeezed, edges stretch along one side, the middle along both.
      auto part = [&](const int* atX, const int* atY) {
        return Part{atX[column], atY[row], atX[column + 1] - atX[column], atY[row + 1] - atY[row]};
      };
      Stretch(whole, part(x.source, y.source), *made, part(x.target, y.target));
    }
  }
  return made;
}

size_t Picture::Drop(uint64_t unusedSince) const {
  std::lock_guard lock(lock_);
  size_t freed = 0;
  std::erase_if(made_, [&](const auto& made) {
    // A thread is still filling it in At without the lock, and its bytes are not counted yet.
    if (!made->isDone) return false;
    // It is on the screen.
    if (made->bitmap.use_count() > 1) made->lastUse = drawnFrames;
    // Anything held was stamped just above and so stays, except when the destructor drops all.
    if (made->lastUse >= unusedSince) return false;
    if (made->bitmap) freed += made->bitmap->Bytes();
    return true;
  });
  bytesInUse -= freed;
  return freed;
}

bool Picture::AreMany() { return bytesInUse > kEnoughBytes; }

void Picture::DropUnused() {
  // Entries stamped in this very frame stay.
  for (const Picture* picture : AllPictures()) picture->Drop(drawnFrames);
}

void Picture::Tidy() {
  // By frames: what was unused for longest goes first, and the rest only if that is not enough.
  for (uint64_t age : {3600, 300, 1}) {
    if (!AreMany()) break;
    // The difference would wrap around. In frame 200 only the age of 1 applies and drops what was
    // last used before frame 199.
    if (drawnFrames <= age) continue;
    for (const Picture* picture : AllPictures()) picture->Drop(drawnFrames - age);
  }
  // Last, so that what the frame just drawn has used still counts as current above.
  ++drawnFrames;
}

}  // namespace engine
