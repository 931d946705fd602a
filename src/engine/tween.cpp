/*
 * Runs animations over time, alone or arranged in sequences. Tweens::Advance adds the time passed
 * to each running state and calls Seek, which splits it into delay and runs and hands Show a time
 * within one run. A sequence is itself such a state, whose Show seeks its items in turn. Handles
 * share the state with the running list, so a change through one handle is seen by its copies.
 * Callbacks may kill, restart or add tweens, which is why the loops here check again or walk over
 * copies.
 */
#include "engine/tween.h"

#include <algorithm>
#include <cmath>

#include "engine/tween_state.h"
#include "engine/world.h"

namespace engine {
namespace {

// Sums of frame times miss an end by less than this.
constexpr float kTolerance = 1e-5f;
// What moves slowly for ever is decoration. It takes every second frame, so that the screen rests
// in between.
constexpr float kSlowRun = 1;
// At 60 frames a second one frame is about 0.017 and is skipped, two are 0.033 and pass. At 30
// frames a second none is skipped.
constexpr double kSlowStep = 1.0 / 40;

void Notify(const std::function<void()>& action) {
  if (action) {
    // The callback may replace the very function that is running, so a copy is called.
    auto kept = action;
    World::Current()->Guard("tween", kept);
  }
}

}  // namespace

// Clears only the progress; delay, loops, ease and callback stay. With `begun` false, the next
// Seek past the delay calls Begin again.
void TweenState::Reset() {
  begun = ended = false;
  run = 0;
  elapsed = 0;
}

// An endless tween counts as one run. A delay of 0.5 and three runs of 1 give 3.5.
float TweenState::Total() const { return delay + Length() * std::max(loops, 1); }

void TweenState::ShowRun(float time) {
  // Odd runs go backwards: 0.3 into the second run of length 1 shows 0.7.
  bool back = loop == Loop::kYoyo && run % 2 == 1;
  Show(back ? Length() - time : time);
}

// `time` counts from the start of the delay and covers all runs, not just the current one.
void TweenState::Seek(double time) {
  elapsed = time;
  if (ended) return;
  if (!IsAlive()) return End(false);
  if (time < delay) return;
  if (!begun) {
    begun = true;
    // Ends the earlier tween of this property before this one begins.
    if (property) World::Current()->tweens->Replace(*this);
    Begin();
  }
  // A callback may end this or start it anew.
  auto goesOn = [this] { return begun && !ended; };
  double length = Length();
  double inRuns = time - delay;
  // One long step may finish several runs. With length 1, three loops and no delay, time 2.5
  // completes two runs and then shows 0.5 of the third.
  while (goesOn() && inRuns + kTolerance >= length * (run + 1)) {
    ShowRun(Length());
    if (!goesOn()) return;
    ++run;
    if (run == loops) {
      return End(true);
    }
    // A yoyo rewinds only before a forward run; its backward run has to start from where the
    // forward one ended.
    if (loop == Loop::kRestart || run % 2 == 0) Rewind();
    if (length <= 0) return;  // an endless run without length takes one turn a frame
  }
  if (goesOn()) ShowRun(static_cast<float>(inRuns - length * run));
}

void TweenState::End(bool withCallback) {
  if (ended) return;
  // Set before the callback, so that a Restart from within it isn't undone.
  ended = true;
  if (withCallback && IsAlive()) Notify(onComplete);
}

bool TweenState::Moves(const Target& thing) const {
  // A tween of a component counts for the component's object too.
  return (hasTarget && (target == &thing || static_cast<Target*>(object.get()) == &thing)) ||
         (hasOwner && owner == &thing);
}

int TweenState::KillParts(Target&, bool) { return 0; }

void TweenState::Yield(const TweenState& other) {
  if (this != &other && begun && property == other.property && target == other.target) End(false);
}

// --- Sequences ---

namespace {

// A timeline of tweens and callbacks. Going forward it seeks its items, so they begin, end and
// call back; going backward it only shows them at earlier times.
class SequenceState : public TweenState {
 public:
  struct Item {
    float at;
    std::shared_ptr<TweenState> tween;  // none for a callback
    std::function<void()> action;
    bool done = false;
  };

