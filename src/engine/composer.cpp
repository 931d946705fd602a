/*
 * Redraws the changed parts of the screen from a list of items, back to front. Compose cuts the
 * changed boxes to the screen, makes them disjoint, lets ChooseGround decide how many items at the
 * back are painted once into a separate bitmap, fills in what that bitmap still lacks, and then
 * draws the remaining items over it. DrawInBands splits a large region into strips for the crew,
 * and DrawRegion draws one strip, clipped to its region. The ground has to be complete for the
 * changed region before the screen is drawn, so the two passes run one after the other.
 */
#include "engine/composer.h"

#include <pixman.h>

#include <algorithm>
#include <utility>

#include "engine/turn.h"

namespace engine {
namespace {

// In pixels; fewer bands are drawn faster than they are shared.
constexpr int kBand = 150'000;
// Below this the caller draws alone: 800 by 600 pixels make 480,000 / 150,000 = 3 bands, which is
// too few.
constexpr int kFewestBands = 4;

// For so many frames, so many items have to stay as they are to become the ground.
constexpr int kStillFrames = 16;
// The ground has to gain this many items before it is painted anew, as every change of it costs a
// full repaint over time.
constexpr size_t kWorthwhile = 4;

// Owns a pixman region and frees it at its end. Copying is barred because two owners would free
// the same boxes twice.
class Region {
 public:
  explicit Region(const PixelBox& box) {
    pixman_region32_init_rect(&region_, box.left, box.top, unsigned(box.Width()),
                              unsigned(box.Height()));
  }
  explicit Region(const std::vector<PixelBox>& parts) {
    std::vector<pixman_box32_t> boxes;
    for (const PixelBox& part : parts) {
      boxes.push_back({part.left, part.top, part.right, part.bottom});
    }
    // Overlapping boxes come out as disjoint ones, which Compose relies on to count and list each
    // pixel once.
    pixman_region32_init_rects(&region_, boxes.data(), int(boxes.size()));
  }
  ~Region() { pixman_region32_fini(&region_); }
  Region(const Region&) = delete;
  Region& operator=(const Region&) = delete;

  pixman_region32_t* Get() { return &region_; }
  void Cut(Region& other) { pixman_region32_intersect(&region_, &region_, &other.region_); }
  void Add(Region& other) { pixman_region32_union(&region_, &region_, &other.region_); }
  void Remove(Region& other) { pixman_region32_subtract(&region_, &region_, &other.region_); }
  // True for a partial overlap as well as a full one.
  bool Touches(const PixelBox& box) {
    pixman_box32_t part{box.left, box.top, box.right, box.bottom};
    return pixman_region32_contains_rectangle(&region_, &part) != PIXMAN_REGION_OUT;
  }
  PixelBox Extents() {
    const pixman_box32_t* around = pixman_region32_extents(&region_);
    return {around->x1, around->y1, around->x2, around->y2};
  }
  std::vector<PixelBox> Parts() {
    int count = 0;
    const pixman_box32_t* boxes = pixman_region32_rectangles(&region_, &count);
    std::vector<PixelBox> parts;
    for (int i = 0; i < count; ++i) {
      parts.push_back({boxes[i].x1, boxes[i].y1, boxes[i].x2, boxes[i].y2});
    }
    return parts;
  }

