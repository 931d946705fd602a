/*
 * Keeps the tree of objects, decides which of them are active, and works out where they stand.
 * Moves in the tree go through Detach and Attach, and RefreshActive then runs the components'
 * steps for whatever became shown or hidden. Places are computed only when asked for and cached; a
 * change forgets them downwards and marks the drawing upwards. Component steps may change the tree
 * at nearly every point, so loops around them go by index or through Ref and check again.
 */
#include "engine/object.h"

#include <algorithm>
#include <cmath>

#include "engine/world.h"

namespace engine {

Object::Object(World& world) : world_(world) {}
Object::~Object() = default;

// The world's own roots are objects too, but stay hidden from callers: what hangs directly on one
// has no parent.
Object* Object::Parent() const { return parent_ && !parent_->isRoot_ ? parent_ : nullptr; }

Object& Object::AddChild(std::string childName) {
  return world_.Place(world_.Make(std::move(childName)), this);
}

void Object::SetParent(Object* parent, Keep keep) {
  Object& target = parent ? *parent : *world_.sceneRoot_;
  // Refuses whatever would break the tree: an object outside of it, destroyed ones, and a target
  // that is the object itself or lies below it, which would make a ring.
  if (!parent_ || destroyed_ || target.destroyed_ || &target == this || target.IsBelow(*this)) {
    return;
  }
  // A copy, because the cached place is overwritten once the object hangs elsewhere.
  Affine old = ToWorld();
  // First, because the target may be its parent already.
  std::unique_ptr<Object> self = Detach();
  Attach(target, std::move(self));
  if (keep == Keep::kWorld) KeepInWorld(old);
  RefreshActive();
}

// Scale becomes a ratio and rotation a difference to the new parent: a world scale of 2 under a
// parent scaled by 4 gives 0.5, and 90 degrees under 30 gives 60. A parent that is flat in one
// direction would mean a division by zero, so the scale then stays as it is.
void Object::KeepInWorld(const Affine& old) {
  SetPosition({old.tx, old.ty});
  const Affine& outer = parent_->ToWorld();
  auto scaleX = [](const Affine& m) { return std::hypot(m.a, m.b); };
  auto scaleY = [](const Affine& m) { return std::hypot(m.c, m.d); };
  auto degrees = [](const Affine& m) { return std::atan2(m.b, m.a) * 57.29577951308232f; };
  if (scaleX(outer) > 0 && scaleY(outer) > 0) {
    SetScale({scaleX(old) / scaleX(outer), scaleY(old) / scaleY(outer)});
  }
  SetRotation(degrees(old) - degrees(outer));
}

int Object::SiblingIndex() const {
  if (!parent_) return 0;
  auto& siblings = parent_->children_;
  auto at = std::find_if(siblings.begin(), siblings.end(),
                         [this](const auto& child) { return child.get() == this; });
  return static_cast<int>(at - siblings.begin());
}

void Object::SetSiblingIndex(int index) {
  if (!parent_ || destroyed_) return;
  auto& siblings = parent_->children_;
  int last = static_cast<int>(siblings.size()) - 1;
  int from = SiblingIndex();
  int to = std::clamp(index, 0, last);
  if (from == to) return;
  auto begin = siblings.begin();
  if (from < to) {
    // Shifts those between by one and keeps their order: among A B C D, moving B from 1 to 3 gives
    // A C D B. The other branch moves D from 3 to 1 and gives A D B C.
    std::rotate(begin + from, begin + from + 1, begin + to + 1);
  } else {
    std::rotate(begin + to, begin + from, begin + from + 1);
  }
  parent_->ChildrenChanged();
}

// Names need not be unique: when the first child of that name lacks the rest of the path, the next
// one of the same name is tried.
Object* Object::Find(std::string_view path) const {
  size_t slash = path.find('/');
  std::string_view first = path.substr(0, slash);
  for (const auto& child : children_) {
    if (child->name != first) continue;
    if (slash == path.npos) return child.get();
    if (Object* found = child->Find(path.substr(slash + 1))) return found;
  }
  return nullptr;
}

// Looks at all direct children before it goes below any of them, so a near match wins over a
// deeper one in an earlier branch.
Object* Object::FindDeep(std::string_view childName) const {
  for (const auto& child : children_) {
    if (child->name == childName) return child.get();
  }
  for (const auto& child : children_) {
    if (Object* found = child->FindDeep(childName)) return found;
  }
  return nullptr;
}

bool Object::IsBelow(const Object& ancestor) const {
  for (const Object* at = parent_; at; at = at->parent_) {
    if (at == &ancestor) return true;
  }
  return false;
}

// Needs a parent. The result is the only owner of the object, so it must be attached again or
// buried; letting it go would free the object on the spot.
std::unique_ptr<Object> Object::Detach() {
  auto& siblings = parent_->children_;
  auto at = siblings.begin() + SiblingIndex();
  std::unique_ptr<Object> self = std::move(*at);
  siblings.erase(at);
  parent_->ChildrenChanged();
  parent_ = nullptr;
  return self;
}

void Object::Attach(Object& parent, std::unique_ptr<Object> self) {
  parent.children_.push_back(std::move(self));
  parent_ = &parent;
  // The new parent may have another size, so the size is forgotten as well as the place.
  PlaceChanged(true);
  parent.ChildrenChanged();
}

// Marks the whole branch before any step runs, so that a step which destroys something in it again
// returns at once.
void Object::MarkDestroyed() {
  destroyed_ = true;
  for (const auto& child : children_) child->MarkDestroyed();
}

template <class Step>
void Object::ForEachComponentBelow(Step step) {
  // The size is read anew each time, because a step may add components or children and move the
  // vectors' storage.
  for (size_t i = 0; i < components_.size(); ++i) step(*components_[i]);
  for (size_t i = 0; i < children_.size(); ++i) children_[i]->ForEachComponentBelow(step);
}

// The order matters: mark, leave the tree, disable everything, and only then run the destroyed
// steps, so that no component is still enabled when another one goes. Components that were never
// created get no destroyed step.
void Object::Destroy() {
  if (destroyed_ || isRoot_) return;
  MarkDestroyed();
  std::unique_ptr<Object> self = parent_ ? Detach() : nullptr;
  RefreshActive();
  // While a parent is being hidden, not everything below it has heard of that yet.
  ForEachComponentBelow([](Component& component) { component.owner_->Disable(component); });
  ForEachComponentBelow([this](Component& component) {
    if (component.created_) {
      world_.Guard(component.type_->name, [&] { component.OnDestroyed(); });
    }
    component.Forget();
  });
  std::vector<Object*> below{this};
  // The list grows while it is walked, until it holds every object below.
  for (size_t i = 0; i < below.size(); ++i) {
    for (const auto& child : below[i]->children_) below.push_back(child.get());
    below[i]->Forget();
  }
  // Code further up the stack may belong to one of these objects, so the memory is handed to the
  // world and not freed here.
  if (self) world_.buried_.push_back(std::move(self));
}

void Object::DestroyAfter(float seconds) {
  world_.timers.After(*this, seconds, [this] { Destroy(); });
}

void Object::DestroyChildren() {
  // A destroyed step may take others along.
  for (size_t i = children_.size(); i-- > 0;) {
    if (i < children_.size()) children_[i]->Destroy();
  }
}

void Object::SurviveSceneLoads() {
  // Only a root of the running scene moves; for an object deeper in the tree this does nothing.
  if (parent_ == world_.sceneRoot_.get()) Attach(*world_.survivors_, Detach());
}

void Object::SetActive(bool active) {
  if (activeSelf_ == active) return;
  activeSelf_ = active;
  RefreshActive();
  // Told even if a hidden ancestor kept the object inactive all along, as the parent's layout may
  // count the children that are switched on.
  if (parent_) parent_->ChildrenChanged();
}

void Object::RememberActive() {
  wasActive_ = active_;
  for (const auto& child : children_) child->RememberActive();
}

// Works from the top down, since each object needs its parent's new state. Where the state stays
// the same nothing below can change either, and the branch is skipped.
void Object::CollectActivityChange(std::vector<Ref<Object>>& changed) {
  bool active = activeSelf_ && !destroyed_ && (isRoot_ || (parent_ && parent_->active_));
  if (active == active_) return;
  active_ = active;
  // Nothing that changed while it was hidden has asked for a drawing.
  drawVersion_ = world_.drawVersion_;
  changed.push_back(this);
  for (const auto& child : children_) child->CollectActivityChange(changed);
}

void Object::RefreshActive() {
  std::vector<Ref<Object>> changed;
  CollectActivityChange(changed);
  if (changed.empty()) return;
  // Steps may hide, show or destroy any of these meanwhile: look again before each.
  if (active_) {
    // Two rounds: all components of the branch are created before the first one is enabled, so an
    // enabled step can count on its neighbours having been set up.
    for (auto& object : changed) {
      if (!object || !object->active_) continue;
      if (object->hasLayout_) object->RequestLayout();
      for (size_t i = 0; object && i < object->components_.size(); ++i) {
        object->Wake(*object->components_[i]);
      }
    }
    for (auto& object : changed) {
      for (size_t i = 0; object && object->active_ && i < object->components_.size(); ++i) {
        object->Enable(*object->components_[i]);
      }
    }
  } else {
    for (auto& object : changed) {
      for (size_t i = 0; object && !object->active_ && i < object->components_.size(); ++i) {
        Component& component = *object->components_[i];
        object->Disable(component);
        // Also for components that were not running, since Disable returns early for those.
        world_.routines.StopAll(component);
      }
    }
  }
}

void Object::Wake(Component& component) {
  if (component.created_) return;
  // Set before the step runs: if the step leads back here, it is not run a second time.
  component.created_ = true;
  world_.Guard(component.type_->name, [&] { component.OnCreated(); });
}

void Object::Enable(Component& component) {
  if (!component.enabled_ || !active_) return;
  Wake(component);
  // Its created step may have changed any of this.
  if (component.running_ || !component.enabled_ || !active_) return;
  // Marked as running before its step, so that hiding the object inside OnEnabled finds something
  // to disable.
  component.running_ = true;
  world_.Admit(component);
  RequestDraw();
  world_.Guard(component.type_->name, [&] { component.OnEnabled(); });
}

void Object::Disable(Component& component) {
  if (!component.running_) return;
  // Cleared first, so a step that hides or destroys the object again does not disable it twice.
  component.running_ = false;
  world_.Dismiss(component);
  RequestDraw();
  world_.Guard(component.type_->name, [&] { component.OnDisabled(); });
}

Component& Object::Add(const ComponentType& type) {
  components_.push_back(type.create());
  Component& component = *components_.back();
  // Owner and type must be set before any step runs. The type is kept by address and so has to
  // outlive the component.
  component.owner_ = this;
  component.type_ = &type;
  hasLayout_ |= type.layouts;
  if (active_) {
    if (type.layouts) RequestLayout();
    Wake(component);
    Enable(component);
  }
  return component;
}

void Object::SetAnchors(Vec2 min, Vec2 max) {
  if (anchorMin_ == min && anchorMax_ == max) return;
  anchorMin_ = min;
  anchorMax_ = max;
  PlaceChanged(true);
}

void Object::SetPivot(Vec2 pivot) {
  if (pivot_ == pivot) return;
  pivot_ = pivot;
  PlaceChanged(true);
}

void Object::SetAnchoredPosition(Vec2 position) {
  if (anchored_ == position) return;
  anchored_ = position;
  PlaceChanged(false);
}

Vec2 Object::LocalPosition() const {
  ResolvePlace();
  return local_;
}

void Object::SetLocalPosition(Vec2 position) {
  // The two positions differ by a fixed offset, so the same step is added to both: with 10 from
  // the anchors and 60 from the pivot, going to 80 makes 30 from the anchors.
  SetAnchoredPosition(anchored_ + (position - LocalPosition()));
}

Vec2 Object::Position() const {
  const Affine& world = ToWorld();
  return {world.tx, world.ty};
}

void Object::SetPosition(Vec2 position) {
  SetLocalPosition(parent_ ? parent_->ToLocal(position) : position);
}

void Object::SetRotation(float degrees) {
  if (rotation_ == degrees) return;
  rotation_ = degrees;
  PlaceChanged(false);
}

void Object::SetScale(Vec2 scale) {
  if (scale_ == scale) return;
  scale_ = scale;
  PlaceChanged(false);
}

void Object::Sink(float depth) {
  if (depth_ == depth) return;
  depth_ = depth;
  PlaceChanged(false);
}

void Object::SetSizeDelta(Vec2 delta) {
  if (sizeDelta_ == delta) return;
  sizeDelta_ = delta;
  PlaceChanged(true);
}

Vec2 Object::Size() const {
  ResolvePlace();
  return size_;
}

// What the anchors give stays the same, so only the difference goes into the delta: a size of 300
// with a delta of -20 becomes 250 with -70.
void Object::SetSize(Vec2 size) { SetSizeDelta(sizeDelta_ + (size - Size())); }

Rect Object::LocalRect() const {
  Vec2 size = Size();
  return {-(pivot_ * size), size};
}

const Affine& Object::ToWorld() const {
  ResolvePlace();
  return toWorld_;
}

// Asking for the parent's place resolves that first, so a known place means that all places above
// are known too. Example for one axis: a parent 400 wide with its pivot in the middle, anchors 0
// and 0.5, delta 10 and pivot 0.5 give a width of 400 * 0.5 + 10 = 210 and a hook at 0.25, which
// lies at -200 + 100 = -100; the anchored position is added to that.
void Object::ResolvePlace() const {
  if (placeKnown_) return;
  placeKnown_ = true;
  if (!parent_) {
    size_ = sizeDelta_;
    local_ = anchored_;
    // The depth goes only into the drawn place; the local position that callers read does not
    // sink.
    toWorld_ = Affine::From(local_ - Vec2{0, depth_}, rotation_, scale_);
    return;
  }
  Rect around = parent_->LocalRect();
  size_ = around.size * (anchorMax_ - anchorMin_) + sizeDelta_;
  Vec2 hook = anchorMin_ + (anchorMax_ - anchorMin_) * pivot_;
  local_ = around.min + around.size * hook + anchored_;
  toWorld_ = parent_->ToWorld() * Affine::From(local_ - Vec2{0, depth_}, rotation_, scale_);
}

void Object::PlaceChanged(bool sizeToo) {
  // A place nobody has asked for since the last change needs no second notice. A change of size
  // goes on regardless, because layouts depend on it.
  if (!placeKnown_ && !sizeToo) return;
  RequestDraw();
  ForgetPlace(sizeToo);
}

void Object::ForgetPlace(bool sizeToo) {
  // Below a place that nobody asked for, none is known either.
  if (!placeKnown_ && !sizeToo) return;
  placeKnown_ = false;
  drawVersion_ = world_.drawVersion_;
  if (sizeToo) {
    if (hasLayout_) RequestLayout();
    if (parent_ && parent_->hasLayout_) parent_->RequestLayout();
  }
  for (const auto& child : children_) {
    // A child whose anchors coincide keeps its size when the parent grows and only moves; one that
    // stretches passes the change of size on.
    child->ForgetPlace(sizeToo && child->anchorMin_ != child->anchorMax_);
  }
}

void Object::ChildrenChanged() {
  if (hasLayout_) RequestLayout();
  RequestDraw();
}

void Object::RequestLayout() {
  // The flag keeps an object in the list only once. A hidden one is not listed; it asks again when
  // it is shown.
  if (layoutAsked_ || !active_) return;
  layoutAsked_ = true;
  world_.layouts_.push_back(this);
}

void Object::RequestDraw() {
  if (!active_) return;
  ++world_.drawVersion_;
  // The ancestors get the new number too, so an old number at the top of a branch proves that
  // nothing below has changed.
  for (Object* at = this; at; at = at->parent_) at->drawVersion_ = world_.drawVersion_;
}

}  // namespace engine
