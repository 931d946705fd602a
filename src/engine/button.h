#pragma once

#include <functional>
#include <string>

#include "engine/graphic.h"
#include "engine/input.h"

namespace engine {

// Runs its actions when tapped, if it is both enabled and interactable. A layout's tap="OnGreen"
// names an operation of the nearest component above that has it.
class Button : public Touchable {
 public:
  std::function<void()> onTap;

  bool IsInteractable() const { return interactable_; }
  // Greys its look unless the style says otherwise.
  void SetInteractable(bool interactable);
  // As if the player had tapped it.
  void Tap();

  bool OnPress(const Touch&) override;
  void OnRelease(const Touch&) override;
  bool OnTap(const Touch&) override;

 private:
  bool interactable_ = true;
};

}  // namespace engine