 private:
  pixman_region32_t region_;
};

// The parts must not overlap, or their shared pixels count twice.
int AreaOf(const std::vector<PixelBox>& parts) {
  int area = 0;
  for (const PixelBox& part : parts) area += part.Width() * part.Height();
  return area;
}

// Colours are premultiplied and widened to 16 bits, where 255 * 257 = 65535. A channel of 255 at
// alpha 128 becomes 65535 * 128 / 255 = 32896.
pixman_image_t* SolidImage(uint32_t rgb, int alpha) {
  auto channel = [alpha](uint32_t value) { return uint16_t((value & 255) * 257 * alpha / 255); };
  pixman_color_t color{channel(rgb >> 16), channel(rgb >> 8), channel(rgb), uint16_t(alpha * 257)};
  return pixman_image_create_solid_fill(&color);
}

// Takes over the caller's reference to the source and releases it, so a source must not be used
// after this call. Alpha below 255 goes in as a mask.
void Draw(pixman_image_t* source, int sourceX, int sourceY, int alpha, const PixelBox& box,
          pixman_image_t* target) {
  pixman_image_t* mask = alpha < 255 ? SolidImage(0, alpha) : nullptr;
  pixman_image_composite32(PIXMAN_OP_OVER, source, mask, target, sourceX, sourceY, 0, 0, box.left,
                           box.top, box.Width(), box.Height());
  pixman_image_unref(source);
  if (mask) pixman_image_unref(mask);
}

pixman_image_t* ScaledImage(const DrawnItem& item) {
  // Scaling is slow for what is known to be opaque.
  const Bitmap& bitmap = *item.bitmap;
  // The cast is for pixman's signature; the image serves as a source here and is only read.
  pixman_image_t* image =
      pixman_image_create_bits(PIXMAN_a8r8g8b8, bitmap.Width(), bitmap.Height(),
                               const_cast<uint32_t*>(bitmap.Row(0)), bitmap.Width() * 4);
  // The transform leads from the screen back to the bitmap.
  Affine back = item.place.Inverse();
  auto fixed = [](float value) { return pixman_double_to_fixed(double(value)); };
  // The two zeros beside the diagonal hold because items with b or c go to DrawTurned instead. An
  // item drawn at twice its size has 0.5 on the diagonal: screen pixel 100 reads near column 50,
  // plus the shift.
  pixman_transform_t transform{{{fixed(back.a), 0, fixed(back.tx)},
                                {0, fixed(back.d), fixed(back.ty)},
                                {0, 0, pixman_fixed_1}}};
  pixman_image_set_transform(image, &transform);
  pixman_image_set_filter(image, PIXMAN_FILTER_BILINEAR, nullptr, 0);
  return image;
}

// A few rows at a time, which stay near the processor.
void DrawTurned(const DrawnItem& item, PixelBox box, pixman_image_t* target) {
  constexpr int kRows = 16;
  if (box.IsEmpty()) return;
  Affine back = item.place.Inverse();
  std::vector<uint32_t> pixels(size_t(box.Width() * kRows));
  // The buffer is used again for each step: a box of 40 rows is drawn as 16, 16 and 8. Draw
  // finishes with the pixels before Turn overwrites them.
  for (PixelBox part = box; part.top < box.bottom; part.top += kRows) {
    part.bottom = std::min(part.top + kRows, box.bottom);
    Turn(*item.bitmap, back, part, pixels.data());
    pixman_image_t* turned = pixman_image_create_bits(PIXMAN_a8r8g8b8, part.Width(), part.Height(),
                                                      pixels.data(), part.Width() * 4);
    Draw(turned, 0, 0, item.alpha, part, target);
  }
}

// The images belong to one thread each; only the pixels are shared.
void Draw(const DrawnItem& item, const std::vector<PixelBox>& parts, pixman_image_t* target) {
  const PixelBox& box = item.box;
  // The alpha is already in the solid colour, so 255 is passed to keep it from being applied
  // twice.
  if (!item.bitmap) return Draw(SolidImage(item.color, item.alpha), 0, 0, 255, box, target);
  if (!item.turned) {
    // The box may start inside the bitmap: with the corner at 10 and the box at 50, drawing starts
    // at the bitmap's column 40.
    return Draw(item.bitmap->View(), box.left - item.left, box.top - item.top, item.alpha, box,
                target);
  }
  const Affine& place = item.place;
  // A negative scale mirrors the bitmap and takes the turned path too.
  bool isTurned = place.b != 0 || place.c != 0 || place.a < 0 || place.d < 0;
  if (!isTurned) {
    // The source position is given in screen pixels, since the image's transform leads from there
    // to the bitmap.
    return Draw(ScaledImage(item), box.left, box.top, item.alpha, box, target);
  }
  // Turning is computed for the region's parts alone; the clip would discard the rest only after
  // the work was done.
  for (const PixelBox& part : parts) DrawTurned(item, box.Cut(part), target);
}

void DrawRegion(const Bitmap* ground, std::span<const DrawnItem> items, const Bitmap& screen,
                Region& region) {
  PixelBox all = region.Extents();
  if (all.IsEmpty()) return;
  pixman_image_t* target = screen.View();
  // The clip lets the draws below pass whole boxes without touching pixels outside the region.
  pixman_image_set_clip_region32(target, region.Get());
  std::vector<PixelBox> parts = region.Parts();
  // Nothing is seen of what lies behind something solid.
  auto lowest = std::find_if(items.rbegin(), items.rend(), [&](const DrawnItem& item) {
    return item.IsSolid() && item.box.Covers(all);
  });
  auto first = items.begin();
  if (lowest != items.rend()) {
    // The base of a reverse iterator lies one past its item. If item 3 of 5 is the solid one,
    // base() points to 4 and drawing starts at 3.
    first = lowest.base() - 1;
  } else if (ground) {
    // The ground is as large as the screen, so the same coordinates serve for both.
    Draw(ground->View(), all.left, all.top, 255, all, target);
  } else {
    DrawnItem black;
    black.box = all;
    Draw(black, parts, target);
  }
  for (auto item = first; item != items.end(); ++item) {
    if (!item->box.IsEmpty() && region.Touches(item->box)) Draw(*item, parts, target);
  }
  pixman_image_unref(target);
}

void DrawInBands(const Bitmap* ground, std::span<const DrawnItem> items, const Bitmap& screen,
                 Region& region, Crew& crew) {
  // A full 1920 by 1080 screen would give 13 bands and is held to 8, each 135 rows high.
  int bands = std::min(AreaOf(region.Parts()) / kBand, 8);
  if (bands < kFewestBands) return DrawRegion(ground, items, screen, region);
  PixelBox all = region.Extents();
  int height = std::max(1, (all.Height() + bands - 1) / bands);
  for (int top = all.top; top < all.bottom; top += height) {
    // The top is copied because the loop moves on; the rest is captured by reference, so Finish
    // must run before this function returns.
    crew.Run([&, top] {
      Region band({all.left, top, all.right, std::min(top + height, all.bottom)});
      band.Cut(region);
      DrawRegion(ground, items, screen, band);
    });
  }
  crew.Finish();
}

}  // namespace

void Composer::Compose(std::span<const DrawnItem> items, size_t still, Bitmap& screen,
                       std::vector<PixelBox>& changed, Crew& crew) {
  PixelBox whole{0, 0, screen.Width(), screen.Height()};
  // Cut boxes can turn out empty or inverted, and have to go before a region is made of them.
  for (PixelBox& box : changed) box = box.Cut(whole);
  std::erase_if(changed, [](const PixelBox& box) { return box.IsEmpty(); });
  changed = Region(changed).Parts();
  int area = AreaOf(changed);
  // Drawing all is faster than cutting everything to so many pieces.
  if (area > whole.Width() * whole.Height() / 2) changed = {whole};
  // Comes before the early return, so that frames without changes also count towards the still
  // ones.
  ChooseGround(still, screen);
  if (changed.empty()) return;

  Region region(changed);
  if (groundItems_ > 0) {
    // The ground is painted bit by bit: where its items were already drawn they are left alone,
    // and the newly drawn parts are noted for later frames.
    Region known(groundParts_), missing(changed);
    missing.Remove(known);
    DrawInBands(nullptr, items.first(groundItems_), *ground_, missing, crew);
    known.Add(missing);
    groundParts_ = known.Parts();
  }
  DrawInBands(groundItems_ > 0 ? ground_.get() : nullptr, items.subspan(groundItems_), screen,
              region, crew);
}

void Composer::ChooseGround(size_t still, const Bitmap& screen) {
  // Something within the ground has changed, so its picture no longer holds, and the items are
  // drawn singly until a new one is chosen.
  if (still < groundItems_) groundItems_ = 0;
  // The smallest count over the frames is taken, so an item that moved even once in that time
  // stays out.
  stillLately_ = std::min(stillLately_, still);
  if (++frames_ < kStillFrames) return;
  frames_ = 0;
  size_t items = std::exchange(stillLately_, SIZE_MAX);
  // With 6 items in the ground, 9 still ones change nothing, while 10 make a new ground.
  if (items < groundItems_ + kWorthwhile) return;
  groundItems_ = items;
  // The new ground has more items than the old, so all of it counts as undrawn, even when the
  // bitmap is used again.
  groundParts_.clear();
  if (ground_ && ground_->Width() == screen.Width() && ground_->Height() == screen.Height()) return;
  ground_ = std::make_shared<Bitmap>(screen.Width(), screen.Height());
  std::fill_n(ground_->Row(0), ground_->Bytes() / 4, 0xFF000000);
  ground_->Finish();
}

}  // namespace engine
