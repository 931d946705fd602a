/*
 * Finds a club's entry and prize terms in the league config, whose tables are keyed by the tier's
 * number written out as a string; a missing key gives 0 or an empty reward.
 */
#include "clubs/league/club_prizes.h"

#include <string>

#include "account/config_manager.h"

namespace game {
namespace {

std::string KeyOf(wire::ClubLeague league) { return std::to_string(static_cast<int>(league)); }

}  // namespace

int MinClubPoints(wire::ClubLeague league) {
  const int32_t* points =
      The<ConfigManager>().GetClubLeagueConfig().minClubPoints.Get(KeyOf(league));
  return points ? *points : 0;
}

wire::ClubReward ClubPrize(wire::ClubLeague league, int rank) {
  const auto* prizes =
      The<ConfigManager>().GetClubLeagueConfig().clubPromoteRewards.Get(KeyOf(league));
  // Ranks 0, 1 and 2 have slots of their own, 3 to 10 use slot 3, and 11 onwards slot 4. A
  // negative rank is turned away by the check below.
  size_t place = rank < 3 ? static_cast<size_t>(rank) : rank <= 10 ? 3 : 4;
  bool isKnown = prizes && rank >= 0 && place < prizes->size() && (*prizes)[place];
  return isKnown ? *(*prizes)[place] : wire::ClubReward();
}

}  // namespace game
