#pragma once

#include "engine/binding.h"

namespace game {

using namespace engine;

// Shows on its Image the brand of the game that the client plays.
class GameBrand : public Component {
 public:
  void OnCreated() override;

 private:
  Sprite ludoBrand, veskoBrand, parchisiBrand;

 public:
  static constexpr auto scene =
      Scene(Setting<&GameBrand::ludoBrand>, Setting<&GameBrand::veskoBrand>,
            Setting<&GameBrand::parchisiBrand>);
};

}  // namespace game
