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
  // Whether it turns grey, with all that it shows, while it is not interactable.
  bool greys = true;
  // Whether a tap costs something, such as coins, a game or the login. Then it takes no second tap
  // that may be meant for what was in this place before, even a late one.
  bool costs = false;

  bool IsInteractable() const { return interactable_; }
  void SetInteractable(bool interactable);
  // As if the player had tapped it.
  void Tap();

  bool OnPress(const Touch&) override;
  void OnRelease(const Touch&) override;
  bool OnTap(const Touch&) override;
  void OnDisabled() override;

 private:
  void ShowPressed(bool pressed);
  bool interactable_ = true;
};

}  // namespace engine
