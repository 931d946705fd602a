/*
 * Builds tweens that change one value of an object or component over time, and hands each to the
 * current world's tween list. A factory fills a state with its target, its property, its length
 * and the means to read and write the value; Start then adds the state and wraps it in a handle.
 * Begin has to run before Show, because it takes the start value from which Show works out every
 * later one. The states here know just the time within one run; delay and loops are data of the
 * base class.
 */
#include <cmath>
#include <numbers>

#include "engine/graphic.h"
#include "engine/image.h"
#include "engine/scroll_view.h"
#include "engine/tween_state.h"
#include "engine/world.h"

namespace engine {
namespace {

// What can be replaced by a later tween of the same.
enum Property {
  // Its value is 0, which never replaces another, so tweens made with it run beside others on the
  // same target.
  kNone,
  // World, local and anchored moves share this number, though each measures in its own
  // coordinates. Moves along one axis carry a number for that axis.
  kPosition,
  kPositionX,
  kPositionY,
  kScale,
  kRotation,
  kSize,
  kTint,
  kFade,
  kFillAmount,
  kScroll
};

// Not clamped: Mix(10, 20, 1.5) gives 25, so an ease that goes beyond 1 carries the value beyond
// its end.
float Mix(float a, float b, float t) { return a + (b - a) * t; }
Vec2 Mix(Vec2 a, Vec2 b, float t) { return Lerp(a, b, t); }
Color Mix(const Color& a, const Color& b, float t) { return Lerp(a, b, t); }

// Moves one value from what it is at the start to the end value.
template <class Value>
class ValueState : public TweenState {
 public:
  // Both read and write have to be set before Begin; bend may stay empty.
  std::function<Value()> read;
  std::function<void(const Value&)> write;
  std::function<Value(Value from, Value to)> bend;  // chooses another end at the start
  Value to{};
  float length = 0;

  float Length() const override { return length; }
  // The start is read here and not when the tween is made, so a change of the value in between
  // moves the start too.
  void Begin() override {
    from_ = read();
    end_ = bend ? bend(from_, to) : to;
  }
  // The end is tested first, so a length of 0 writes the end value and does not reach the
  // division. Both ends are written as they are, without rounding from the mix. With length 2 and
  // time 0.5 the ease gets 0.25.
  void Show(float time) override {
    if (time >= length) {
      write(end_);
    } else if (time <= 0) {
      write(from_);
    } else {
      write(Mix(from_, end_, Apply(ease, time / length)));
    }
  }

