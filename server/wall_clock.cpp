/*
 * Counts time as a start value fixed in the constructor plus the steady seconds since then, so
 * setting the machine's clock while the server runs does not change Now. Keep writes this time and
 * the machine's, both carried forward by the same steady seconds. The next constructor compares
 * the pair with what the machine says then.
 */
#include "server/wall_clock.h"

#include <algorithm>
#include <ctime>
#include <fstream>
#include <utility>

#include "engine/files.h"

namespace server {
namespace {

bool IsSoonAfter(double last, double now) {
  constexpr double kYear = 365 * 86'400.0;
  return now >= last && now <= last + kYear;
}

}  // namespace

double SteadyTime() {
  timespec now;
  clock_gettime(CLOCK_BOOTTIME, &now);
  return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) / 1e9;
}

WallClock::WallClock(std::string file, double machineTime, std::function<double()> steadyTime)
    : file_(std::move(file)),
      steadyTime_(std::move(steadyTime)),
      started_(steadyTime_()),
      machineTime_(machineTime),
      begin_(machineTime) {
  constexpr double kLatest = 1e10;
  double last = 0, machineLast = 0;
  std::ifstream(file_) >> last >> machineLast;
  bool isSound = last > 0 && last < kLatest;
  if (isSound && !IsSoonAfter(last, machineTime)) {
    begin_ = last;
    if (IsSoonAfter(machineLast, machineTime)) {
      // With 1000 and 500 in the file and the machine at 600, the clock goes on at 1100. If the
      // machine was far ahead both times, its own time is the larger and wins.
      begin_ = std::max(machineTime, last + machineTime - machineLast);
    }
  }
  Keep();
}

double WallClock::Passed() const { return steadyTime_() - started_; }

double WallClock::Now() const { return begin_ + Passed(); }

void WallClock::Keep() const {
  engine::files::Write(file_,
                       std::to_string(Now()) + " " + std::to_string(machineTime_ + Passed()));
}

}  // namespace server
