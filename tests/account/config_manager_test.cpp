/*
 * Checks how configuration documents live on the phone and what a login does about them.
 * ConfigManager takes a document through an update method, keeps it in memory, writes it encrypted
 * under download/config and notes its version number in the preferences; the tests then drop the
 * memory, damage the file or restart the game and see what the getters serve. The restarts rebuild
 * the harness and the fake phone, while the data folder outlives them. The second fixture needs no
 * documents for most of its work: it sets version numbers by hand and reads the outgoing messages
 * to see which types are asked for.
 */
#include "account/config_manager.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <functional>
#include <optional>

#include "engine/files.h"
#include "engine/phone.h"
#include "engine/worker.h"
#include "foundation/local_cipher.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "foundation/yr_time.h"
#include "tests/support/game/player.h"
#include "wire/account/ad_rules.h"
#include "wire/account/configuration.h"
#include "wire/competitions/league.h"
#include "wire/competitions/special_event.h"
#include "wire/competitions/tournament.h"
#include "wire/economy/ad_reward.h"
#include "wire/economy/dice_cards.h"
#include "wire/economy/gem_island.h"
#include "wire/economy/offers.h"
#include "wire/economy/reward_config.h"
#include "wire/economy/vault_config.h"
#include "wire/social/club_config.h"

namespace game {
namespace {

using wire::ConfigType;

// Runs of the game, one after the other, on the same phone.
class ConfigManagerTest : public testing::Test {
 protected:
  // The fields are ready before this body runs, so the first run already finds the data folder and
  // the identifier; there is no old game to run yet.
  ConfigManagerTest() { Restart(); }

  void Restart() {
    if (game_) game_->Run();
    // The phone was built on the world of the harness, so it goes first and comes back last.
    phone_.reset();
    game_.reset();
    game_.emplace();
    phone_.emplace(game_->world);
    // Copied anew on each restart, so a test that changes the field sees the effect only after
    // Restart().
    phone_->device.identifier = identifier;
  }
  void TakeErrors() { game_->TakeErrors(); }
  ConfigManager& Configs() { return *ConfigManager::Instance(); }
  // Gives -1 when the key was never written, which keeps that apart from the 0 left behind when a
  // copy is given up.
  int StoredVersion(ConfigType type) {
    return YRPlayerPrefs::GetInt(ConfigManager::GetConfVersionKey(type), -1);
  }
  std::string File(const std::string& name) const {
    return files::DataFolder() + "/download/config/" + name;
  }
  // Once all has been written.
  std::string ReadFile(const std::string& name) {
    // Files are written by a worker, so a read without this wait could find the former content or
    // nothing at all.
    game_->world.phone->fileWorker->Wait();
    return files::Read(File(name)).value_or("");
  }

  std::string identifier = "phone-1";

