#pragma once

#include <cstdint>

#include "server/clock.h"

namespace server {

// A stretch of time that comes round again and again, such as the week of a league. All servers
// agree on where it starts, also after they were away. Times are Unix time.
struct Season {
  int64_t number = 0;
  double start = 0;
  double length = 0;
  double now = 0;

  double End() const { return start + length; }
  float SecondsLeft() const { return static_cast<float>(End() - now); }
  // From 0 to 1.
  double Progress() const { return (now - start) / length; }
};

// How often faster than usual competitions run: the setting "competition_speed".
double CompetitionSpeed();

// The one that runs now; `seconds` is its length at the usual speed. A shifted one starts that much
// later.
Season SeasonAt(const Clock& clock, double seconds, double shift = 0);

}  // namespace server
