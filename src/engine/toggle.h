#pragma once

#include <functional>

#include "engine/input.h"

namespace engine {

// A switch with two states. Its object's child "on" is shown while it is on, "off" while it is off.
class Toggle : public Touchable {
 public:
  std::function<void(bool)> onChange;
  bool interactable = true;

  bool IsOn() const { return on_; }
  void Set(bool on);
  void SetWithoutNotice(bool on);

  void OnCreated() override { Show(); }
  bool OnTap(const Touch&) override;

 private:
  void Show();
  bool on_ = false;
};

}  // namespace engine
