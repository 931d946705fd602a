#include <gtest/gtest.h>
#include <malloc.h>

#include "tests/days/life.h"

namespace game {
namespace {

// A phone keeps the game open for weeks, and each game leads to a new lobby.
TEST(StaysLight, WhatIsGoneTakesNoMemory) {
  Life life;
  life.OpenGame();
  auto usedAfter = [&](int lobbies) {
    for (; lobbies > 0; --lobbies) {
      life.phone->world.LoadScene("HomeScene");
      life.Pass(0.5);
    }
    return mallinfo2().uordblks;
  };
  size_t usual = usedAfter(10);
  EXPECT_LT(usedAfter(50), usual + 200'000);
}

}  // namespace
}  // namespace game
