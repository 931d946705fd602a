#pragma once

#include <algorithm>
#include <string>

#include "wire/competitions/leagues.h"
#include "wire/social/club_config.h"

// What the document of the club league says about one tier; nothing for a tier that it lacks.
namespace wire {

// What a member must have earned in a season to get a share of the club's prize. A new club begins
// in the lowest league.
inline int32_t MinClubPoints(const ClubLeagueConfig& config, ClubLeague league) {
  league = std::max(league, ClubLeague::Bronze);
  const int32_t* points = config.minClubPoints.Get(std::to_string(static_cast<int>(league)));
  return points ? *points : 0;
}

// What a member gets for a place of the club. Places count from 0; those from the 4th to the 11th
// share a prize, and so do all below.
inline ClubReward ClubPrize(const ClubLeagueConfig& config, ClubLeague league, int place) {
  const auto* prizes = config.clubPromoteRewards.Get(std::to_string(static_cast<int>(league)));
  size_t prize = place <= 10 ? static_cast<size_t>(std::min(place, 3)) : 4;
  bool isKnown = prizes && place >= 0 && prize < prizes->size() && (*prizes)[prize];
  return isKnown ? *(*prizes)[prize] : ClubReward();
}

}  // namespace wire
