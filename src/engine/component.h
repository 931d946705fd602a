#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/ref.h"
#include "engine/routine.h"

namespace engine {

class Object;
struct ComponentType;

// The logic on an object. Override the steps that a component needs; the others cost nothing.
//
// Order: OnCreated (once, when the object first becomes active; scene references are set) →
// OnEnabled (every time it becomes active) → whatever the opener calls → OnStart (once, before the
// first update) → OnUpdate every frame → OnLateUpdate after all updates → OnDisabled → OnDestroyed.
class Component : public Target {
 public:
  ~Component() override;

  virtual void OnCreated() {}
  virtual void OnEnabled() {}
  virtual void OnStart() {}
  virtual void OnUpdate() {}
  virtual void OnFixedUpdate() {}
  virtual void OnLateUpdate() {}
  virtual void OnDisabled() {}
  virtual void OnDestroyed() {}
  // Runs before drawing when the object's size, or a direct child's size, order or activity
  // changed, or when RequestLayout asked for it.
  virtual void OnLayout() {}
  // Whether touches reach its object and all below it.
  virtual bool CanBeTouched() const { return true; }

  Object& Owner() const { return *owner_; }
  const ComponentType& Type() const { return *type_; }

  // Switches this component alone. It runs when its object is active and it is enabled.
  void SetEnabled(bool enabled);
  bool IsEnabled() const { return enabled_; }
  bool IsRunning() const { return running_; }

  // Calls an operation that the class lists in its scene table; false when there is none.
  bool Call(std::string_view operation, std::string_view argument = {});

  // A repeating timer: first after `first` seconds, then every `period` seconds. Starting the same
  // name again replaces it. Survives hiding, ends with the component.
  void Repeat(std::string name, float first, float period, std::function<void()> step);
  void CancelRepeat(std::string_view name);
  bool IsRepeating(std::string_view name) const;
  // Runs once after a while unless cancelled by the returned number. Survives hiding, ends with
  // the component.
  int After(float seconds, std::function<void()> step);
  void CancelAfter(int delay);
  // Starts a routine; its first step runs inside this call. It stops when the object is hidden or
  // destroyed.
  RoutineId Run(Routine routine);
  void StopRoutine(RoutineId routine);

 private:
  friend class Object;
  friend class World;
  Object* owner_ = nullptr;
  const ComponentType* type_ = nullptr;
  bool enabled_ = true;
  bool created_ = false;
  bool running_ = false;
  bool started_ = false;
  // Places in the world's lists of steps; -1 is none.
  int slots_[4] = {-1, -1, -1, -1};
};

}  // namespace engine
