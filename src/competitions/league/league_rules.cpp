/*
 * Pure rules of the league: names and badge paths, the state of a gift, and how far a score fills
 * the track. Nothing is stored here, and the thresholds passed in must be in ascending order for
 * the fill to be right.
 */
#include "competitions/league/league_rules.h"

#include <algorithm>

namespace game {

using enum wire::League;

const char* LeagueText(wire::League league) {
  constexpr const char* kTexts[] = {"None",     "Bronze",  "Silver", "Gold",
                                    "Platinum", "Emerald", "Ruby"};
  // The range check guards the table against a number outside the enum.
  return league >= None && league <= Ruby ? kTexts[static_cast<int>(league)] : "NONE";
}

std::string LeagueBadge(wire::League league) {
  return "Sprites/Badges/badge_" + std::to_string(static_cast<int>(PlayedLeague(league)));
}

GiftState StateOfGift(const wire::List<int64_t>& points, int gift, int64_t score, int claimed) {
  // The score decides first: a gift above it is locked even if the claimed count would cover it.
  if (score < points[static_cast<size_t>(gift)]) return GiftState::kLocked;
  return gift < claimed ? GiftState::kOpened : GiftState::kClaimable;
}

float FilledTrack(const wire::List<int64_t>& points, int64_t score) {
  if (points.empty()) return 0;
  // Finds the first threshold strictly above the score, so a score equal to a threshold has passed
  // it. That also keeps the divisor below from being zero.
  auto next = std::ranges::upper_bound(points, score);
  if (next == points.end()) return 1;
  int64_t before = next == points.begin() ? 0 : *(next - 1);
  double part = static_cast<double>(score - before) / static_cast<double>(*next - before);
  // With thresholds 100 and 300 and a score of 200, one gift is passed and part is 100 / 200, so
  // 1.5 / 2 fills 0.75. The max keeps a negative score at 0.
  double passed = static_cast<double>(next - points.begin()) + std::max(part, 0.0);
  return static_cast<float>(passed / static_cast<double>(points.size()));
}

}  // namespace game
