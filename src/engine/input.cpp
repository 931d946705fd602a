#include "engine/input.h"

#include <algorithm>

#include "engine/button.h"
#include "engine/graphic.h"
#include "engine/input_field.h"
#include "engine/world.h"

namespace engine {
namespace {

// A finger that moves less than this, in units, still taps.
constexpr float kDragStart = 12;

// Later children are in front of earlier ones, and all children in front of their parent.
Object* FindAt(Object& object, Vec2 point) {
  if (!object.IsActiveSelf()) return nullptr;
  auto* group = object.Get<Group>();
  if (group && group->IsRunning() && !group->takesTouches) return nullptr;
  auto* mask = object.Get<Mask>();
  if (mask && mask->IsRunning() && !object.Covers(point)) return nullptr;
  for (size_t i = object.ChildCount(); i-- > 0;) {
    if (Object* found = FindAt(object.Child(i), point)) return found;
  }
  auto* graphic = object.Get<Graphic>();
  bool takes = graphic && graphic->IsRunning() && graphic->takesTouches;
  return takes && object.Covers(point) ? &object : nullptr;
}

bool IsShutOff(const Object& object) {
  for (const Object* at = &object; at; at = at->Parent()) {
    for (const auto& component : at->AllComponents()) {
      if (component->IsRunning() && !component->CanBeTouched()) return true;
    }
  }
  return false;
}

bool IsThere(const Ref<Object>& object) {
  return object && object->IsActive() && !IsShutOff(*object);
}

// Offers something to all touchables of an object; true when one takes it. They may destroy it.
template <class Step>
bool Offer(Object& object, Step step) {
  bool taken = false;
  for (size_t i = 0; !object.IsDestroyed() && i < object.AllComponents().size(); ++i) {
    auto* touchable = dynamic_cast<Touchable*>(object.AllComponents()[i].get());
    if (!touchable || !touchable->IsRunning()) continue;
    World::Current()->Guard(touchable->Type().name, [&] { taken |= step(*touchable); });
  }
  return taken;
}

// The nearest object from here up that takes it.
template <class Step>
Object* OfferUp(Object* object, Step step) {
  for (Object* at = object; at && !at->IsDestroyed(); at = at->Parent()) {
    if (!IsShutOff(*at) && Offer(*at, step)) return at;
  }
  return nullptr;
}

// From here up, the first one that hears touches.
Object* FindTouchable(Object* object) {
  while (object && !object->Get<Touchable>()) object = object->Parent();
  return object;
}

template <class Step>
void Tell(const Ref<Object>& object, Step step) {
  if (!object) return;
  Offer(*object, [&](Touchable& touchable) {
    step(touchable);
    return true;
  });
}

}  // namespace

Object* Input::At(Vec2 world) const {
  std::vector<Object*> roots = World::Current()->Roots();
  for (auto root = roots.rbegin(); root != roots.rend(); ++root) {
    if (Object* found = FindAt(**root, world)) return found;
  }
  return nullptr;
}

InputField* Input::Focus() const { return focus_.get(); }

void Input::Finger(int finger, Touch::Phase phase, Vec2 pixels) {
  Touch touch;
  touch.finger = finger;
  touch.phase = phase;
  touch.pixels = pixels;
  next_.push_back(touch);
}

void Input::Wheel(Vec2 pixels, float steps) {
  OfferUp(At(World::Current()->PixelsToWorld(pixels)),
          [steps](Touchable& touchable) { return touchable.OnWheel(steps); });
}

void Input::Type(std::string_view utf8) {
  if (focus_) focus_->Insert(utf8);
}

void Input::Edit(EditKey key) {
  if (focus_) focus_->Edit(key);
}

void Input::Advance() {
  // An answer or a new scene can take long: until then, nobody sees that they have tapped enough.
  if (last_.isThere && !IsThere(last_.on)) {
    last_.isThere = false;
    last_.time = World::Current()->Now();
  }
  backPressed_ = std::exchange(nextBack_, false);
  if (backPressed_ && focus_) {
    // It closes the keyboard first.
    backPressed_ = false;
    focus_->Unfocus();
  }
  keys_ = std::exchange(nextKeys_, {});
  std::erase_if(touches_, [](const Touch& touch) {
    return touch.phase == Touch::kEnded || touch.phase == Touch::kCancelled;
  });
  for (Touch& touch : touches_) {
    touch.phase = Touch::kStationary;
    touch.movedPixels = {};
  }
  // A finger has one phase a frame: what does not fit waits for the next one.
  std::vector<Touch> waiting;
  for (const Touch& event : std::exchange(next_, {})) {
    bool behind = std::ranges::any_of(
        waiting, [&](const Touch& other) { return other.finger == event.finger; });
    if (behind || !Merge(event)) waiting.push_back(event);
  }
  next_.insert(next_.begin(), waiting.begin(), waiting.end());
  // Handlers may look at the touches, but a copy keeps this walk whole.
  for (const Touch& touch : std::vector<Touch>(touches_)) Hand(touch);
}

bool Input::Merge(const Touch& event) {
  auto known = std::ranges::find(touches_, event.finger, &Touch::finger);
  if (known == touches_.end()) {
    if (event.phase != Touch::kBegan || (!multiTouch_ && !touches_.empty())) return true;
    touches_.push_back(event);
    touches_.back().startPixels = event.pixels;
    touches_.back().world = World::Current()->PixelsToWorld(event.pixels);
    return true;
  }
  if (known->phase != Touch::kStationary && known->phase != Touch::kMoved) return false;
  known->phase = event.phase == Touch::kBegan ? Touch::kMoved : event.phase;
  known->movedPixels += event.pixels - known->pixels;
  known->pixels = event.pixels;
  known->world = World::Current()->PixelsToWorld(event.pixels);
  return true;
}

void Input::Hand(const Touch& touch) {
  if (touch.phase == Touch::kBegan) {
    Held held;
    held.finger = touch.finger;
    Press(held, touch);
    held_.push_back(held);
    return;
  }
  auto held = std::ranges::find(held_, touch.finger, &Held::finger);
  if (held == held_.end()) return;
  if (touch.phase == Touch::kMoved || touch.phase == Touch::kEnded) Drag(*held, touch);
  if (touch.phase == Touch::kEnded || touch.phase == Touch::kCancelled) {
    Held last = *held;
    held_.erase(held);
    Lift(last, touch);
  }
}

bool Input::IsUnseen(const Object& touched, Vec2 place) const {
  constexpr float kSamePlace = 50;
  constexpr double kQuick = 0.4, kLate = 0.7;
  bool isSame = &touched == last_.on.get() && !last_.isOutdated;
  if (isSame || (place - last_.place).Length() >= kSamePlace) return false;
  double passed = World::Current()->Now() - last_.time;
  auto* button = touched.Get<Button>();
  if (button && button->costs) return passed < kLate;
  // An area without a picture may lie over what was seen already, such as a pawn that can move now.
  bool wasThere = touched.WasActive() ||
                  (touched.Get<TouchArea>() && touched.Parent() && touched.Parent()->WasActive());
  return passed < kQuick && (last_.isOutdated || !wasThere);
}

void Input::Outdate(const Object& seen) {
  last_.isOutdated |= last_.on && (last_.on == &seen || last_.on->IsBelow(seen));
}

void Input::Press(Held& held, const Touch& touch) {
  held.under = At(touch.world);
  Object* touched = FindTouchable(held.under.get());
  held.isUnseen = touched && IsUnseen(*touched, touch.world);
  if (held.isUnseen) return;
  if (focus_ &&
      !(held.under && (held.under == &focus_->Owner() || held.under->IsBelow(focus_->Owner())))) {
    focus_->Unfocus();
  }
  if (touched) {
    last_ = {touched, IsThere(touched), false, touch.world, World::Current()->Now()};
    for (Object* root : World::Current()->Roots()) root->RememberActive();
  }
  held.pressed =
      OfferUp(held.under.get(), [&](Touchable& touchable) { return touchable.OnPress(touch); });
}

void Input::Drag(Held& held, const Touch& touch) {
  if (!held.dragged && !held.dragRefused) {
    float moved = (touch.pixels - touch.startPixels).Length() / World::Current()->PixelsPerUnit();
    if (moved < kDragStart) return;
    held.dragged = OfferUp(held.under.get(),
                           [&](Touchable& touchable) { return touchable.OnDragBegin(touch); });
    // What slides in takes it once it stands.
    held.dragRefused = !held.dragged && !(held.under && IsShutOff(*held.under));
    if (!held.dragged) return;
    last_ = {};  // the next one is no second tap
    Tell(std::exchange(held.pressed, nullptr),
         [&](Touchable& touchable) { touchable.OnRelease(touch); });
  }
  if (touch.phase == Touch::kMoved || touch.movedPixels != Vec2()) {
    Tell(held.dragged, [&](Touchable& touchable) { touchable.OnDrag(touch); });
  }
}

void Input::Lift(const Held& held, const Touch& touch) {
  Tell(held.pressed, [&](Touchable& touchable) { touchable.OnRelease(touch); });
  Tell(held.dragged, [&](Touchable& touchable) { touchable.OnDragEnd(touch); });
  if (held.dragged || !held.under || held.isUnseen || touch.phase == Touch::kCancelled) return;
  if (last_.on && last_.on == FindTouchable(held.under.get())) last_.time = World::Current()->Now();
  // The finger must still be on what it taps.
  Object* end = At(touch.world);
  OfferUp(held.under.get(), [&](Touchable& touchable) {
    Object& object = touchable.Owner();
    return end && (end == &object || end->IsBelow(object)) && touchable.OnTap(touch);
  });
}

}  // namespace engine
