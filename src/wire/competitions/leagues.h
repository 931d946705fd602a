#pragma once

#include <cstdint>

namespace wire {

// Tier of a player's league.
enum class League : int32_t {
  None = 0,
  Bronze = 1,
  Silver = 2,
  Gold = 3,
  Platinum = 4,
  Emerald = 5,
  Ruby = 6,
};

// Tier of a club's league.
enum class ClubLeague : int32_t {
  None = 0,
  Bronze = 1,
  Silver1 = 2,
  Silver2 = 3,
  Gold1 = 4,
  Gold2 = 5,
  Diamond1 = 6,
  Diamond2 = 7,
  Platinum1 = 8,
  Platinum2 = 9,
  Titan = 10,
};

// Where a club's place leads at the end of the season.
enum class ClubZone : int32_t {
  DANGER = 0,
  SAFE = 1,
  PROMOTE = 2,
};

// From this place on, a club took no part in the season. True places count from 0.
inline constexpr int32_t kTookNoPart = 100;

}  // namespace wire