 private:
  Value from_{}, end_{};
};

// Fills in what the tweens of one value have in common. The caller still has to set read and write
// before the state is started.
template <class Value, class T>
std::shared_ptr<ValueState<Value>> Make(T& target, Property property, Value to, float seconds) {
  auto state = std::make_shared<ValueState<Value>>();
  state->target = static_cast<Target&>(target);
  state->hasTarget = true;
  // An object carries itself and a component is carried by its owner. For a plain Target, as in
  // Change, `object` stays empty. The choice is made at compile time, so a plain Target needs no
  // Owner().
  if constexpr (std::is_same_v<T, Object>) {
    state->object = target;
  } else if constexpr (std::is_base_of_v<Component, T>) {
    state->object = target.Owner();
  }
  state->property = property;
  state->to = to;
  state->length = seconds;
  return state;
}

// Needs a current world. The list gets the pointer before it is moved into the handle; the other
// way round it would get an empty one.
Tween Start(std::shared_ptr<TweenState> state) {
  World::Current()->tweens->Add(state);
  return Tween(std::move(state));
}

// Value has to be named by the caller, since `to` alone may have another type; the functions are
// deduced.
template <class Value, class T, class Read, class Write>
Tween Animate(T& target, Property property, Value to, float seconds, Read read, Write write) {
  auto state = Make<Value>(target, property, to, seconds);
  // Captured as a pointer, because [=] on the reference would copy the thing itself. The pointer
  // does not keep the thing alive; HasLiveTarget tells from `target` whether it is still there.
  T* thing = &target;
  state->read = [=] { return read(*thing); };
  state->write = [=](const Value& value) { write(*thing, value); };
  return Start(state);
}

float X(Vec2 v) { return v.x; }
float Y(Vec2 v) { return v.y; }

}  // namespace

Tween MoveTo(Object& object, Vec2 world, float seconds) {
  return Animate(
      object, kPosition, world, seconds, [](Object& o) { return o.Position(); },
      [](Object& o, Vec2 p) { o.SetPosition(p); });
}
Tween MoveLocal(Object& object, Vec2 to, float seconds) {
  return Animate(
      object, kPosition, to, seconds, [](Object& o) { return o.LocalPosition(); },
      [](Object& o, Vec2 p) { o.SetLocalPosition(p); });
}
Tween MoveLocalX(Object& object, float to, float seconds) {
  return Animate(
      object, kPositionX, to, seconds, [](Object& o) { return X(o.LocalPosition()); },
      [](Object& o, float x) {
        // y is read afresh at each write, so a tween of y that runs at the same time is not
        // undone.
        o.SetLocalPosition({x, o.LocalPosition().y});
      });
}
Tween MoveLocalY(Object& object, float to, float seconds) {
  return Animate(
      object, kPositionY, to, seconds, [](Object& o) { return Y(o.LocalPosition()); },
      [](Object& o, float y) {
        o.SetLocalPosition({o.LocalPosition().x, y});
      });
}
Tween MoveAnchored(Object& object, Vec2 to, float seconds) {
  return Animate(
      object, kPosition, to, seconds, [](Object& o) { return o.AnchoredPosition(); },
      [](Object& o, Vec2 p) { o.SetAnchoredPosition(p); });
}
// Keeps y as MoveLocalX does, and shares its property number.
Tween MoveAnchoredX(Object& object, float to, float seconds) {
  return Animate(
      object, kPositionX, to, seconds, [](Object& o) { return X(o.AnchoredPosition()); },
      [](Object& o, float x) {
        o.SetAnchoredPosition({x, o.AnchoredPosition().y});
      });
}
Tween MoveAnchoredY(Object& object, float to, float seconds) {
  return Animate(
      object, kPositionY, to, seconds, [](Object& o) { return Y(o.AnchoredPosition()); },
      [](Object& o, float y) {
        o.SetAnchoredPosition({o.AnchoredPosition().x, y});
      });
}

Tween ScaleTo(Object& object, Vec2 to, float seconds) {
  return Animate(
      object, kScale, to, seconds, [](Object& o) { return o.Scale(); },
      [](Object& o, Vec2 scale) { o.SetScale(scale); });
}
Tween ScaleTo(Object& object, float to, float seconds) {
  return ScaleTo(object, Vec2{to, to}, seconds);
}

namespace {

// Pushes a value out and lets it swing back.
template <class Value, auto kRead, auto kWrite>
class PunchState : public TweenState {
 public:
  // Sets by hand what Make sets for the other tweens. `vibrato` counts half swings: 4 means out,
  // back, out, back. `elasticity` scales the swings to the other side: with 0 the value does not
  // pass its start, with 1 they are not damped further.
  PunchState(Object& punched, Property punchedProperty, Value punch, float seconds, int vibrato,
             float elasticity)
      : punch_(punch), length_(seconds), vibrato_(vibrato), elasticity_(elasticity) {
    target = punched;
    object = punched;
    hasTarget = true;
    property = punchedProperty;
  }
  float Length() const override { return length_; }
  void Begin() override { start_ = (object.get()->*kRead)(); }
  void Show(float time) override {
    // Both ends write the start value itself, so nothing is left over from the swing. With length
    // 0 any time ends here, before the division.
    if (time <= 0 || time >= length_) return (object.get()->*kWrite)(start_);
    float progress = time / length_;
    // With vibrato 2, elasticity 0.5 and progress 0.75 the sine is -1, halved to -0.5, then faded
    // by 0.25 to -0.125. A punch of 0.4 on a start of 1 thus shows 0.95.
    float swing = std::sin(progress * static_cast<float>(vibrato_) * std::numbers::pi_v<float>);
    if (swing < 0) swing *= elasticity_;
    (object.get()->*kWrite)(start_ + punch_ * (swing * (1 - progress)));
  }

