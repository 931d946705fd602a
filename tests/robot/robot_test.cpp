#include "tests/robot/robot.h"

#include <cstdio>
#include <cstdlib>

namespace tests {
namespace {

double Setting(const char* name, double usual) {
  const char* wanted = std::getenv(name);
  return wanted ? std::atof(wanted) : usual;
}

// SEED=7 MINUTES=600 build/robot_test plays that long, in time of the game.
TEST(Robot, FindsNothingBroken) {
  Robot robot(static_cast<unsigned>(Setting("SEED", 1)));
  robot.Play(60 * Setting("MINUTES", 1));
  if (!std::getenv("MINUTES")) return;
  for (const std::string& thing : robot.Seen()) std::printf("%s\n", thing.c_str());
}

}  // namespace
}  // namespace tests
