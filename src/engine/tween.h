#pragma once

#include <functional>
#include <memory>
#include <string_view>
#include <vector>

#include "engine/geometry.h"
#include "engine/object.h"
#include "engine/ref.h"

namespace engine {

enum class Ease {
  kLinear,
  kInSine,
  kOutSine,
  kInOutSine,
  kInQuad,
  kOutQuad,
  kInOutQuad,
  kInCubic,
  kOutCubic,
  kInOutCubic,
  kInQuart,
  kOutQuart,
  kInOutQuart,
  kInQuint,
  kOutQuint,
  kInOutQuint,
  kInExpo,
  kOutExpo,
  kInOutExpo,
  kInCirc,
  kOutCirc,
  kInOutCirc,
  kInElastic,
  kOutElastic,
  kInOutElastic,
  kInBack,
  kOutBack,
  kInOutBack,
  kInBounce,
  kOutBounce,
  kInOutBounce,
  kFlash
};
// The eased progress for a progress of 0 to 1.
float Apply(Ease ease, float progress);
// By the names that layouts and animations write: "linear", "outBack"; false when there is none.
bool ReadValue(std::string_view text, Ease& ease);

enum class Loop { kRestart, kYoyo };

class TweenState;

// One running animation of a value, or a Sequence of them. This is a handle: copies mean the same
// animation, and dropping it changes nothing. A tween starts by itself in the next tween phase,
// unless it was put into a sequence before. Where nothing is said, the ease is out-quad.
//
// Killed, it stays where it is and no callback runs. Completed, it jumps to its end and
// calls back. It is killed with its target, and goes on while the target is hidden. A later tween
// of the same property of the same target replaces the earlier one.
class Tween {
 public:
  Tween() = default;
  explicit Tween(std::shared_ptr<TweenState> state) : state_(std::move(state)) {}

  Tween& SetEase(Ease ease);
  Tween& SetDelay(float seconds);
  // How often it runs in all; -1 is for ever.
  Tween& SetLoops(int times, Loop loop = Loop::kRestart);
  Tween& OnComplete(std::function<void()> action);
  // Ends with this object too.
  Tween& SetOwner(Target& owner);

  void Pause();
  // From its beginning, also after its end. It reads its start value anew.
  void Restart();
  void Kill(bool complete = false);
  void Complete();
  bool IsActive() const;  // neither killed nor ended

 protected:
  friend class Sequence;
  friend class Tweens;
  std::shared_ptr<TweenState> state_;
};

// Tweens, pauses and callbacks in an order of time. It ends without a callback when its owner, or
// everything that it moves, is destroyed.
//
//   Sequence().Append(ScaleTo(logo, 1, 0.28f).SetEase(Ease::kOutBack)).Wait(0.5f).Call(next);
class Sequence : public Tween {
 public:
  Sequence();
  Sequence& Append(const Tween& tween);
  // At the same time as the last one appended.
  Sequence& Join(const Tween& tween);
  Sequence& Insert(float at, const Tween& tween);
  Sequence& Wait(float seconds);
  Sequence& Call(std::function<void()> action);
  Sequence& CallAt(float at, std::function<void()> action);
};

class Graphic;
class Image;
class Group;
class ScrollView;

// The start value is read when the tween starts; the last step sets exactly the end value.
Tween MoveTo(Object& object, Vec2 world, float seconds);
Tween MoveLocal(Object& object, Vec2 to, float seconds);
Tween MoveLocalX(Object& object, float to, float seconds);
Tween MoveLocalY(Object& object, float to, float seconds);
Tween MoveAnchored(Object& object, Vec2 to, float seconds);
Tween MoveAnchoredX(Object& object, float to, float seconds);
Tween MoveAnchoredY(Object& object, float to, float seconds);
Tween ScaleTo(Object& object, Vec2 to, float seconds);
Tween ScaleTo(Object& object, float to, float seconds);
// Scales out and back, `vibrato` times with falling strength.
Tween PunchScale(Object& object, Vec2 punch, float seconds, int vibrato = 10, float elasticity = 1);
// Turns there and back in the same way.
Tween PunchRotation(Object& object, float degrees, float seconds, int vibrato = 10,
                    float elasticity = 1);
// The shorter way round, unless `wholeTurns` counts every degree.
Tween RotateTo(Object& object, float degrees, float seconds, bool wholeTurns = false);
// Adds up with other rotations that run at the same time.
Tween BlendRotateBy(Object& object, float degrees, float seconds);
Tween ResizeTo(Object& object, Vec2 size, float seconds);
Tween Tint(Graphic& graphic, Color to, float seconds);
Tween Fade(Graphic& graphic, float alpha, float seconds);
Tween Fade(Group& group, float alpha, float seconds);
Tween FillTo(Image& image, float amount, float seconds);
Tween ScrollTo(ScrollView& view, float normalisedY, float seconds);
// Any number of the owner's.
Tween Change(Target& owner, std::function<float()> read, std::function<void(float)> write, float to,
             float seconds);

// Kills (or completes) every tween of the object and its components; gives their number.
int KillTweens(Target& target, bool complete = false);

// The running tweens of a world.
class Tweens {
 public:
  void Add(const std::shared_ptr<TweenState>& tween);
  int Kill(Target& target, bool complete);
  void Advance(double now);
  // Ends what others do to the property that this one begins to change.
  void Replace(const TweenState& begun);

 private:
  std::vector<std::shared_ptr<TweenState>> running_;
};

}  // namespace engine