 private:
  Value punch_, start_{};
  float length_;
  int vibrato_;
  float elasticity_;
};

}  // namespace

Tween PunchScale(Object& object, Vec2 punch, float seconds, int vibrato, float elasticity) {
  // The written type picks the form that takes a Vec2; an `auto` template parameter can't choose
  // between overloads.
  constexpr void (Object::*kWrite)(Vec2) = &Object::SetScale;
  return Start(std::make_shared<PunchState<Vec2, &Object::Scale, kWrite>>(
      object, kScale, punch, seconds, vibrato, elasticity));
}

Tween PunchRotation(Object& object, float degrees, float seconds, int vibrato, float elasticity) {
  return Start(std::make_shared<PunchState<float, &Object::Rotation, &Object::SetRotation>>(
      object, kRotation, degrees, seconds, vibrato, elasticity));
}

// With `wholeTurns` the angle is taken as given, so going from 0 to 720 turns twice. Without it
// the shorter way is taken.
Tween RotateTo(Object& object, float degrees, float seconds, bool wholeTurns) {
  auto state = Make<float>(object, kRotation, degrees, seconds);
  Object* thing = &object;
  state->read = [=] { return thing->Rotation(); };
  state->write = [=](float angle) { thing->SetRotation(angle); };
  if (!wholeTurns) {
    // The remainder lies between -180 and 180. From 350 to 10 the difference of -340 becomes 20,
    // so the tween ends at 370 instead of turning back. It needs the start angle, which is known
    // from Begin on.
    state->bend = [](float from, float to) { return from + std::remainder(to - from, 360.0f); };
  }
  return Start(state);
}

// Adds to the rotation instead of setting it, so it can run together with other tweens that turn
// the object.
Tween BlendRotateBy(Object& object, float degrees, float seconds) {
  auto state = Make<float>(object, kNone, degrees, seconds);
  // How much of the turn is already in the object. It is shared because read and write are
  // separate functions that need the same number.
  auto turned = std::make_shared<float>();
  Object* thing = &object;
  // Each Begin counts from 0 again, so a further run adds its turn to the angle reached by then.
  state->read = [=] { return *turned = 0; };
  state->write = [=](float angle) {
    // Just the difference since the last write is added: at 30 turned, an angle of 45 adds 15.
    // Showing time 0 takes the turn of this run back.
    thing->SetRotation(thing->Rotation() + angle - *turned);
    *turned = angle;
  };
  return Start(state);
}

Tween ResizeTo(Object& object, Vec2 size, float seconds) {
  return Animate(
      object, kSize, size, seconds, [](Object& o) { return o.Size(); },
      [](Object& o, Vec2 to) { o.SetSize(to); });
}

// Mixes the whole colour, so the alpha of `to` counts as well.
Tween Tint(Graphic& graphic, Color to, float seconds) {
  return Animate(
      graphic, kTint, to, seconds, [](Graphic& g) { return g.GetColor(); },
      [](Graphic& g, const Color& color) { g.SetColor(color); });
}
Tween Fade(Graphic& graphic, float alpha, float seconds) {
  return Animate(
      graphic, kFade, alpha, seconds, [](Graphic& g) { return g.GetColor().a; },
      [](Graphic& g, float a) { g.SetAlpha(a); });
}
Tween Fade(Group& group, float alpha, float seconds) {
  return Animate(
      group, kFade, alpha, seconds, [](Group& g) { return g.Alpha(); },
      [](Group& g, float a) { g.SetAlpha(a); });
}
Tween FillTo(Image& image, float amount, float seconds) {
  return Animate(
      image, kFillAmount, amount, seconds, [](Image& i) { return i.FillAmount(); },
      [](Image& i, float fill) { i.SetFillAmount(fill); });
}
Tween ScrollTo(ScrollView& view, float normalisedY, float seconds) {
  return Animate(
      view, kScroll, normalisedY, seconds, [](ScrollView& v) { return v.NormalisedPosition().y; },
      [](ScrollView& v, float y) {
        // x is read at each write, so scrolling sideways goes on undisturbed.
        v.SetNormalisedPosition({v.NormalisedPosition().x, y});
      });
}

// `owner` decides how long the tween lives, while the functions may work on anything that lives as
// long. Neither may be empty, since calling an empty std::function throws. Several can run for one
// owner, as kNone replaces nothing.
Tween Change(Target& owner, std::function<float()> read, std::function<void(float)> write, float to,
             float seconds) {
  auto state = Make<float>(owner, kNone, to, seconds);
  state->read = std::move(read);
  state->write = std::move(write);
  return Start(state);
}

}  // namespace engine
