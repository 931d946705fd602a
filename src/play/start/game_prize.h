#pragma once

#include <cstdint>

#include "engine/binding.h"
#include "engine/label.h"

namespace game {

using namespace engine;

// What the winner of a game gets.
class GamePrize : public Component {
 public:
  // Club points of 0 are not shown.
  void Show(int64_t amount, int points);

 private:
  Ref<Label> winAmount;
  Ref<Label> clubPoints;
  Ref<Object> clubPointsPill;

 public:
  static constexpr auto scene = Scene(Needs<&GamePrize::winAmount>, Needs<&GamePrize::clubPoints>,
                                      Needs<&GamePrize::clubPointsPill>);
};

}  // namespace game
