#include "server/wall_clock.h"

#include <gtest/gtest.h>

#include "tests/support/temporary_data.h"

namespace server {
namespace {

constexpr double kHour = 3'600, kDay = 24 * kHour, kYear = 365 * kDay, kNow = 1'800'000'000;

// Each time is what the machine says at the next start, and what the server makes of it.
TEST(WallClock, StandsStillWhileTheMachineIsWrong) {
  struct Start {
    double machine, expected;
  };
  const std::vector<Start> lives[] = {
      {{kNow, kNow}, {kNow + 90 * kDay, kNow + 90 * kDay}},
      // An empty battery, once and for good.
      {{kNow, kNow}, {1e6, kNow}, {kNow + kDay, kNow + kDay}},
      {{kNow, kNow}, {1e6, kNow}, {1e6 + kDay, kNow + kDay}, {1e6, kNow + kDay}},
      // It begins where it was switched off, until the network sets it.
      {{kNow, kNow}, {kNow - kHour, kNow}, {kNow + kDay, kNow + kDay}},
      // The wrong year, and somebody who was away for so long.
      {{kNow, kNow}, {kNow + 9 * kYear, kNow}, {kNow + kDay, kNow + kDay}},
      {{kNow, kNow}, {kNow + 2 * kYear, kNow}, {kNow + 2 * kYear + kDay, kNow + 2 * kYear + kDay}},
      // A month ahead, and back.
      {{kNow + 30 * kDay, kNow + 30 * kDay},
       {kNow, kNow + 30 * kDay},
       {kNow + 1, kNow + 30 * kDay}},
  };
  for (const auto& life : lives) {
    tests::TemporaryData data;
    for (const Start& start : life) {
      WallClock clock(data.Folder() + "/clock.txt", start.machine);
      EXPECT_NEAR(clock.Now(), start.expected, 60) << start.machine;
      clock.Keep();
    }
  }
}

}  // namespace
}  // namespace server
