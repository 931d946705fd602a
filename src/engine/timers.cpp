/*
 * Keeps repeating timers and one-shot delays in one list and runs them when due. BeginFrame sets
 * the time and the frame number, then Advance takes the earliest due timer again and again until
 * NextDue finds none. Steps may start or cancel timers, so the list can change between two turns
 * of that loop.
 */
#include "engine/timers.h"

#include <algorithm>

#include "engine/world.h"

namespace engine {
namespace {

// Sums of frame times miss a due time by less than this.
constexpr double kTolerance = 1e-5;

}  // namespace

void Timers::Repeat(Component& owner, std::string name, float first, float period,
                    std::function<void()> step) {
  // A name is unique within its owner: starting it again replaces the running timer.
  CancelRepeat(owner, name);
  Add(owner, std::move(name), first, period, std::move(step));
}

int Timers::After(Target& owner, float seconds, std::function<void()> step) {
  Add(owner, {}, seconds, 0, std::move(step));
  return lastId_;
}

void Timers::Add(Target& owner, std::string name, double first, double period,
                 std::function<void()> step) {
  // The previous frame's number lets it run in this frame, if it is due and Advance hasn't begun.
  timers_.push_back(
      {&owner, std::move(name), ++lastId_, now_ + first, period, frame_ - 1, std::move(step)});
}

void Timers::CancelRepeat(const Component& owner, std::string_view name) {
  std::erase_if(timers_, [&](const Timer& timer) {
    return !timer.name.empty() && timer.name == name && timer.owner == &owner;
  });
}

bool Timers::IsRepeating(const Component& owner, std::string_view name) const {
  return std::any_of(timers_.begin(), timers_.end(), [&](const Timer& timer) {
    return !timer.name.empty() && timer.name == name && timer.owner == &owner;
  });
}

void Timers::CancelAfter(int delay) {
  std::erase_if(timers_, [&](const Timer& timer) { return timer.id == delay; });
}

void Timers::BeginFrame(double now) {
  now_ = now;
  ++frame_;
}

Timers::Timer* Timers::NextDue() {
  Timer* next = nullptr;
  for (Timer& timer : timers_) {
    if (timer.due > now_ + kTolerance || timer.frame >= frame_) continue;
    // With equal due times the one started first wins.
    if (!next || timer.due < next->due) next = &timer;
  }
  return next;
}

void Timers::Advance() {
  std::erase_if(timers_, [](const Timer& timer) { return !timer.owner; });
  int newest = lastId_;
  while (Timer* timer = NextDue()) {
    // Started by a step in this very call. Marking it with this frame makes NextDue pass over it.
    if (timer->id > newest) {
      timer->frame = frame_;
      continue;
    }
    if (!timer->owner) {
      CancelAfter(timer->id);
      continue;
    }
    // A copy, because the step may cancel its own timer or make the list move in memory.
    auto step = timer->step;
    if (timer->name.empty()) {
      CancelAfter(timer->id);
    } else {
      // Moves on from the due time, not from now, so missed turns are made up: due at 1 with
      // period 0.5, it runs three times at 2.1.
      timer->due += timer->period;
      // Without a period it runs once a frame.
      if (timer->period <= kTolerance) timer->frame = frame_;
    }
    World::Current()->Guard("timer", step);
  }
}

}  // namespace engine
