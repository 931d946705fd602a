/*
 * Computes a token's way through a roll from two fixed tables of rides. Travel feeds each die
 * through CanMove, appends the squares walked, and lets TakeRide add a jump where a ladder or
 * snake starts. It then advances its own copy of the token, so that the next die counts on from
 * there; applying the result is left to the caller.
 */
#include "rules/snake/snake_rules.h"

#include <algorithm>
#include <functional>

namespace rules::snake {
namespace {

constexpr Ride Snakes[] = {{.end = 7, .start = 17},  {.end = 29, .start = 52},
                           {.end = 40, .start = 61}, {.end = 60, .start = 64},
                           {.end = 24, .start = 87}, {.end = 73, .start = 93},
                           {.end = 75, .start = 95}, {.end = 78, .start = 99}};
// No ride starts where another one ends, and no square starts two. Travel relies on this, because
// it takes at most one ride per die.
constexpr Ride Ladders[] = {{.end = 13, .start = 5},  {.end = 31, .start = 9},
                            {.end = 37, .start = 18}, {.end = 84, .start = 28},
                            {.end = 57, .start = 38}, {.end = 72, .start = 51},
                            {.end = 81, .start = 62}, {.end = 92, .start = 71}};

int RideFrom(std::span<const Ride> rides, int square) {
  auto ride = std::ranges::find(rides, square, &Ride::start);
  return ride == rides.end() ? -1 : ride->end;
}

// Appends the ride that starts where the path ends, if there is one.
bool TakeRide(std::vector<int>& path, int end, std::vector<Ride>& rides) {
  if (end == -1) return false;
  // Recorded before the push, while the path still ends on the square where the ride starts.
  rides.push_back({.end = end, .start = path.back()});
  path.push_back(end);
  return true;
}

}  // namespace

int LandedOnSnake(int square) { return RideFrom(Snakes, square); }
int LandedOnLadder(int square) { return RideFrom(Ladders, square); }

int CanMove(const TokenData& token, int num) {
  if (token.state == TokenState::Goal || !token.IsActive()) return -1;
  // Leaving home takes a single step even with a six, which puts the token on square 1.
  if (token.state == TokenState::Home) return num == 1 || num == 6 ? 1 : -1;
  // From 97 a 3 reaches 100 exactly, while a 4 gives -1.
  return token.position + num <= GoalEnd ? num : -1;
}

Journey Travel(TokenData token, std::span<const int> dice) {
  std::vector<int> order(dice.begin(), dice.end());
  // High dice go first so that a six can open the way: from home, 3 and 6 are played as 6, 3 and
  // give the path 1, 2, 3, 4. In the rolled order the 3 would be lost.
  std::ranges::sort(order, std::greater());
  Journey journey;
  for (int num : order) {
    int steps = CanMove(token, num);
    // An unusable die is skipped, not the rest: at 96 with 6 and 4, the 4 still reaches the goal.
    if (steps == -1) continue;
    for (int step = 1; step <= steps; ++step) journey.path.push_back(token.position + step);
    int square = journey.path.back();
    if (square == GoalEnd) journey.reachedGoal = true;
    if (!TakeRide(journey.path, LandedOnLadder(square), journey.ladders))
      TakeRide(journey.path, LandedOnSnake(square), journey.snakes);
    // This also sets the Goal state, after which CanMove refuses the remaining dice and the goal
    // stays last in the path.
    token.SetPosition(journey.path.back(), GoalEnd);
  }
  return journey;
}

bool IsRide(std::span<const int> path, size_t at, std::span<const Ride> rides) {
  // The test of `at` comes first because at - 1 would wrap around at zero.
  return at > 0 && std::ranges::find(rides, Ride{path[at], path[at - 1]}) != rides.end();
}

}  // namespace rules::snake
