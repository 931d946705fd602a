#pragma once

#include <functional>

#include "account/user_manager.h"
#include "net/network.h"
#include "tests/support/fake_phone.h"
#include "tests/support/game_server.h"
#include "tests/support/harness.h"

namespace tests {

// The game on a phone, with a player who is logged in at the server that runs.
struct OnlineClient {
  Harness game;
  FakePhone phone{game.world};

  OnlineClient();
  // Another person takes the phone.
  void PlayAs(const char* fbid);
  void Wait(const std::function<bool()>& holds);
  void WaitFor(const char* text);
};

struct ServerOfOne {
  GameServer server;
};

// A player who is logged in at a server of their own.
struct OnlinePlayer : ServerOfOne, OnlineClient {};

}  // namespace tests