  SequenceState() { ease = Ease::kLinear; }
  float Length() const override { return length; }
  void Begin() override { last_ = 0; }
  void Show(float time) override {
    if (time >= last_) {
      Forward(time);
    } else {
      Backward(time);
    }
    last_ = time;
  }
  void Rewind() override {
    // From last to first, so that where two items change the same thing, the earlier one has the
    // last word.
    for (auto at = items.rbegin(); at != items.rend(); ++at) {
      if (at->tween && at->tween->begun && at->tween->HasLiveTarget()) at->tween->Rewind();
    }
    ResetItems();
  }
  void Reset() override {
    TweenState::Reset();
    ResetItems();
  }
  bool HasLiveTarget() const override {
    bool any = false;
    for (const Item& item : items) {
      if (!item.tween) continue;
      if (item.tween->HasLiveTarget()) return true;
      any = true;
    }
    // With callbacks alone there is nothing to lose, so it counts as live.
    return !any;
  }
  void Yield(const TweenState& other) override {
    for (Item& item : items) {
      if (item.tween) item.tween->Yield(other);
    }
  }
  int KillParts(Target& part, bool complete) override {
    int killed = 0;
    for (Item& item : items) {
      if (!item.tween || item.tween->ended) continue;
      if (item.tween->Moves(part)) {
        Tween(item.tween).Kill(complete);
        ++killed;
      } else {
        killed += item.tween->KillParts(part, complete);
      }
    }
    return killed;
  }
  void Put(float at, std::shared_ptr<TweenState> tween, std::function<void()> action) {
    // Total is taken now: a delay or loops set on the tween later don't lengthen the sequence. A
    // tween at 2 with delay 0.5 and length 1 makes it 3.5.
    if (tween) length = std::max(length, at + tween->Total());
    length = std::max(length, at);
    // Keeps the items sorted by time, and those of equal time in the order they were put in.
    auto after = std::upper_bound(items.begin(), items.end(), at,
                                  [](float time, const Item& item) { return time < item.at; });
    items.insert(after, {at, std::move(tween), std::move(action)});
  }

  std::vector<Item> items;
  float length = 0;
  float lastAppended = 0;

 private:
  void ResetItems() {
    last_ = 0;
    for (Item& item : items) {
      item.done = false;
      if (item.tween) item.tween->Reset();
    }
  }
  void Forward(float time) {
    // The size and the state are checked at each turn, since a callback may add items or end the
    // sequence.
    for (size_t i = 0; i < items.size() && items[i].at <= time && begun && !ended; ++i) {
      Item& item = items[i];
      if (item.tween) {
        item.tween->Seek(time - item.at);
      } else if (!item.done) {
        item.done = true;
        Notify(item.action);
      }
    }
  }
  void Backward(float time) {
    for (auto item = items.rbegin(); item != items.rend(); ++item) {
      if (!item->tween || !item->tween->begun || !item->tween->HasLiveTarget()) continue;
      float inside = time - item->at - item->tween->delay;
      // Items that lie later than `time` are held at their start, those already over at their end.
      // For an item at 1 with length 1, time 1.2 shows 0.2 and time 0.5 shows 0.
      item->tween->Show(std::clamp(inside, 0.0f, item->tween->Length()));
    }
  }

