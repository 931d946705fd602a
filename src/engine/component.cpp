/*
 * Passes a component's requests on to its object and the world. Timers and routines are started in
 * the component's name and kept by the world, so these calls need an owner; CancelAfter and
 * StopRoutine go by the number alone.
 */
#include "engine/component.h"

#include "engine/binding.h"
#include "engine/world.h"

namespace engine {

Component::~Component() = default;

void Component::SetEnabled(bool enabled) {
  if (enabled_ == enabled) return;
  enabled_ = enabled;
  // Without an active object only the flag changes, and no step runs now.
  if (!owner_ || !owner_->IsActive()) return;
  if (enabled) {
    owner_->Enable(*this);
  } else {
    owner_->Disable(*this);
  }
}

bool Component::Call(std::string_view operation, std::string_view argument) {
  const SceneEntry* entry = type_->Find(operation);
  // False also when the name belongs to an entry of another kind, or when the operation itself
  // returns false.
  return entry && entry->kind == SceneEntry::kOperation && entry->call(*this, argument);
}

void Component::Repeat(std::string name, float first, float period, std::function<void()> step) {
  owner_->world_.timers.Repeat(*this, std::move(name), first, period, std::move(step));
}

void Component::CancelRepeat(std::string_view name) {
  owner_->world_.timers.CancelRepeat(*this, name);
}

bool Component::IsRepeating(std::string_view name) const {
  return owner_->world_.timers.IsRepeating(*this, name);
}

int Component::After(float seconds, std::function<void()> step) {
  return owner_->world_.timers.After(*this, seconds, std::move(step));
}

void Component::CancelAfter(int delay) { owner_->world_.timers.CancelAfter(delay); }

RoutineId Component::Run(Routine routine) {
  return owner_->world_.routines.Start(*this, std::move(routine));
}

void Component::StopRoutine(RoutineId routine) { owner_->world_.routines.Stop(routine); }

}  // namespace engine
