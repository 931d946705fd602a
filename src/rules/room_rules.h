#pragma once

#include <algorithm>

#include "rules/records.h"

// What each room of each game is. Client, server and bots play by this one table.
namespace rules {

// The squares of a board. 0 is home, then come the track, the home columns and the goal. Lists go
// by seat.
struct BoardShape {
  int TotalSquare;       // of the track
  int LastSquareToGoal;  // steps
  int GoalEnd;
  int FirstSquare[4];  // where tokens enter the track
  int LastSquare[4];   // where they leave it
  int GoalSquare[4];   // the first one of the home column
  int SafeStep;        // from a first square, which is safe, to another safe one

  constexpr bool IsSafeSquare(int square) const {
    int step = square % (TotalSquare / 4);
    return square > 0 && square <= TotalSquare && (step == 1 || step == 1 + SafeStep);
  }
};

inline constexpr BoardShape LudoShape = {
    .TotalSquare = 52,
    .LastSquareToGoal = 6,
    .GoalEnd = 99,
    .FirstSquare = {1, 14, 27, 40},
    .LastSquare = {51, 12, 25, 38},
    .GoalSquare = {53, 58, 63, 68},
    .SafeStep = 8,
};

inline constexpr BoardShape VeskoShape = {
    .TotalSquare = 40,
    .LastSquareToGoal = 5,
    .GoalEnd = 99,
    .FirstSquare = {1, 11, 21, 31},
    .LastSquare = {36, 6, 16, 26},
    .GoalSquare = {41, 45, 49, 53},
    .SafeStep = 5,
};

inline constexpr BoardShape LongVeskoShape = {
    .TotalSquare = 80,
    .LastSquareToGoal = 10,
    .GoalEnd = 199,
    .FirstSquare = {1, 21, 41, 61},
    .LastSquare = {71, 11, 31, 51},
    .GoalSquare = {81, 90, 99, 108},
    .SafeStep = 10,
};

// Its last square is the goal, for everybody.
inline constexpr BoardShape SnakeShape = {
    .TotalSquare = 100,
    .LastSquareToGoal = 99,
    .GoalEnd = 100,
    .FirstSquare = {1, 1, 1, 1},
    .LastSquare = {100, 100, 100, 100},
    .GoalSquare = {100, 100, 100, 100},
};

// What a room can add to its game. `move_rules.cpp` and `GameEngine` ask for it; the board, the
// bots and the server follow them.
enum RoomRule {
  CaptureFirst = 1,  // the home column is closed to a seat that has captured nobody
  Pairs = 2,         // two tokens of a seat that meet go on together, and block their square
  Arrows = 4,        // carry a token on, and give another roll
  Vanish = 8,        // a seat that plays no more has no tokens on the board
  Quick = 16,        // counts for quests about quick games, whatever the room's name
};

struct RoomRules {
  GameType game;
  RoomType room;
  BoardShape board;
  int goals;  // tokens that a seat has to get to the goal
  int rules = 0;

  constexpr bool Has(RoomRule rule) const { return (rules & rule) != 0; }
  constexpr bool IsColumnOpen(bool hasKilled) const { return hasKilled || !Has(CaptureFirst); }
};

inline constexpr RoomRules Rooms[] = {
    {GameType::Ludo, RoomType::Classic, LudoShape, 4},
    {GameType::Ludo, RoomType::Quick, LudoShape, 1, Quick},
    {GameType::Ludo, RoomType::Master, LudoShape, 4, Pairs},
    {GameType::Ludo, RoomType::Arrow, LudoShape, 4, Arrows},
    {GameType::Ludo, RoomType::QuickArrow, LudoShape, 1, CaptureFirst | Arrows | Vanish | Quick},
    {GameType::Ludo, RoomType::QuickClassic, LudoShape, 4, CaptureFirst | Quick},
    {GameType::Vesko, RoomType::Classic, VeskoShape, 4},
    {GameType::Vesko, RoomType::Quick, VeskoShape, 1, CaptureFirst | Quick},
    {GameType::Vesko, RoomType::VeskoLong, LongVeskoShape, 4, CaptureFirst},
    {GameType::SnakeAndLadder, RoomType::Classic, SnakeShape, 1},
};

// None for a room that the game does not have.
constexpr const RoomRules* FindRoom(GameType game, RoomType room) {
  for (const RoomRules& rules : Rooms) {
    if (rules.game == game && rules.room == room) return &rules;
  }
  return nullptr;
}

// Such a room is played as `Classic`.
constexpr const RoomRules& RulesOf(GameType game, RoomType room) {
  if (const RoomRules* known = FindRoom(game, room)) return *known;
  return room == RoomType::Classic ? Rooms[0] : RulesOf(game, RoomType::Classic);
}

}  // namespace rules
