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
  // It is less when fewer players come.
  void ShowAsMost(bool isMost) { caption->SetTag(isMost ? "WIN_PRIZE_MOST" : "WIN_PRIZE"); }

 private:
  Ref<Label> caption, winAmount;
  Ref<Label> clubPoints;
  Ref<Object> clubPointsPill;

 public:
  static constexpr auto scene =
      Scene(Needs<&GamePrize::caption>, Needs<&GamePrize::winAmount>, Needs<&GamePrize::clubPoints>,
            Needs<&GamePrize::clubPointsPill>);
};

}  // namespace game
