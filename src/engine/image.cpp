/*
 * Keeps how a picture is to look and turns that into a single DrawSprite call. The setters compare
 * first and request a redraw only on a change; a new sprite also requests layout, since
 * PreferredSize follows it. Draw works in a fixed order: cover or keep-aspect settles the area,
 * the look gathers colours and offset, and a fill comes last, shrinking or clipping that area.
 */
#include "engine/image.h"

#include <algorithm>

#include "engine/object.h"
#include "engine/painter.h"
#include "engine/picture.h"

namespace engine {

// The group around it may follow the size of its picture.
void Image::SetSprite(Sprite sprite) {
  if (sprite_ == sprite) return;
  sprite_ = std::move(sprite);
  Owner().RequestLayout();
  Owner().RequestDraw();
}

// No layout request here: PreferredSize reads only sprite_, so an override never changes the size
// asked for.
void Image::SetOverrideSprite(Sprite sprite) {
  if (overrideSprite_ == sprite) return;
  overrideSprite_ = std::move(sprite);
  Owner().RequestDraw();
}

void Image::SetFillAmount(float amount) {
  // Clamped before the comparison, so 1.2 on a full bar counts as no change.
  amount = std::clamp(amount, 0.f, 1.f);
  if (fillAmount_ == amount) return;
  fillAmount_ = amount;
  Owner().RequestDraw();
}

void Image::SetFill(Fill direction) {
  if (fill_ == direction) return;
  fill_ = direction;
  Owner().RequestDraw();
}

void Image::SetColors(const Color& upper, const Color& lower) {
  SetColor(upper);
  if (lowerColor_ == lower) return;
  lowerColor_ = lower;
  Owner().RequestDraw();
}

void Image::SetGrey(bool grey) {
  if (grey_ == grey) return;
  grey_ = grey;
  Owner().RequestDraw();
}

void Image::SetTextureOffset(Vec2 offset) {
  if (textureOffset_ == offset) return;
  textureOffset_ = offset;
  Owner().RequestDraw();
}

void Image::SetKeepAspect(bool keep) {
  if (keepAspect_ == keep) return;
  keepAspect_ = keep;
  Owner().RequestDraw();
}

void Image::SetCover(bool cover) {
  if (cover_ == cover) return;
  cover_ = cover;
  Owner().RequestDraw();
}

Vec2 Image::PreferredSize() { return sprite_.Size(); }

namespace {

Rect Centred(const Rect& area, Vec2 size) { return {area.min + (area.size - size) / 2, size}; }

// As large as fits, in the middle.
Rect FitInside(const Rect& area, Vec2 size) {
  return Centred(area, size * std::min(area.size.x / size.x, area.size.y / size.y));
}

// As small as leaves nothing of the area free.
Rect FitAround(const Rect& area, Vec2 size) {
  // A 100x100 picture on a 200x100 area takes the larger factor 2 and becomes 200x200, 50 over at
  // top and bottom; FitInside would take 1.
  return Centred(area, size * std::max(area.size.x / size.x, area.size.y / size.y));
}

// The part of the area that a fill of this amount covers.
Rect FilledPart(Rect area, Image::Fill fill, float amount) {
  Vec2 full = area.size;
  if (fill == Image::Fill::kLeft || fill == Image::Fill::kRight) area.size.x *= amount;
  if (fill == Image::Fill::kBottom || fill == Image::Fill::kTop) area.size.y *= amount;
  // Right and top fills keep their far edge: 200 wide at 0.25 leaves 50, so min.x moves on by 150.
  if (fill == Image::Fill::kRight) area.min.x += full.x - area.size.x;
  if (fill == Image::Fill::kTop) area.min.y += full.y - area.size.y;
  return area;
}

}  // namespace

void Image::Draw(Painter& painter) {
  const Sprite& sprite = overrideSprite_ ? overrideSprite_ : sprite_;
  Rect area = Owner().LocalRect();
  if (cover_ && sprite) {
    // The clip needs the area before it grows, or the overhang would show.
    painter.Clip(area);
    area = FitAround(area, sprite.Size());
  }
  if (keepAspect_ && sprite) area = FitInside(area, sprite.Size());
  SpriteLook look{
      .color = ShadedColor(), .grey = grey_, .offset = textureOffset_, .canWait = canWait_};
  if (lowerColor_) look.lower = Shaded(*lowerColor_);
  if (fill_ == Fill::kRadial) {
    look.wedge = fillAmount_;
  } else if (fill_ != Fill::kNone && fillAmount_ < 1) {
    Rect part = FilledPart(area, fill_, fillAmount_);
    // A bar keeps its round ends, any other picture is cut.
    if (!sprite || sprite.Get()->IsSliced()) {
      area = part;
    } else {
      painter.Clip(part);
    }
  }
  painter.DrawSprite(sprite, area, look);
}

}  // namespace engine
