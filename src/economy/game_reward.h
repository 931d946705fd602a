#pragma once

#include <cstdint>

#include "wire/common.h"

namespace game {

// One reward of a mini game: an amount of one currency.
class GameReward {
 public:
  wire::GameCurrencyType currencyType = wire::GameCurrencyType::None;
  int64_t currencyCount = 0;

  void SetCurrency(wire::GameCurrencyType type, int64_t count) {
    currencyType = type;
    currencyCount = count;
  }
  bool HasSomething() const {
    return currencyType != wire::GameCurrencyType::None && currencyCount > 0;
  }
};

}  // namespace game
