#pragma once

#include <functional>
#include <string>

namespace server {

// In seconds. Goes on while the machine sleeps, and when somebody sets its clock.
double SteadyTime();

// Unix time for all that is kept: it never goes back. A machine that wakes up in the wrong year
// would end every season, or keep each free chest shut until that year. So time stands still when
// the machine says that it has gone back, or that the server was away for more than a year. What
// the machine says a second time is believed, but for going back.
class WallClock {
 public:
  // The file knows when the server was there last. `machineTime` is what the machine says now, and
  // `steadyTime` tells what has passed since.
  WallClock(std::string file, double machineTime, std::function<double()> steadyTime = SteadyTime);

  double Now() const;
  // For the next time that the server is there.
  void Keep() const;

 private:
  double Passed() const;

  const std::string file_;
  const std::function<double()> steadyTime_;
  const double started_, machineTime_;
  double begin_;
};

}  // namespace server
