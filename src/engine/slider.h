#pragma once

#include <functional>

#include "engine/input.h"

namespace engine {

// A value between two ends, dragged by its child "knob"; the child "fill" grows with it.
class Slider : public Touchable {
 public:
  std::function<void(float)> onChange;
  float low = 0;
  float high = 1;
  bool interactable = true;

  float Value() const { return value_; }
  void Set(float value);
  void SetWithoutNotice(float value);

  bool OnPress(const Touch& touch) override;
  bool OnDragBegin(const Touch& touch) override;
  void OnDrag(const Touch& touch) override;
  void OnLayout() override;

 private:
  void Follow(const Touch& touch);
  float value_ = 0;
};

}  // namespace engine
