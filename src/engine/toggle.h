#pragma once

#include <functional>

#include "engine/button.h"

namespace engine {

// A switch with two states. Its object's child "on" is shown while it is on, "off" while it is off.
class Toggle : public Touchable {
 public:
  std::function<void(bool)> onChange;

  bool IsOn() const { return on_; }
  void Set(bool on);
  void SetWithoutNotice(bool on);
  bool interactable = true;

  void OnCreated() override;
  bool OnTap(const Touch&) override;

 private:
  bool on_ = false;
};

// A value between two ends, dragged by its child "knob"; "fill" grows with it.
class Slider : public Touchable {
 public:
  std::function<void(float)> onChange;
  float low = 0;
  float high = 1;

  float Value() const { return value_; }
  void Set(float value);
  void SetWithoutNotice(float value);
  bool interactable = true;

  bool OnPress(const Touch& touch) override;
  bool OnDragBegin(const Touch& touch) override;
  void OnDrag(const Touch& touch) override;
  void OnLayout() override;

 private:
  void Follow(const Touch& touch);
  float value_ = 0;
};

}  // namespace engine
