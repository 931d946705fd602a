#pragma once

#include <gtest/gtest.h>
#include <unistd.h>

#include "account/user_manager.h"
#include "examples/example.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "net/network.h"
#include "tests/support/fake_phone.h"
#include "tests/support/game_server.h"
#include "tests/support/harness.h"

namespace tests {

// The game on a phone, with a player who is logged in at the server that runs.
struct OnlineClient {
  Harness screen;
  FakePhone phone{screen.world};

  OnlineClient() {
    using game::Prefs, game::YRPlayerPrefs;
    examples::SetStage(screen.world);
    auto& users = game::The<game::UserManager>();
    users.Reload();
    YRPlayerPrefs::SetBool(Prefs::BypassFBAuth, true);
    YRPlayerPrefs::SetString(Prefs::Fbid, "fb-1");
    users.SetLoginType(game::LoginType::Social);
    game::Network::Connect();
    Wait([&] { return users.GetUser() && game::Network::IsConnected(); });
    // The prize of the dices that a new player brings along.
    Wait([&] { return users.GetUser()->readyBasicDices.empty(); });
  }
  template <class Condition>
  void Wait(Condition holds) {
    for (int i = 0; !holds(); ++i) {
      ASSERT_LT(i, 2000) << testing::PrintToString(screen.Texts());
      screen.Run();
      usleep(2000);
    }
  }
  void WaitFor(const char* text) {
    SCOPED_TRACE(text);
    Wait([&] { return screen.Shows(text); });
  }
};

struct ServerOfOne {
  GameServer server;
};

// A player who is logged in at a server of their own.
struct OnlinePlayer : ServerOfOne, OnlineClient {};

}  // namespace tests
