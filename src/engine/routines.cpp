/*
 * Runs the coroutines of components step by step. Start runs a routine up to its first wait; from
 * then on BeginFrame has to set the time and count the frame before Advance and EndFrame go on
 * with those that are due. Stopping only marks a routine, and the end of a walk removes it.
 */
#include "engine/routines.h"

#include <algorithm>

#include "engine/world.h"

namespace engine {

RoutineId Routines::Start(Component& owner, Routine routine) {
  auto running =
      std::make_shared<Running>(Running{++lastId_, &owner, std::move(routine), {}, now_, frame_});
  running_.push_back(running);
  Step(*running);
  return running->id;
}

void Routines::Stop(RoutineId id) {
  for (auto& running : running_) {
    // Destroying it here could pull the coroutine away from under its own step.
    if (running->id == id) running->stopped = true;
  }
}

void Routines::StopAll(const Component& owner) {
  for (auto& running : running_) {
    if (running->owner == &owner) running->stopped = true;
  }
}

void Routines::BeginFrame(double now) {
  now_ = now;
  ++frame_;
}

void Routines::Step(Running& running) {
  running.since = now_;
  running.frame = frame_;
  World::Current()->Guard("routine", [&] { running.wait = running.routine.Resume(); });
  // An exception ends the coroutine too, so a failed routine is not resumed again.
  if (running.routine.IsDone()) running.stopped = true;
}

bool Routines::IsDue(const Running& running) const {
  if (running.frame >= frame_ || running.wait.kind == Wait::kEndOfFrame) return false;
  // A wait counts from the frame of the last step, so lateness adds up: Seconds(1) begun at 2.0
  // and resumed at 3.02 is next due at 4.02.
  return running.wait.kind == Wait::kFrame || now_ + 1e-5 >= running.since + running.wait.seconds;
}

template <class Due>
void Routines::Resume(Due due) {
  if (running_.empty()) return;
  // Steps start and stop other routines; a copy keeps this walk and the running one whole.
  auto walk = running_;
  for (auto& running : walk) {
    if (!running->owner) running->stopped = true;
    if (!running->stopped && due(*running)) Step(*running);
  }
  walk.clear();
  std::erase_if(running_, [](const auto& running) { return running->stopped; });
}

void Routines::Advance() {
  Resume([this](const Running& running) { return IsDue(running); });
}

void Routines::EndFrame() {
  Resume([](const Running& running) { return running.wait.kind == Wait::kEndOfFrame; });
}

}  // namespace engine
