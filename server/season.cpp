/*
 * Cuts Unix time into stretches of equal length, so that the clock and the setting are enough to
 * tell the season.
 */
#include "server/season.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

#include "engine/settings.h"

namespace server {

double CompetitionSpeed() {
  // Faster than this no client could follow.
  constexpr double kFastest = 100'000;
  double speed = std::atof(engine::settings::Get("competition_speed", "1").c_str());
  return speed > 0 ? std::min(speed, kFastest) : 1;
}

Season SeasonAt(const Clock& clock, double seconds, double shift) {
  double speed = CompetitionSpeed();
  double length = seconds / speed;
  double now = clock.UnixTime();
  // At time 135 with 100 seconds, speed 2 and shift 20, the length is 50, the number 2 and the
  // start 110.
  double number = std::floor((now - shift / speed) / length);
  return {static_cast<int64_t>(number), number * length + shift / speed, length, now};
}

}  // namespace server
