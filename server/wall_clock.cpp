#include "server/wall_clock.h"

#include <algorithm>
#include <ctime>
#include <fstream>
#include <utility>

#include "engine/files.h"

namespace server {
namespace {

// Goes on while the machine sleeps, and when somebody sets its clock.
double SteadyTime() {
  timespec now;
  clock_gettime(CLOCK_BOOTTIME, &now);
  return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) / 1e9;
}

bool IsSoonAfter(double last, double now) {
  constexpr double kYear = 365 * 86'400.0;
  return now >= last && now <= last + kYear;
}

}  // namespace

WallClock::WallClock(std::string file, double machineTime, double speed)
    : file_(std::move(file)),
      speed_(speed),
      started_(SteadyTime()),
      machineTime_(machineTime),
      begin_(machineTime) {
  constexpr double kLatest = 1e10;
  double last = 0, machineLast = 0;
  std::ifstream(file_) >> last >> machineLast;
  bool isSound = last > 0 && last < kLatest;
  if (isSound && IsSoonAfter(machineLast, machineTime)) {
    begin_ = std::max(machineTime, last + machineTime - machineLast);
  } else if (isSound && !IsSoonAfter(last, machineTime)) {
    begin_ = last;
  }
  Keep();
}

double WallClock::Passed() const { return (SteadyTime() - started_) * speed_; }

double WallClock::Now() const { return begin_ + Passed(); }

void WallClock::Keep() const {
  engine::files::Write(file_,
                       std::to_string(Now()) + " " + std::to_string(machineTime_ + Passed()));
}

}  // namespace server