 private:
  // Declared ahead of the harness, because fields are destroyed in reverse: the folder has to
  // outlast the game that writes to it.
  tests::TemporaryData data_;
  std::optional<tests::Harness> game_;
  std::optional<tests::FakePhone> phone_;
};

// Binds one document type to its update and get methods at compile time and offers them as static
// functions with the same signatures for each type. Get is a plain auto parameter because some
// getters return a reference and others a pointer.
template <class Config, void (ConfigManager::*Update)(wire::Box<Config>), auto Get>
struct Document {
  static void Store(int version) {
    Config config;
    config.version = version;
    // Compiled only for a document that has a map of islands; it gets one entry, so that the map
    // isn't empty.
    if constexpr (requires { config.islands; }) config.islands["oak"].Make();
    (ConfigManager::Instance()->*Update)(config);
  }
  // Null drops the copy in memory but leaves the file, so the next getter has to go back to what
  // the phone has stored.
  static void Forget() { (ConfigManager::Instance()->*Update)(nullptr); }
  static int Version() {
    auto&& found = (ConfigManager::Instance()->*Get)();
    // A pointer may be null when there is no document at all, reported as -1; a getter that
    // returns a reference has at least the built-in one.
    if constexpr (std::is_pointer_v<std::remove_reference_t<decltype(found)>>) {
      return found ? found->version : -1;
    } else {
      return found.version;
    }
  }
};

struct Case {
  ConfigType type;
  void (*store)(int version);
  void (*forget)();
  int (*version)();
  int builtIn;  // -1 without one
};

// Takes the addresses of the static functions, so that unrelated document types fit into one
// array. The default of 1 serves the rows that give no number of their own.
template <class T>
Case Of(ConfigType type, int builtIn = 1) {
  return {type, &T::Store, &T::Forget, &T::Version, builtIn};
}

using Manager = ConfigManager;
// A document is covered by the test below only if it has a row here. Spin and special events have
// no built-in document, hence their -1.
const Case kDocuments[] = {
    Of<Document<wire::SpinConfig, &Manager::UpdateSpinConfig, &Manager::GetSpinConfig>>(
        ConfigType::Spin, -1),
    Of<Document<wire::LeagueConfig, &Manager::UpdateLeagueConfig, &Manager::GetLeagueConfig>>(
        ConfigType::League),
    Of<Document<wire::AdRewardConfig, &Manager::UpdateAdRewardConfig, &Manager::GetAdRewardConfig>>(
        ConfigType::AdReward),
    Of<Document<wire::DiceCollectionConfig, &Manager::UpdateDiceCollectionConfig,
                &Manager::GetDiceCollectionConfig>>(ConfigType::DiceCollection),
    Of<Document<wire::TournamentConfig, &Manager::UpdateTournamentConfig,
                &Manager::GetTournamentConfig>>(ConfigType::Tournament, 3),
    Of<Document<wire::GemIslandConfig, &Manager::UpdateGemIsandConfig,
                &Manager::GetGemIslandConfig>>(ConfigType::GemIsland),
    Of<Document<wire::ClubBadgeConfig, &Manager::UpdateClubBadgeConfig,
                &Manager::GetClubBadgeConfig>>(ConfigType::ClubBadges),
    Of<Document<wire::GiftConfig, &Manager::UpdateGiftConfig, &Manager::GetGiftConfig>>(
        ConfigType::Gift),
    Of<Document<wire::VaultConfig, &Manager::UpdateVaultConfig, &Manager::GetVaultConfig>>(
        ConfigType::Vault),
    Of<Document<wire::TokenBoostConfig, &Manager::UpdateChestBoosterStoreConfig,
                &Manager::GetTokenBoostStoreConfig>>(ConfigType::TokenBoostStore),
    Of<Document<wire::MagicRollConfig, &Manager::UpdateMagicRollConfig,
                &Manager::GetMagicRollConfig>>(ConfigType::MagicRoll),
    Of<Document<wire::ClubLeagueConfig, &Manager::UpdateClubLeagueConfig,
                &Manager::GetClubLeagueConfig>>(ConfigType::ClubLeague),
    Of<Document<wire::GameEndAdRewardConfig, &Manager::UpdateGameEndAdRewardConfig,
                &Manager::GetGameEndAdRewardConfig>>(ConfigType::GameEndAdRewardConfig, 2),
    Of<Document<wire::NewbieConfig, &Manager::UpdateNewbieConfig, &Manager::GetNewbieConfig>>(
        ConfigType::Newbie),
    Of<Document<wire::SpecialEventConfig, &Manager::UpdateSpecialEventConfig,
                &Manager::GetSpecialEventConfig>>(ConfigType::SpecialEventConfig, -1),
    Of<Document<wire::MultipleAdsRewardConfig, &Manager::UpdatedAdsRewardConfig,
                &Manager::GetMultipleAdsRewardConfig>>(ConfigType::MultipleAdsRewardConfig),
};

TEST_F(ConfigManagerTest, KeepsTheLastVersionOfEveryDocument) {
  for (const Case& each : kDocuments) {
    std::string key = ConfigManager::GetConfVersionKey(each.type);
    EXPECT_EQ(each.version(), each.builtIn) << key;
    // Five updates in quick succession: the file has to end up with the last, or the restart below
    // would bring back an earlier one.
    for (int version = 5; version <= 9; ++version) each.store(version);
    EXPECT_EQ(each.version(), 9) << key;
    // Nothing waits for the file worker here, so the getter must deliver version 9 even if the
    // writing is still going on.
    each.forget();
    EXPECT_EQ(each.version(), 9) << key << " was forgotten by the phone too";
  }
  Restart();
  for (const Case& each : kDocuments) {
    EXPECT_EQ(each.version(), 9) << ConfigManager::GetConfVersionKey(each.type);
    EXPECT_EQ(StoredVersion(each.type), 9);
  }
}

TEST_F(ConfigManagerTest, DamagedCopiesGiveWayToTheBuiltInDocumentAndAreFetchedAnew) {
  wire::VaultConfig vault{.version = 9, .rewardPercent = 40};
  Configs().UpdateVaultConfig(vault);
  const std::string whole = ReadFile("vault_config");
  ASSERT_THAT(whole, testing::Not(testing::HasSubstr("\"VS\""))) << "in the clear";

  // The first four samples are broken as encrypted text. The other four are encrypted properly and
  // fail as documents: JSON that breaks off, an array, a null, and 100,000 opening brackets, which
  // would exhaust the stack of a parser that recursed without a limit.
  LocalCipher cipher("config");
  const std::string damaged[] = {"",
                                 "not Base64!",
                                 whole.substr(0, whole.size() / 2),
                                 whole.substr(0, 24),
                                 cipher.Encrypt(R"({"VS":9,"RP":40,"LV":{"1":)").value(),
                                 cipher.Encrypt("[]").value(),
                                 cipher.Encrypt("null").value(),
                                 cipher.Encrypt(std::string(100'000, '[')).value()};
  for (const std::string& content : damaged) {
    // The round before has left 0 here; without setting it back, the later samples would pass on
    // the result of the first.
    YRPlayerPrefs::SetInt("vaultConfVer", 9);
    files::Write(File("vault_config"), content);
    // The getter would otherwise answer from memory and not look at the planted file.
    Configs().UpdateVaultConfig(nullptr);
    EXPECT_EQ(Configs().GetVaultConfig().version, 1) << content.substr(0, 40);
    // The vault stored above was given no levels, so finding some shows that this is the built-in
    // document.
    EXPECT_FALSE(Configs().GetVaultConfig().levels.empty());
    EXPECT_EQ(StoredVersion(ConfigType::Vault), 0) << "the next login would not ask for it";
  }

  files::Write(File("vault_config"), whole);
  Configs().UpdateVaultConfig(nullptr);
  EXPECT_EQ(Configs().GetVaultConfig().rewardPercent, 40);
  // The file is the same whole one, but a copy can be read only under the identifier it was
  // written with.
  identifier = "another phone";
  Restart();
  EXPECT_EQ(Configs().GetVaultConfig().version, 1);
  TakeErrors();  // the settings can't be read there either
}

TEST_F(ConfigManagerTest, AFailedWriteLeavesTheOldCopy) {
  Configs().UpdateLeagueConfig(wire::LeagueConfig{.version = 3});
  // Nobody can write where a file stands in place of the folder.
  std::filesystem::path folder = std::filesystem::path(File("x")).parent_path();
  // Moved aside, not deleted, because version 3 in it has to be found again after the restart.
  std::filesystem::rename(folder, folder.string() + ".kept");
  files::Write(folder.string(), "");
  Configs().UpdateLeagueConfig(wire::LeagueConfig{.version = 4});
  Configs().UpdateSpinConfig(wire::SpinConfig{.version = 4});
  EXPECT_EQ(Configs().GetLeagueConfig().version, 4);
  // Called for its wait alone: the failing writes must be over before the folder returns, or they
  // would succeed after all.
  ReadFile("spin_config");
  std::filesystem::remove(folder);
  std::filesystem::rename(folder.string() + ".kept", folder);

  Restart();
  EXPECT_EQ(Configs().GetLeagueConfig().version, 3);
  // The number has to match the file, not the memory. Had it become 4 without a file of version 4,
  // the phone would keep serving 3.
  EXPECT_EQ(StoredVersion(ConfigType::League), 3) << "the next login would not ask for it";
  EXPECT_FALSE(Configs().GetSpinConfig());
}

TEST_F(ConfigManagerTest, SpecialEventsThatEndedWhileTheGameWasClosedAreDropped) {
  Configs().UpdateSpecialEventConfig(wire::SpecialEventConfig{
      .events = {{"ended", wire::SpecialEventData{.endTime = YRTime::UtcAfter(-5)}},
                 {"null", nullptr},
                 {"runs", wire::SpecialEventData{.endTime = YRTime::UtcAfter(5000)}}},
      .version = 6});
  // Three entries went in and two are left; the one that has ended goes only when the copy is read
  // in the next run.
  EXPECT_EQ(Configs().GetSpecialEventConfig()->events.size(), 2u) << "the clock drops one";
  Restart();
  // Read before the first getter of this run, which drops the ended event and writes the file
  // again; the comparison below needs the text from before.
  const std::string before = ReadFile("special_event_config");
  ASSERT_EQ(Configs().GetSpecialEventConfig()->events.size(), 1u);
  EXPECT_TRUE(Configs().GetSpecialEventConfig()->events.contains("runs"));
  EXPECT_NE(ReadFile("special_event_config"), before);
  // This changes only the memory, as the stored copy still has the event further down.
  Configs().RemoveSpecialEvent("runs");
  EXPECT_TRUE(Configs().GetSpecialEventConfig()->events.empty());

  // Until the server answers, the phone's copy serves again.
  Configs().RemoveSpecialEventConfig();
  EXPECT_EQ(StoredVersion(ConfigType::SpecialEventConfig), 0);
  EXPECT_TRUE(Configs().GetSpecialEventConfig()->events.contains("runs"));
  // Reading the copy, whose own version is 6, must not raise the number again, or the login would
  // not ask for the document.
  EXPECT_EQ(StoredVersion(ConfigType::SpecialEventConfig), 0);
}

TEST_F(ConfigManagerTest, ReadsADamagedCopyOnce) {
  Configs().UpdateSpecialEventConfig(wire::SpecialEventConfig{.version = 6});
  std::string whole = ReadFile("special_event_config");
  files::Write(File("special_event_config"), "damaged");
  Configs().UpdateSpecialEventConfig(nullptr);
  EXPECT_FALSE(Configs().GetSpecialEventConfig());
  files::Write(File("special_event_config"), whole);
  // The failure is remembered until the next update, even a null one, so a whole file put in its
  // place goes unnoticed until then.
  EXPECT_FALSE(Configs().GetSpecialEventConfig()) << "every frame asks for it";
  Configs().UpdateSpecialEventConfig(nullptr);
  EXPECT_TRUE(Configs().GetSpecialEventConfig());
}

TEST_F(ConfigManagerTest, ExpandsTheRewardsOfLeagues) {
  // The first parameter goes into startRank, yet it works as the last rank of the band: the band
  // with 3 fills three places.
  auto band = [](int lastRank, int64_t coins) {
    return wire::EventReward{.startRank = lastRank, .rewards = {wire::RankReward{.count = coins}}};
  };
  Configs().UpdateLeagueConfig(wire::LeagueConfig{
      .version = 2, .leagueRewards = {{"1", {band(3, 50), band(1, 9), band(5, 20)}}}});
  for (bool restarted : {false, true}) {
    if (restarted) Restart();
    std::vector<int64_t> coins;
    for (const auto& rank : *Configs().GetLeagueConfig().leagueRankReward.Get("1")) {
      coins.push_back(rank[0]->count);
    }
    // Three places come from the band ending at 3 and none from the one ending at 1. The band
    // ending at 5 fills four, as if counting went on from 2 to 5. The list must be the same after
    // an update and after reading the file.
    EXPECT_THAT(coins, testing::ElementsAre(50, 50, 50, 20, 20, 20, 20));
  }
}

// --- What a login asks for ---

class ConfigRefreshTest : public LoggedIn {
 protected:
  // Tournament documents are asked for only while this is set.
  ConfigRefreshTest() { Me().tournamentEnabled = true; }

  // Writes the number without any document, since the number is what gets compared with the
  // server's.
  void Have(ConfigType type, int version) {
    YRPlayerPrefs::SetInt(ConfigManager::GetConfVersionKey(type), version);
  }
  // The types that are asked for; "events" for the running special events.
  std::string Ask(const wire::OrderedMap<int32_t, int32_t>& versions) {
    sent.clear();
    users.UpdateConfig(versions);
    std::string asked;
    for (const std::string& json : sent) {
      wire::GetConfigMessage message;
      wire::FromJson(json, message);
      // Any code other than GC counts as the question for special events; the test of those checks
      // the code itself.
      if (message.PayloadURI != "GC") {
        asked += "events ";
        continue;
      }
      EXPECT_EQ(message.Payload->os, 1);
      EXPECT_EQ(message.Payload->clientVersion, 33);
      asked += std::to_string(static_cast<int>(message.Payload->type)) + " ";
    }
    return asked;
  }
};

TEST_F(ConfigRefreshTest, AsksForWhatThePhoneHasInAnotherVersion) {
  EXPECT_EQ(Ask({{1, 1}, {5, 2}, {15, 3}, {99, 1}}), "1 5 15 99 ") << "a new phone has nothing";
  Me().tournamentEnabled = false;
  EXPECT_EQ(Ask({{5, 2}}), "");
  Me().tournamentEnabled = true;

  for (int type = 1; type <= 16; ++type) Have(static_cast<ConfigType>(type), 4);
  wire::OrderedMap<int32_t, int32_t> same;
  for (int type = 1; type <= 16; ++type) same[type] = 4;
  EXPECT_EQ(Ask(same), "");
  EXPECT_FALSE(Me().availableTournamentBets.empty());
  // Another app version makes types 4 and 5 be asked for although their numbers match.
  YRPlayerPrefs::SetString(Prefs::UpdatedAppVersion, "1.2.2");
  EXPECT_EQ(Ask(same), "4 5 ");
  // Stands for the arrival of the tournament document. Type 4 gets no such help and still isn't
  // asked for twice.
  Have(ConfigType::Tournament, 4);
  EXPECT_EQ(Ask(same), "");
  // Type 2 is stored as 4 and offered as 3: any difference counts, not only a higher number.
  EXPECT_EQ(Ask({{2, 3}, {9, 5}}), "2 9 ");
}

TEST_F(ConfigRefreshTest, AsksForTheSpecialEventsOfThePlayer) {
  Have(ConfigType::SpecialEventConfig, 4);
  // A player with running events asks for those by their ids; without any, the whole document of
  // type 15 is requested as usual.
  EXPECT_EQ(Ask({{15, 5}}), "events ");
  EXPECT_THAT(Sent<wire::List<wire::Text>>("GSEC"), testing::ElementsAre("cannon-1", "cannon-2"));
  Have(ConfigType::SpecialEventConfig, 4);
  Me().activeSpecialEvents.clear();
  EXPECT_EQ(Ask({{15, 5}}), "15 ");
}

TEST_F(ConfigRefreshTest, TournamentsWithoutRewardsAreOffUntilTheDocumentCame) {
  EXPECT_EQ(Ask({}), "");
  ConfigManager::Instance()->UpdateTournamentConfig(wire::TournamentConfig{.version = 4});
  // The phone has version 4 and the server offers version 4, yet it is asked for, because the
  // stored document has no rewards.
  EXPECT_EQ(Ask({{5, 4}}), "5 ");
  EXPECT_FALSE(Me().tournamentEnabled);
}

}  // namespace
}  // namespace game
