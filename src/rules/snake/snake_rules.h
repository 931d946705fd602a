#pragma once

#include <span>
#include <vector>

#include "rules/board_view.h"
#include "rules/room_rules.h"

// The rules of Snakes and Ladders as plain functions. A token goes from home (0) to square 1 with a
// one or a six, and needs an exact roll to end on 100.
namespace rules::snake {

constexpr int GoalEnd = SnakeShape.GoalEnd;

// The square that a ride from here ends on, or -1.
int LandedOnSnake(int square);
int LandedOnLadder(int square);

// The steps that `num` moves a token by, or -1.
int CanMove(const TokenData& token, int num);

// The way of a token through all dice of a roll.
struct Journey {
  std::vector<int> path;
  std::vector<Ride> snakes, ladders;
  bool reachedGoal = false;
};
Journey Travel(TokenData token, std::span<const int> dice);

// Whether the path gets to its square number `at` by one of the rides. The same square can also be
// walked over earlier.
bool IsRide(std::span<const int> path, size_t at, std::span<const Ride> rides);

}  // namespace rules::snake
