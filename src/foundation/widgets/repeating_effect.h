#pragma once

#include "engine/binding.h"

namespace game {

using namespace engine;

// The base of effects that come again and again while their object is shown.
class RepeatingEffect : public Component {
 public:
  virtual void Effect() = 0;

  void OnEnabled() override;
  void OnDisabled() override;

 protected:
  float startDelay = 0;
  float repeatRate = 0;  // seconds from one to the next

 public:
  static constexpr auto scene =
      Scene(Setting<&RepeatingEffect::startDelay>, Setting<&RepeatingEffect::repeatRate>);
};

}  // namespace game
