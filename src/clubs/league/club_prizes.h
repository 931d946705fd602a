#pragma once

#include "wire/competitions/leagues.h"
#include "wire/social/club_config.h"

namespace game {

// What a member must have earned in a season to get a share of the club's prize; 0 when nothing is
// known about the tier.
int MinClubPoints(wire::ClubLeague league);

// What a member gets for a place of the club. Places count from 0; those from the 4th to the 11th
// share a prize, and so do all below.
wire::ClubReward ClubPrize(wire::ClubLeague league, int rank);

}  // namespace game
