#pragma once

#include <cstdint>
#include <string_view>

#include "wire/types.h"

// The rules of the special event: shots of a cannon collect points, and points open the levels of a
// reward track. Client and server count alike.
namespace rules {

// How well a shot hits, by where the pointer stood: 0 is straight up, and degrees go round to the
// left. Every shot hits.
struct Hit {
  std::string_view quality;    // a text's tag
  float factor = 0;            // of the ammunition's strength
  std::string_view animation;  // the cannon's trigger
};
Hit HitAt(float angle);
int DamageOf(float angle, int strength);

// The points that complete each level, counted from the start of the event.
using Levels = wire::List<int64_t>;

// From 1; one more than there are levels when all are complete.
int CurrentLevel(const Levels& levels, int64_t points);
// Whether a track from which so many rewards were taken has another one ready.
bool IsRewardPending(const Levels& levels, int64_t points, int taken);

// The points between which a level lies.
struct LevelSpan {
  int level = 0;
  int64_t lower = 0, upper = 0;

  // From 0 to 1. A level that takes no points is full.
  float Filled(int64_t points) const;
};
// The level that the points lie in, or the last one; nothing where there are no levels.
LevelSpan SpanOf(const Levels& levels, int64_t points);

// The bar beside the rows of the track: row 0 is above the first level, and the mark of each level
// is in the middle of its row. A row's piece has a height from 0 to kFullPiece, and half as much
// more in row 0.
constexpr float kFullPiece = 250;
struct BarPiece {
  float height = 0;
  bool hasTip = false;  // the bar ends here
};
BarPiece BarPieceOf(const Levels& levels, int64_t points, int row);

// Which of the three packs of ammunition is offered to somebody who lacks so many points.
int AmmoPackFor(int64_t missing);

}  // namespace rules
