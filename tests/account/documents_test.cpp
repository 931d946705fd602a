/*
 * Requests each configuration document from a test server and feeds the answer to the client,
 * whose stored version must then equal the server's.
 */
#include "account/config_manager.h"
#include "foundation/yr_player_prefs.h"
#include "server/configuration.h"
#include "tests/server/test_phone.h"
#include "tests/support/game/player.h"
#include "wire/account/configuration.h"

namespace game {
namespace {

using DocumentsTest = LoggedIn;

TEST_F(DocumentsTest, EachOfTheServerIsKeptAsWhatItIs) {
  server::TestServer home;
  server::TestPhone asker(home.server, "device");
  for (const auto& [number, version] : server::DocumentVersions()) {
    auto type = static_cast<wire::ConfigType>(number);
    const char* key = ConfigManager::GetConfVersionKey(type);
    // Zeroed first, so that a matching number at the end can only come from this answer.
    YRPlayerPrefs::SetInt(key, 0);
    asker.Say("us", "GC", wire::GetConfig{.type = type});
    ASSERT_EQ(asker.heard.size(), 1u) << key;
    users.OnMessage(asker.Codes(), asker.heard[0]);
    EXPECT_EQ(YRPlayerPrefs::GetInt(key), version) << key;
  }
}

}  // namespace
}  // namespace game
