/*
 * Turns calls to draw sprites, boxes, text and grains into a list of items, each with a box in
 * screen pixels, an opacity and mostly a bitmap. Begin sets the transform, the clip and the
 * opacity that the following calls share. A call picks a bitmap of fitting size, which may be
 * ready, made at once, or left to the crew or the late pictures. It then goes through PutUpright
 * when the bitmap's pixels match those of the screen, or through PutTurned when it has to be
 * transformed, and both end in Put.
 */
#include "engine/painter.h"

#include <algorithm>
#include <cmath>

#include "engine/crew.h"
#include "engine/late_pictures.h"
#include "engine/shaped_text.h"

namespace engine {
namespace {

constexpr int kLargestBitmap = 4096;

// Clamped first, because a huge float does not fit into an int.
int Round(float value) { return int(std::lround(std::clamp(value, -1e6f, 1e6f))); }
// At least one pixel, so that very thin things still get a bitmap.
int Pixels(float length) { return std::clamp(Round(length), 1, kLargestBitmap); }

// Red is in the highest of the three bytes: 1, 0.5 and 0 give 0xFF8000. Opacity is left out, as it
// belongs to the item; fading then needs no new bitmap.
uint32_t Bits(const Color& color) {
  auto channel = [](float value) { return uint32_t(Round(std::clamp(value, 0.f, 1.f) * 255)); };
  return channel(color.r) << 16 | channel(color.g) << 8 | channel(color.b);
}

PixelBox Bounds(const Affine& place, Vec2 size) {
  // All four are needed: under a rotation any of them can be the outermost.
  Vec2 corners[] = {place * Vec2{}, place * Vec2{size.x, 0}, place * Vec2{0, size.y}, place * size};
  Vec2 low = corners[0], high = corners[0];
  for (Vec2 corner : corners) {
    low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
    high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
  }
  return {Round(std::floor(low.x)), Round(std::floor(low.y)), Round(std::ceil(high.x)),
          Round(std::ceil(high.y))};
}

}  // namespace

void Painter::Begin(const Affine& toScreen, const PixelBox& clip, float alpha, bool changing) {
  toScreen_ = toScreen;
  clip_ = clip;
  alpha_ = alpha;
  changing_ = changing;
  // The lengths of the transformed axes, thus pixels per unit whatever the rotation.
  scale_ = {std::hypot(toScreen.a, toScreen.b), std::hypot(toScreen.c, toScreen.d)};
}

bool Painter::IsUpright() const {
  // Units count upwards and screen pixels downwards, so an upright transform has a negative d.
  // Mirrored ones do not pass.
  constexpr float kNothing = 1e-4f;
  return std::abs(toScreen_.b) < kNothing && std::abs(toScreen_.c) < kNothing && toScreen_.a > 0 &&
         toScreen_.d < 0;
}

// While the transform changes, bitmaps are made for one fixed scale and stretched; with the real
// scale, each frame of a zoom would need new ones.
Vec2 Painter::BitmapScale() const { return changing_ ? Vec2{screenScale_, screenScale_} : scale_; }

Affine Painter::PlaceOf(const Rect& area, const Bitmap& bitmap) const {
  // Leads from bitmap pixels to the screen. Row 0 is the upper edge of the area, hence the
  // negative height: an area 50 units high with 100 rows goes down half a unit per row.
  return toScreen_ *
         Affine{area.size.x / float(bitmap.Width()),   0,          0,
                -area.size.y / float(bitmap.Height()), area.min.x, area.min.y + area.size.y};
}

PixelBox Painter::ClipFor(const Affine& toScreen, const Rect& area, const PixelBox& clip) const {
  Vec2 low = toScreen * area.min, high = toScreen * area.Max();
  if (std::abs(toScreen.b) > 1e-4f) {
    // A turned area is clipped by the upright box around it, since a clip is always such a box.
    return clip.Cut(Bounds(toScreen * Affine{1, 0, 0, 1, area.min.x, area.min.y}, area.size));
  }
  return clip.Cut({Round(std::min(low.x, high.x)), Round(std::min(low.y, high.y)),
                   Round(std::max(low.x, high.x)), Round(std::max(low.y, high.y))});
}

void Painter::Clip(const Rect& area) { clip_ = ClipFor(toScreen_, area, clip_); }

std::shared_ptr<const Bitmap> Painter::BitmapOf(const Picture& picture, const PictureLook& look) {
  if (auto made = picture.IfMade(look)) return *made;
  if (!crew_) return picture.At(look);
  std::pair wanted(&picture, look);
  // Each missing picture is given to the crew only once, however often it is drawn meanwhile. The
  // job holds the bare address, so the picture has to live until it is done.
  if (std::ranges::find(missing_, wanted) == missing_.end()) {
    missing_.push_back(wanted);
    crew_->Run([wanted] { wanted.first->At(wanted.second); });
  }
  // The caller leaves the picture out this time.
  return nullptr;
}

std::shared_ptr<const Bitmap> Painter::BitmapInTime(const Sprite& sprite, const PictureLook& look,
                                                    bool canWait) {
  const Picture& picture = *sprite.Get();
  if (auto made = picture.IfMade(look)) return *made;
  // Only slow pictures, or those whose look allows waiting, take the late way; the others are made
  // as usual.
  if (!late_ || (!canWait && !picture.IsSlow(look))) return BitmapOf(picture, look);
  late_->Want(sprite, look);
  isWaiting_ = true;
  // A look that cannot wait gets a small version in the meantime, which DrawSprite stretches over
  // the area.
  return canWait ? nullptr : BitmapOf(picture, look.Small());
}

void Painter::DrawSprite(const Sprite& sprite, const Rect& area, const SpriteLook& look) {
  // One plain colour needs no bitmap. With a second, lower colour the plain picture is used, so
  // that the two can blend in it.
  if (!sprite && !look.lower) return DrawBox(area, look.color);
  const Picture& picture = sprite ? *sprite.Get() : *PlainPicture();
  if (area.size.x <= 0 || area.size.y <= 0 || clip_.IsEmpty()) return;
  if (look.color.a * alpha_ <= 0) return;
  Vec2 scale = BitmapScale();
  PictureLook made{.width = Pixels(area.size.x * scale.x), .height = Pixels(area.size.y * scale.y)};
  // Steps keep rounding errors from making a picture anew.
  if (picture.IsSliced()) made.scale = std::round(scale.x * 1024) / 1024;
  made.tint = Bits(look.color);
  if (look.lower) made.lowerTint = Bits(*look.lower);
  made.grey = look.grey;
  // Only 720 steps, so a wedge that moves slowly does not ask for a new picture each time: 0.25
  // becomes 180.
  made.wedge = int16_t(Round(std::clamp(look.wedge, 0.f, 1.f) * 720));
  auto bitmap = sprite ? BitmapInTime(sprite, made, look.canWait) : BitmapOf(picture, made);
  if (!bitmap) return;
  bool isStretched = bitmap->Width() != made.width || bitmap->Height() != made.height;
  if (changing_ || isStretched || !IsUpright()) {
    Affine place = PlaceOf(area, *bitmap);
    return PutTurned(std::move(bitmap), place, look.color.a);
  }
  // The upper left corner: the largest y in units is the top on the screen.
  Vec2 corner = toScreen_ * Vec2{area.min.x, area.min.y + area.size.y};
  int left = Round(corner.x), top = Round(corner.y);
  if (look.offset == Vec2()) return PutUpright(std::move(bitmap), left, top, clip_, look.color.a);
  // Up to four copies fill the area. A positive offset shows what lies right of and above it.
  int width = bitmap->Width(), height = bitmap->Height();
  // The copies reach over the edges of the area, so they are cut to it and not just to the clip.
  PixelBox inside = clip_.Cut({left, top, left + width, top + height});
  // Only the fraction counts, so 1.25 and -0.75 are both 0.25. At a width of 100 that is 25
  // pixels, and the copies start at left - 25 and left + 75.
  int right = Round((look.offset.x - std::floor(look.offset.x)) * width);
  int up = Round((look.offset.y - std::floor(look.offset.y)) * height);
  for (int y : {top + up, top + up - height}) {
    for (int x : {left - right, left - right + width}) {
      PutUpright(bitmap, x, y, inside, look.color.a);
    }
  }
}

void Painter::DrawBox(const Rect& area, const Color& color) {
  if (area.size.x <= 0 || area.size.y <= 0) return;
  if (!IsUpright()) {
    // An item without a bitmap can only be an upright box, so a turned one borrows the plain
    // picture.
    auto bitmap = PlainPicture()->At({.width = Pixels(area.size.x * scale_.x),
                                      .height = Pixels(area.size.y * scale_.y),
                                      .tint = Bits(color)});
    Affine place = PlaceOf(area, *bitmap);
    return PutTurned(std::move(bitmap), place, color.a);
  }
  DrawnItem item;
  item.box = ClipFor(toScreen_, area, clip_);
  item.color = Bits(color);
  Put(std::move(item), color.a);
}

void Painter::DrawText(ShapedText& text, const Rect& area, const Color& color, const Color& lower) {
  if (clip_.IsEmpty()) return;
  float scale = BitmapScale().x;
  // A single letter of that size is larger than any screen.
  constexpr float kLargestScale = 200;
  if (scale <= 0 || scale > kLargestScale) return;
  if (auto work = text.Begin(area.size, scale, color, lower)) {
    // Without a crew the work is done here, before its result is read below.
    crew_ ? crew_->Run(std::move(work)) : work();
  }
  const ShapedText::Drawn& drawn = text.Result();
  Vec2 start{area.min.x, area.min.y + area.size.y};
  // Text has a single scale, so its pixels fit the screen only if both axes agree to a thousandth;
  // otherwise it is stretched below.
  if (!changing_ && IsUpright() && std::abs(scale_.x - scale_.y) < 0.001f * scale) {
    Vec2 corner = toScreen_ * start;
    return PutUpright(drawn.bitmap, Round(corner.x) + drawn.left, Round(corner.y) + drawn.top,
                      clip_, color.a);
  }
  // The bitmap and its offsets are in pixels at the text's scale; this brings them back to units,
  // with y turned over.
  float unit = 1 / scale;
  PutTurned(drawn.bitmap,
            toScreen_ * Affine{unit, 0, 0, -unit, start.x + float(drawn.left) * unit,
                               start.y - float(drawn.top) * unit},
            color.a);
}

void Painter::DrawGrain(const Sprite& sprite, Vec2 centre, float size, float degrees,
                        const Color& color) {
  if (size <= 0 || clip_.IsEmpty()) return;
  // Few sizes and colours, so that grains share their bitmaps.
  constexpr float kStep = 1.1f;
  // Rounds to the nearest power of 1.1: lengths of 50 and 52 pixels both become about 49.8 and
  // share a bitmap 50 pixels wide.
  float length = std::pow(kStep, std::round(std::log(size * scale_.x) / std::log(kStep)));
  PictureLook look{.width = Pixels(length), .height = Pixels(length)};
  // Keeps the upper four bits of each channel and repeats them below, so 0xAB becomes 0xAA, while
  // black and white stay exact.
  look.tint = (Bits(color) & 0xF0F0F0) | (Bits(color) >> 4 & 0x0F0F0F);
  auto bitmap = (sprite ? sprite.Get() : PlainPicture().get())->At(look);
  if (!bitmap) return;
  if (degrees == 0 && IsUpright()) {
    Vec2 middle = toScreen_ * centre;
    return PutUpright(std::move(bitmap), Round(middle.x - length / 2), Round(middle.y - length / 2),
                      clip_, color.a);
  }
  // Taken from the real size, so a turned grain is not affected by the rounding to shared sizes.
  float unit = size / float(bitmap->Width());
  // Read from right to left: the bitmap's middle moves to the origin, is scaled, flipped and
  // turned there, and then goes to the centre and on to the screen.
  Affine place = toScreen_ * Affine::From(centre, degrees, {unit, -unit}) *
                 Affine{1, 0, 0, 1, -float(bitmap->Width()) / 2, -float(bitmap->Height()) / 2};
  PutTurned(std::move(bitmap), place, color.a);
}

void Painter::PutUpright(std::shared_ptr<const Bitmap> bitmap, int left, int top, PixelBox clip,
                         float alpha) {
  DrawnItem item;
  // Only the box is cut. Left and top still say where the whole bitmap starts, so the visible part
  // shows the right pixels.
  item.box = clip.Cut({left, top, left + bitmap->Width(), top + bitmap->Height()});
  item.bitmap = std::move(bitmap);
  item.left = left;
  item.top = top;
  Put(std::move(item), alpha);
}

void Painter::PutTurned(std::shared_ptr<const Bitmap> bitmap, const Affine& place, float alpha) {
  // Flat or tiny ones show nothing.
  if (std::abs(place.a * place.d - place.b * place.c) < 1e-6f) return;
  DrawnItem item;
  Vec2 size{float(bitmap->Width()), float(bitmap->Height())};
  PixelBox around = Bounds(place, size);
  // Edges are smooth, which takes a pixel more.
  item.box = clip_.Cut({around.left - 1, around.top - 1, around.right + 1, around.bottom + 1});
  item.bitmap = std::move(bitmap);
  item.turned = true;
  item.place = place;
  Put(std::move(item), alpha);
}

void Painter::Put(DrawnItem item, float alpha) {
  // The item's own opacity times that from Begin, in 255 steps: 0.5 under 0.5 gives 64. What
  // rounds to 0 adds no item.
  item.alpha = Round(std::clamp(alpha * alpha_, 0.f, 1.f) * 255);
  if (item.alpha == 0) return;
  // What lies outside of the screen may come back: its bitmap stays in use.
  if (item.box.IsEmpty()) item.box = {};
  item.scale = scale_;
  items_.push_back(std::move(item));
}

}  // namespace engine