  // The time last shown in this pass; a smaller one means going backward.
  float last_ = 0;
};

SequenceState& Items(const std::shared_ptr<TweenState>& state) {
  return static_cast<SequenceState&>(*state);
}

}  // namespace

Sequence::Sequence() : Tween(std::make_shared<SequenceState>()) {
  World::Current()->tweens->Add(state_);
}

Sequence& Sequence::Append(const Tween& tween) { return Insert(Items(state_).length, tween); }

Sequence& Sequence::Join(const Tween& tween) { return Insert(Items(state_).lastAppended, tween); }

Sequence& Sequence::Insert(float at, const Tween& tween) {
  // Makes Tweens::Advance drop it from the running list, so that only the sequence moves it.
  tween.state_->nested = true;
  // Join starts at this time. After tweens of 1 and 2 seconds are appended, it is 1, while the
  // next Append starts at 3.
  Items(state_).lastAppended = at;
  Items(state_).Put(at, tween.state_, {});
  return *this;
}

Sequence& Sequence::Wait(float seconds) {
  // No item is needed: the length alone pushes back the next Append and the end.
  Items(state_).length += seconds;
  return *this;
}

Sequence& Sequence::Call(std::function<void()> action) {
  return CallAt(Items(state_).length, std::move(action));
}

Sequence& Sequence::CallAt(float at, std::function<void()> action) {
  Items(state_).Put(at, nullptr, std::move(action));
  return *this;
}

// --- Handles ---

Tween& Tween::SetEase(Ease ease) {
  // The setters need a handle with a state; Pause and the methods after it accept an empty one.
  state_->ease = ease;
  return *this;
}
Tween& Tween::SetDelay(float seconds) {
  state_->delay = seconds;
  return *this;
}
Tween& Tween::SetLoops(int times, Loop loop) {
  state_->loops = times;
  state_->loop = loop;
  return *this;
}
Tween& Tween::OnComplete(std::function<void()> action) {
  state_->onComplete = std::move(action);
  return *this;
}
Tween& Tween::SetOwner(Target& owner) {
  state_->owner = owner;
  state_->hasOwner = true;
  return *this;
}

void Tween::Pause() {
  if (state_) state_->paused = true;
}

void Tween::Restart() {
  if (!state_) return;
  state_->Reset();
  state_->paused = false;
  // An ended tween has left the running list, and Add also starts its clock from now.
  World::Current()->tweens->Add(state_);
}

void Tween::Kill(bool complete) {
  if (complete) return Complete();
  if (state_) state_->End(false);
}

void Tween::Complete() {
  if (!state_ || state_->ended) return;
  // An endless tween gets an end with its current run: in run 4, counted from 0, loops becomes 5.
  if (state_->loops < 0) state_->loops = state_->run + 1;
  state_->Seek(state_->Total());
}

bool Tween::IsActive() const { return state_ && !state_->ended; }

int KillTweens(Target& target, bool complete) {
  return World::Current()->tweens->Kill(target, complete);
}

// --- All of a world ---

void Tweens::Add(const std::shared_ptr<TweenState>& tween) {
  tween->lastFrame = World::Current()->Now();
  if (std::find(running_.begin(), running_.end(), tween) == running_.end()) {
    running_.push_back(tween);
  }
}

int Tweens::Kill(Target& target, bool complete) {
  int killed = 0;
  auto walk = running_;
  for (auto& tween : walk) {
    // Parts of a sequence are reached through KillParts, so they aren't counted twice.
    if (tween->ended || tween->nested) continue;
    if (tween->Moves(target)) {
      Tween(tween).Kill(complete);
      ++killed;
    } else {
      killed += tween->KillParts(target, complete);
    }
  }
  return killed;
}

void Tweens::Advance(double now) {
  std::erase_if(running_, [](const auto& tween) { return tween->nested || tween->ended; });
  // The copy keeps the states alive and leaves tweens that callbacks add for the next call.
  auto walk = running_;
  for (auto& tween : walk) {
    if (!tween->IsAlive()) tween->End(false);
    if (tween->ended || tween->paused) continue;
    double passed = now - tween->lastFrame;
    bool isDecoration = tween->begun && tween->loops < 0 && tween->Length() >= kSlowRun;
    // lastFrame stays as it is, so the skipped time is included in the next step.
    if (isDecoration && passed < kSlowStep) continue;
    tween->lastFrame = now;
    tween->Seek(tween->elapsed + passed);
  }
  std::erase_if(running_, [](const auto& tween) { return tween->ended; });
}

void Tweens::Replace(const TweenState& begun) {
  // Yield ends tweens without a callback, so the list doesn't change during this walk.
  for (auto& tween : running_) tween->Yield(begun);
}

}  // namespace engine
