#pragma once

#include "wire/competitions/leagues.h"

namespace wire {

// One of the six that are played in, or None.
constexpr League PlayedLeague(League league) {
  return league >= League::Bronze && league <= League::Ruby ? league : League::None;
}

// Where a place leads to at the end of the season: 1 up, -1 down, or 0. A fifth of the group moves
// up and a fifth down; small groups stay together.
constexpr int ZoneOf(int rank, int groupSize, League league) {
  if (groupSize < 5) return 0;
  if (rank <= groupSize / 5 && league != League::Ruby) return 1;
  return rank > 4 * groupSize / 5 && league != League::Bronze ? -1 : 0;
}

constexpr League LeagueOfZone(League league, int zone) {
  league = PlayedLeague(league);
  if (zone == 0) return league;
  int next = static_cast<int>(league) + (zone == 1 ? 1 : -1);
  return next < 1 ? League::Bronze : next > 6 ? League::Ruby
                                              : static_cast<League>(next);
}

}  // namespace wire
