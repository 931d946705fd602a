#pragma once

#include <cstdint>
#include <string>

#include "wire/competitions/league.h"
#include "wire/competitions/league_zones.h"

// What holds in the league, apart from any screen.
namespace game {

using wire::LeagueOfZone, wire::PlayedLeague, wire::ZoneOf;

// "Gold"; the names are the same in all languages.
const char* LeagueText(wire::League league);
std::string LeagueBadge(wire::League league);
// The gifts of a season wait along a track, one at each threshold of the score.
enum class GiftState { kClaimable, kLocked, kOpened };
GiftState StateOfGift(const wire::List<int64_t>& points, int gift, int64_t score, int claimed);
// How much of the track the score fills, from 0 to 1. The gifts stand at equal distances.
float FilledTrack(const wire::List<int64_t>& points, int64_t score);

}  // namespace game
