#include "engine/renderer.h"

#include <pixman.h>

#include <cmath>
#include <unordered_map>

#include "engine/graphic.h"
#include "engine/picture.h"
#include "engine/world.h"

namespace engine {
namespace {

// Changed areas are rounded to this, which keeps their number small.
constexpr int kGrain = 32;
// How far the lists of two frames may be apart and still be compared.
constexpr size_t kLookAhead = 64;

enum class Role { kNone, kGraphic, kGroup, kMask };

// What a component does for drawing; its class decides.
Role RoleOf(const Component& component) {
  static std::unordered_map<const ComponentType*, Role> roles;
  auto [known, isNew] = roles.try_emplace(&component.Type(), Role::kNone);
  if (isNew) {
    if (dynamic_cast<const Graphic*>(&component)) known->second = Role::kGraphic;
    if (dynamic_cast<const Group*>(&component)) known->second = Role::kGroup;
    if (dynamic_cast<const Mask*>(&component)) known->second = Role::kMask;
  }
  return known->second;
}

PixelBox Grow(const PixelBox& box) {
  auto down = [](int at) { return at & -kGrain; };
  return {down(box.left), down(box.top), down(box.right + kGrain - 1),
          down(box.bottom + kGrain - 1)};
}

int AreaOf(const pixman_region32_t& region) {
  int count = 0, area = 0;
  const pixman_box32_t* parts =
      pixman_region32_rectangles(const_cast<pixman_region32_t*>(&region), &count);
  for (int i = 0; i < count; ++i) {
    area += (parts[i].x2 - parts[i].x1) * (parts[i].y2 - parts[i].y1);
  }
  return area;
}

pixman_image_t* SolidImage(uint32_t rgb, int alpha) {
  auto channel = [alpha](uint32_t value) { return uint16_t((value & 255) * 257 * alpha / 255); };
  pixman_color_t color{channel(rgb >> 16), channel(rgb >> 8), channel(rgb), uint16_t(alpha * 257)};
  return pixman_image_create_solid_fill(&color);
}

pixman_image_t* AlphaMask(int alpha) {
  static pixman_image_t* masks[256] = {};
  if (!masks[alpha]) masks[alpha] = SolidImage(0, alpha);
  return masks[alpha];
}

}  // namespace

Renderer::Renderer() = default;
Renderer::~Renderer() = default;

bool Renderer::Draw(const World& world) {
  Vec2 size = world.ScreenPixels();
  bool isSame = worldId_ == world.Id() && version_ == world.DrawVersion() && !unsettled_;
  if (isSame && screen_ && screen_->Width() == int(size.x) && screen_->Height() == int(size.y)) {
    changed_.clear();
    return false;
  }
  worldId_ = world.Id();
  version_ = world.DrawVersion();
  Resize(int(size.x), int(size.y));
  float scale = world.PixelsPerUnit();
  toScreen_ = {scale, 0, 0, -scale, size.x / 2, size.y / 2};
  painter_.screenScale_ = scale;
  before_.swap(painter_.items_);
  painter_.crew_ = &crew_;
  Collect(world);
  painter_.crew_ = nullptr;
  crew_.Finish();
  if (!painter_.missing_.empty()) {
    painter_.missing_.clear();
    Collect(world);
  }
  FindChanges();
  Compose();
  before_.clear();
  Picture::Tidy();
  return true;
}

void Renderer::Collect(const World& world) {
  painter_.items_.clear();
  cursor_ = 0;
  unsettled_ = false;
  for (const Object* root : world.Roots()) {
    Visit(*root, {{0, 0, screen_->Width(), screen_->Height()}});
  }
}

void Renderer::Resize(int width, int height) {
  if (screen_ && screen_->Width() == width && screen_->Height() == height) return;
  screen_ = std::make_shared<Bitmap>(width, height);
  std::fill_n(screen_->Row(0), screen_->Bytes() / 4, 0xFF000000);
  screen_->Finish();
  resized_ = true;
}

void Renderer::Visit(const Object& object, Inherited from) {
  if (!object.IsActive()) return;
  Graphic* graphic = nullptr;
  for (const auto& component : object.AllComponents()) {
    Role role = RoleOf(*component);
    if (role == Role::kNone || !component->IsRunning()) continue;
    if (role == Role::kGraphic) {
      graphic = static_cast<Graphic*>(component.get());
    } else if (role == Role::kGroup) {
      from.alpha *= static_cast<const Group&>(*component).Alpha();
    } else {
      from.clip = painter_.ClipFor(toScreen_ * object.ToWorld(), object.LocalRect(), from.clip);
    }
  }
  if (from.alpha <= 0 || from.clip.IsEmpty()) return;
  if (graphic) {
    Affine toScreen = toScreen_ * object.ToWorld();
    bool changing = IsScaleChanging(graphic, toScreen);
    unsettled_ |= changing;
    painter_.Begin(graphic, toScreen, from.clip, from.alpha, changing);
    graphic->Draw(painter_);
  }
  for (size_t i = 0; i < object.ChildCount(); ++i) Visit(object.Child(i), from);
}

bool Renderer::IsScaleChanging(const void* owner, const Affine& toScreen) {
  size_t end = std::min(before_.size(), cursor_ + kLookAhead);
  for (size_t i = cursor_; i < end; ++i) {
    if (before_[i].owner != owner) continue;
    cursor_ = i + 1;
    while (cursor_ < before_.size() && before_[cursor_].owner == owner) ++cursor_;
    Vec2 scale{std::hypot(toScreen.a, toScreen.b), std::hypot(toScreen.c, toScreen.d)};
    return (scale - before_[i].scale).Length() > 1e-4f * scale.Length();
  }
  return false;
}

// Walks through the items of both frames side by side.
void Renderer::FindChanges() {
  const auto& now = painter_.items_;
  changed_.clear();
  if (resized_) {
    resized_ = false;
    changed_.push_back({0, 0, screen_->Width(), screen_->Height()});
    return;
  }
  auto change = [this](const DrawnItem& item) { changed_.push_back(Grow(item.box)); };
  size_t i = 0, j = 0;
  while (i < before_.size() && j < now.size()) {
    if (before_[i].owner != now[j].owner) {
      // One that consists of many items had more of them before, or has more now.
      if (i > 0 && before_[i].owner == before_[i - 1].owner) {
        change(before_[i++]);
        continue;
      }
      if (j > 0 && now[j].owner == now[j - 1].owner) {
        change(now[j++]);
        continue;
      }
      // Some came or went: find the next that both have.
      size_t skip = 1;
      auto isNext = [&](const std::vector<DrawnItem>& items, size_t at, const void* owner) {
        return at < items.size() && items[at].owner == owner;
      };
      while (skip < kLookAhead && !isNext(before_, i + skip, now[j].owner) &&
             !isNext(now, j + skip, before_[i].owner)) {
        ++skip;
      }
      bool isGone = isNext(before_, i + skip, now[j].owner);
      bool isNew = !isGone && isNext(now, j + skip, before_[i].owner);
      if (!isGone && !isNew) skip = 1;
      for (size_t k = 0; k < skip && !isNew; ++k) change(before_[i++]);
      for (size_t k = 0; k < skip && !isGone; ++k) change(now[j++]);
      continue;
    }
    if (before_[i] != now[j]) {
      change(before_[i]);
      change(now[j]);
    }
    ++i;
    ++j;
  }
  for (; i < before_.size(); ++i) change(before_[i]);
  for (; j < now.size(); ++j) change(now[j]);
}

void Renderer::Compose() {
  PixelBox whole{0, 0, screen_->Width(), screen_->Height()};
  std::vector<pixman_box32_t> boxes;
  for (const PixelBox& box : changed_) {
    PixelBox cut = box.Cut(whole);
    if (!cut.IsEmpty()) boxes.push_back({cut.left, cut.top, cut.right, cut.bottom});
  }
  changed_.clear();
  if (boxes.empty()) return;
  pixman_region32_t region;
  pixman_region32_init_rects(&region, boxes.data(), int(boxes.size()));
  if (AreaOf(region) > whole.Width() * whole.Height() / 2) {
    // Drawing all is faster than cutting everything to so many pieces.
    pixman_region32_fini(&region);
    pixman_region32_init_rect(&region, 0, 0, unsigned(whole.right), unsigned(whole.bottom));
  }
  pixman_image_set_clip_region32(screen_->Image(), &region);

  int count = 0;
  const pixman_box32_t* parts = pixman_region32_rectangles(&region, &count);
  for (int i = 0; i < count; ++i) {
    changed_.push_back({parts[i].x1, parts[i].y1, parts[i].x2, parts[i].y2});
  }
  const pixman_box32_t* extents = pixman_region32_extents(&region);
  PixelBox all{extents->x1, extents->y1, extents->x2, extents->y2};
  // Nothing is seen of what lies behind something solid.
  const auto& items = painter_.items_;
  auto lowest = std::find_if(items.rbegin(), items.rend(), [&](const DrawnItem& item) {
    return item.IsSolid() && item.box.Covers(all);
  });
  auto first = items.begin();
  if (lowest != items.rend()) {
    first = lowest.base() - 1;
  } else {
    DrawnItem black;
    black.box = all;
    ComposeItem(black);
  }
  for (auto item = first; item != items.end(); ++item) {
    pixman_box32_t box{item->box.left, item->box.top, item->box.right, item->box.bottom};
    if (pixman_region32_contains_rectangle(&region, &box) != PIXMAN_REGION_OUT) ComposeItem(*item);
  }
  pixman_image_set_clip_region32(screen_->Image(), nullptr);
  pixman_region32_fini(&region);
}

void Renderer::ComposeItem(const DrawnItem& item) {
  pixman_image_t* mask = item.alpha < 255 && item.bitmap ? AlphaMask(item.alpha) : nullptr;
  int x = item.box.left, y = item.box.top;
  auto compose = [&](pixman_image_t* source, int sourceX, int sourceY) {
    pixman_image_composite32(PIXMAN_OP_OVER, source, mask, screen_->Image(), sourceX, sourceY, 0, 0,
                             x, y, item.box.Width(), item.box.Height());
  };
  if (item.bitmap && !item.turned) {
    return compose(item.bitmap->Image(), x - item.left, y - item.top);
  }
  pixman_image_t* source = item.bitmap ? item.bitmap->View() : SolidImage(item.color, item.alpha);
  if (item.turned) {
    // The transform leads from the screen back to the bitmap.
    Affine back = item.place.Inverse();
    auto fixed = [](float value) { return pixman_double_to_fixed(double(value)); };
    pixman_transform_t transform{{{fixed(back.a), fixed(back.c), fixed(back.tx)},
                                  {fixed(back.b), fixed(back.d), fixed(back.ty)},
                                  {0, 0, pixman_fixed_1}}};
    pixman_image_set_transform(source, &transform);
    pixman_image_set_filter(source, PIXMAN_FILTER_BILINEAR, nullptr, 0);
  }
  compose(source, item.turned ? x : 0, item.turned ? y : 0);
  pixman_image_unref(source);
}

}  // namespace engine
