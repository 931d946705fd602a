#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/tween.h"

namespace engine {

// What a Tween handle means. Time runs through delay, then `loops` runs of the same length.
class TweenState {
 public:
  virtual ~TweenState() = default;

  // The length of one run.
  virtual float Length() const = 0;
  // Reads the start values.
  virtual void Begin() = 0;
  // Puts the target where it is at this time of a run.
  virtual void Show(float time) = 0;
  // Back to the start of the run, to be begun anew.
  virtual void Rewind() { Show(0); }
  // Forgets how far it was, without moving anything.
  virtual void Reset();
  virtual bool HasLiveTarget() const { return !hasTarget || target; }
  bool IsAlive() const { return (!hasOwner || owner) && HasLiveTarget(); }
  virtual int KillParts(Target& part, bool complete);
  // Ends if it works on the property that another one now begins to change.
  virtual void Yield(const TweenState& other);

  float Total() const;  // a run without end counts once
  // Goes on to this time since the start.
  void Seek(double time);
  void End(bool withCallback);
  bool Moves(const Target& thing) const;

  Ref<Target> target;
  Ref<Object> object;  // the target, or the one that carries it
  bool hasTarget = false;
  Ref<Target> owner;
  bool hasOwner = false;
  int property = 0;  // 0 never replaces another

  Ease ease = Ease::kOutQuad;
  Loop loop = Loop::kRestart;
  float delay = 0;
  int loops = 1;
  bool nested = false;
  bool paused = false;

  bool begun = false;
  bool ended = false;
  int run = 0;  // how many runs are behind
  double elapsed = 0;
  double lastFrame = 0;

  std::function<void()> onComplete;

 private:
  void ShowRun(float time);
};

}  // namespace engine
