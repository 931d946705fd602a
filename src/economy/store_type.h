#pragma once

#include <cstdint>

namespace game {

// A page of the store, and the kind of its cards.
enum class StoreType : int32_t {
  None = 0,
  Gem = 1,
  Gold = 2,
  Boost = 3,
  Chest = 4,
  Card = 5,
  ChestBooster = 6,
  BigBet = 7,
  ClubOffer = 8,
};

}  // namespace game
