// Documents from the real server to the phone, and from there into a game without a server.

#include <gtest/gtest.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <memory>
#include <optional>

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "engine/files.h"
#include "engine/resources.h"
#include "net/network.h"
#include "tests/support/game_server.h"
#include "tests/support/harness.h"
#include "wire/economy/vault_config.h"
#include "wire/json.h"

namespace game {
namespace {

namespace fs = std::filesystem;

class ConfigServerTest : public testing::Test {
 protected:
  ConfigServerTest() : assets_(tests::TemporaryData::Folder() + "/server-assets") {
    fs::create_directories(assets_ / "config");
    for (const auto& document : fs::directory_iterator(resources::Folder() + "config")) {
      fs::copy_file(document, assets_ / "config" / document.path().filename());
    }
  }

  // The server offers the vault in this version from its next start.
  void Offer(int version, int rewardPercent) {
    wire::VaultConfig vault{.version = version, .rewardPercent = rewardPercent};
    files::Write(assets_ / "config/vault_config.json", wire::ToJson(vault));
  }
  std::unique_ptr<tests::GameServer> StartServer() {
    setenv("PAWNHALL_ASSETS", assets_.c_str(), 1);
    auto server = std::make_unique<tests::GameServer>();
    unsetenv("PAWNHALL_ASSETS");
    return server;
  }
  // What the vault gives in a run of the game; with a version, as soon as that one has arrived.
  int Play(std::optional<int> awaited) {
    tests::Harness game;
    auto& configs = *ConfigManager::Instance();
    if (awaited) Network::Connect();
    for (int i = 0; awaited && configs.GetVaultConfig().version != *awaited; ++i) {
      if (i > 10'000) {
        ADD_FAILURE() << "still waiting";
        break;
      }
      game.Run();
      usleep(1000);
    }
    return configs.GetVaultConfig().rewardPercent;
  }

 private:
  tests::TemporaryData data_;
  const fs::path assets_;
};

TEST_F(ConfigServerTest, AChangedDocumentServesWithoutTheServerToo) {
  const int builtIn = Play({});
  for (int version : {7, 8}) {
    int changed = builtIn + version;
    Offer(version, changed);
    {
      auto server = StartServer();
      EXPECT_EQ(Play(version), changed);
    }
    EXPECT_EQ(Play({}), changed);
  }
}

}  // namespace
}  // namespace game
