/*
 * Logs a client in at a running server and waits for what it brings, running the game with a short
 * real pause after each turn so that answers have time to arrive.
 */
#include "tests/support/game/online_player.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include "examples/example.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"

namespace tests {

OnlineClient::OnlineClient() {
  examples::SetStage(game.world);
  PlayAs("fb-1");
}

void OnlineClient::PlayAs(const char* fbid) {
  using game::Prefs, game::YRPlayerPrefs;
  auto& users = game::The<game::UserManager>();
  users.Reload();
  YRPlayerPrefs::SetBool(Prefs::BypassFBAuth, true);
  YRPlayerPrefs::SetString(Prefs::Fbid, fbid);
  users.SetLoginType(game::LoginType::Social);
  game::Network::Connect();
  Wait([&] { return users.GetUser() && game::Network::IsConnected(); });
  // The prize of the dices that a new player brings along.
  Wait([&] { return users.GetUser()->readyBasicDices.empty(); });
}

void OnlineClient::Wait(const std::function<bool()>& holds) {
  for (int i = 0; !holds(); ++i) {
    // With 2 ms a turn this gives up after at least four seconds. The assertion leaves only Wait,
    // so the caller goes on in a test that has already failed.
    ASSERT_LT(i, 2000) << testing::PrintToString(game.Texts());
    game.Run();
    usleep(2000);
  }
}

void OnlineClient::WaitFor(const char* text) {
  SCOPED_TRACE(text);
  Wait([&] { return game.Shows(text); });
}

}  // namespace tests
