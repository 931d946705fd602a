/*
 * Turns the tree of objects into a flat list of items in drawing order and has the composer bring
 * the screen up to date from it. A pass walks down from the roots and pairs objects with the
 * branches of the last frame: an unchanged branch is copied with its items, any other is drawn
 * through the painter. Boxes of items that came, changed or went become the changed areas. A frame
 * may need two passes, so the lists of the last frame have to last until both are over.
 */
#include "engine/renderer.h"

#include <algorithm>
#include <cmath>
#include <unordered_map>
#include <unordered_set>
#include <utility>

#include "engine/graphic.h"
#include "engine/picture.h"
#include "engine/world.h"

namespace engine {
namespace {

// Changed areas are rounded to this, which keeps their number small.
constexpr int kGrain = 32;
// An object is looked for among so many siblings of the last frame.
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
  // Masking with -32 rounds down to a multiple of 32, below zero too. A left of 40 and a right of
  // 70 become 32 and 96.
  auto down = [](int at) { return at & -kGrain; };
  return {down(box.left), down(box.top), down(box.right + kGrain - 1),
          down(box.bottom + kGrain - 1)};
}

}  // namespace

Renderer::Renderer() = default;
Renderer::~Renderer() = default;

bool Renderer::Draw(const World& world) {
  Vec2 size = world.ScreenPixels();
  // A graphic that has not settled forces a new drawing even while the world's version stands
  // still.
  bool isSame = worldId_ == world.Id() && version_ == world.DrawVersion() && !unsettled_;
  if (isSame && screen_ && screen_->Width() == int(size.x) && screen_->Height() == int(size.y)) {
    changed_.clear();
    return false;
  }
  Resize(int(size.x), int(size.y));
  float scale = world.PixelsPerUnit();
  // The world's origin lies in the middle of the screen and its y axis points up. At 800 by 600
  // pixels and scale 2, (10, 20) lands on (420, 260).
  Affine toScreen{scale, 0, 0, -scale, size.x / 2, size.y / 2};
  versionBefore_ = worldId_ == world.Id() && toScreen_ == toScreen ? version_ : 0;
  worldId_ = world.Id();
  version_ = world.DrawVersion();
  toScreen_ = toScreen;
  if (painter_.screenScale_ != scale || scene_ != world.ActiveScene()) {
    // Little of what there is will be used again: it makes room first.
    painter_.screenScale_ = scale;
    scene_ = world.ActiveScene();
    painter_.items_.clear();
    branches_.clear();
    isNew_ = true;
    Picture::DropUnused();
  }
  before_.swap(painter_.items_);
  branchesBefore_.swap(branches_);
  painter_.crew_ = &crew_;
  Collect(world);
  painter_.crew_ = nullptr;
  if (!painter_.missing_.empty() && Picture::AreMany()) MakeRoom();
  crew_.Finish();
  // The first pass met pictures that were not there yet. After the crew's work the second pass
  // lists everything anew, against the same last frame.
  if (!painter_.missing_.empty()) {
    painter_.missing_.clear();
    Collect(world);
  }
  // Counts the leading items that are equal in both lists: A B C D followed by A B X D gives 2.
  size_t still = size_t(std::ranges::mismatch(before_, painter_.items_).in1 - before_.begin());
  if (std::exchange(isNew_, false)) {
    still = 0;
    changed_ = {{0, 0, screen_->Width(), screen_->Height()}};
  }
  composer_.Compose(painter_.items_, still, *screen_, changed_, crew_);
  before_.clear();
  late_.Start();
  Picture::Tidy();
  return true;
}

void Renderer::Collect(const World& world) {
  painter_.items_.clear();
  branches_.clear();
  changed_.clear();
  unsettled_ = 0;
  isWaiting_ = false;
  Siblings before{0, branchesBefore_.size()};
  for (const Object* root : world.Roots()) {
    Visit(*root, {{0, 0, screen_->Width(), screen_->Height()}}, before);
  }
  Skip(before, before.end);
}

void Renderer::MakeRoom() {
  // Bitmaps that the new list shows as well must stay. The old list lets go of the others, so that
  // it no longer holds them when DropUnused runs.
  std::unordered_set<const Bitmap*> stays;
  for (const DrawnItem& item : painter_.items_) stays.insert(item.bitmap.get());
  for (DrawnItem& item : before_) {
    if (!item.bitmap || stays.contains(item.bitmap.get())) continue;
    item.bitmap = nullptr;
    item.alpha = 0;  // which no drawn item has: it counts as changed
  }
  Picture::DropUnused();
}

void Renderer::Resize(int width, int height) {
  if (screen_ && screen_->Width() == width && screen_->Height() == height) return;
  screen_ = std::make_shared<Bitmap>(width, height);
  std::fill_n(screen_->Row(0), screen_->Bytes() / 4, 0xFF000000);
  screen_->Finish();
  isNew_ = true;
}

