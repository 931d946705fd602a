#pragma once

#include "engine/binding.h"
#include "engine/image.h"
#include "wire/common.h"

namespace game {

using namespace engine;

// One coin, gem or club point on its flight to a counter.
class GameCurrency : public Component {
 public:
  // Other kinds leave the picture as it is.
  void Initialise(wire::GameCurrencyType type);

 private:
  Ref<Image> icon;

 public:
  static constexpr auto scene = Scene(Needs<&GameCurrency::icon>);
};

}  // namespace game
