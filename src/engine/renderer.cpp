#include "engine/renderer.h"

#include <cmath>
#include <unordered_map>

#include "engine/composer.h"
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
  Compose(painter_.items_, *screen_, changed_, crew_);
  before_.clear();
  Picture::Tidy();
  return true;
}

void Renderer::Collect(const World& world) {
  painter_.items_.clear();
  cursor_ = 0;
  unsettled_ = painter_.isWaiting_ = false;
  for (const Object* root : world.Roots()) {
    Visit(*root, {{0, 0, screen_->Width(), screen_->Height()}});
  }
  unsettled_ |= painter_.isWaiting_;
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

}  // namespace engine