void Renderer::Visit(const Object& object, const Inherited& from, Siblings& siblings) {
  if (!object.IsActive()) return;
  const Branch* before = Find(object, siblings);
  if (before && IsAsBefore(object, from, *before)) return Keep(*before);
  // An index, since the visits below add branches and may move the vector's memory.
  size_t index = branches_.size();
  branches_.push_back({.object = &object, .from = from, .firstItem = painter_.items_.size()});
  int unsettled = unsettled_;
  Draw(object, from, before);
  Branch& branch = branches_[index];
  branch.endOfItems = painter_.items_.size();
  branch.end = branches_.size();
  branch.isSettled = unsettled_ == unsettled;
}

// Hops from sibling to sibling by their ends. If A B C becomes B A C, finding B drops A, and A is
// then drawn as new, so a changed order shows in the changed areas. The object pointer is only
// compared, as its object may be gone.
const Renderer::Branch* Renderer::Find(const Object& object, Siblings& before) {
  size_t at = before.next;
  for (size_t i = 0; i < kLookAhead && at < before.end; ++i, at = branchesBefore_[at].end) {
    if (branchesBefore_[at].object != &object) continue;
    Skip(before, at);
    before.next = branchesBefore_[at].end;
    return &branchesBefore_[at];
  }
  return nullptr;
}

// Keep copies the whole branch, so this relies on an object's DrawVersion rising with changes
// below it too.
bool Renderer::IsAsBefore(const Object& object, const Inherited& from, const Branch& before) const {
  return before.isSettled && object.DrawVersion() <= versionBefore_ && from == before.from;
}

void Renderer::Keep(const Branch& before) {
  // These unsigned shifts may wrap below zero, and the additions wrap back: items 10 to 15, copied
  // to a list of 4, become 4 to 9.
  size_t items = painter_.items_.size() - before.firstItem;
  size_t first = size_t(&before - branchesBefore_.data());
  size_t branches = branches_.size() - first;
  for (size_t i = first; i < before.end; ++i) {
    Branch& kept = branches_.emplace_back(branchesBefore_[i]);
    kept.firstItem += items;
    kept.endOfOwn += items;
    kept.endOfItems += items;
    kept.end += branches;
  }
  painter_.items_.insert(painter_.items_.end(), before_.begin() + long(before.firstItem),
                         before_.begin() + long(before.endOfItems));
}

void Renderer::Draw(const Object& object, Inherited from, const Branch* before) {
  Graphic* graphic = nullptr;
  // The graphic waits until the loop is over, so that a group or mask on the same object applies
  // to it in whatever order they stand. The changed copy of what was inherited then goes to the
  // children.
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
  bool isSeen = from.alpha > 0 && !from.clip.IsEmpty();
  if (graphic && isSeen) Draw(*graphic, from, before);
  // Has to come before the children, while the last branch is still this one and the list ends
  // with its own items.
  branches_.back().endOfOwn = painter_.items_.size();
  CompareOwn(branches_.back(), before);
  Siblings below;
  if (before) below = {size_t(before - branchesBefore_.data()) + 1, before->end};
  for (size_t i = 0; i < object.ChildCount() && isSeen; ++i) Visit(object.Child(i), from, below);
  Skip(below, below.end);
}

void Renderer::Draw(Graphic& graphic, const Inherited& from, const Branch* before) {
  Affine toScreen = toScreen_ * graphic.Owner().ToWorld();
  bool changing = IsScaleChanging(toScreen, before);
  painter_.isWaiting_ = false;
  painter_.Begin(toScreen, from.clip, from.alpha, changing);
  graphic.Draw(painter_);
  isWaiting_ |= painter_.isWaiting_;
  unsettled_ += changing || painter_.isWaiting_;
}

bool Renderer::IsScaleChanging(const Affine& toScreen, const Branch* before) const {
  if (!before || before->firstItem == before->endOfOwn) return false;
  // Compares the lengths of the two axes, so a plain turn is no change of scale. From (1, 1) to
  // (1.01, 1.01) is a step of 0.014, against a limit of about 0.00014.
  Vec2 scale{std::hypot(toScreen.a, toScreen.b), std::hypot(toScreen.c, toScreen.d)};
  return (scale - before_[before->firstItem].scale).Length() > 1e-4f * scale.Length();
}

// --- Where the screen changes ---

void Renderer::CompareOwn(const Branch& now, const Branch* before) {
  // Items pair up by position: A B followed by A C D marks C, B and D.
  size_t i = before ? before->firstItem : 0, end = before ? before->endOfOwn : 0;
  for (size_t j = now.firstItem; j < now.endOfOwn; ++j) {
    const DrawnItem &is = painter_.items_[j], *was = i < end ? &before_[i++] : nullptr;
    if (was && *was == is) continue;
    Change(is);
    if (was) Change(*was);
  }
  while (i < end) Change(before_[i++]);
}

// The walk stops only on an exact match, so the given end must be the start of a sibling or the
// end of them all.
void Renderer::Skip(Siblings& before, size_t until) {
  for (; before.next != until; before.next = branchesBefore_[before.next].end) {
    const Branch& gone = branchesBefore_[before.next];
    for (size_t i = gone.firstItem; i < gone.endOfItems; ++i) Change(before_[i]);
  }
}

void Renderer::Change(const DrawnItem& item) {
  if (!item.box.IsEmpty()) changed_.push_back(Grow(item.box));
}

}  // namespace engine
