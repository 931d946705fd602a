/*
 * Hands out and replaces the documents that the server can send. A getter asks the matching
 * ServerDocument, by Get for a reference or by Find for a pointer that may be null, and an updater
 * passes the new version to Update. Leagues, tournaments, special events and spins need more:
 * rewards are derived, ended events dropped, or an event is raised after the change. Loading
 * happens inside Get and Find, so whatever depends on a fresh load has to ask IsInMemory first.
 */
#include "account/config_manager.h"

#include "account/config_documents.h"
#include "account/user_manager.h"
#include "foundation/event_manager.h"
#include "foundation/singleton_steps.h"
#include "foundation/yr_player_prefs.h"
#include "foundation/yr_time.h"
#include "wire/competitions/rank_reward.h"

// The documents that the server replaces. What can be asked about them stands in
// config_queries.cpp.
namespace game {

// Emits the singleton's member functions for this class here, so that other files can link to
// them.
template class Singleton<ConfigManager>;

namespace {

// How the phone remembers the version of a document, in the order of wire::ConfigType.
constexpr const char* kVersionKeys[] = {nullptr,
                                        "spinConfVer",
                                        "leagueConfVer",
                                        "adRewConfVer",
                                        "diceCollConfVer",
                                        "tournConfVer",
                                        "gemIslandConfVer",
                                        "clubBadgesConfVer",
                                        "giftConfVer",
                                        "vaultConfVer",
                                        "tokenBoostConfVer",
                                        "magicRollConfVer",
                                        "clubLeagueConfVer",
                                        "gameEndAdRewardConfVer",
                                        "newbieConfVer",
                                        "specialEventConfVer",
                                        "madRewardConfVer"};

// Whether any had to go.
bool RemoveEnded(wire::SpecialEventConfig& config) {
  // The ids are collected first, because erasing during the walk would disturb it. Empty entries
  // go too. An event with exactly 0 seconds left stays, as it does for Passes in clocks.cpp.
  std::vector<wire::Text> ended;
  for (const auto& [id, event] : config.events) {
    if (!event || YRTime::SecondsUntil(event->endTime) < 0) ended.push_back(id);
  }
  for (const wire::Text& id : ended) config.events.erase(id);
  return !ended.empty();
}

}  // namespace

ConfigManager::ConfigManager() : documents_(std::make_unique<Documents>()) {}
// Defined here, where Documents is complete, because unique_ptr needs the full type to delete it.
ConfigManager::~ConfigManager() = default;

const char* ConfigManager::GetConfVersionKey(wire::ConfigType type) {
  // A negative type turns into a huge index, so one comparison covers both ends: -1 and 17 both
  // give nullptr, and so does 0, whose entry is empty.
  auto index = static_cast<size_t>(type);
  return index < std::size(kVersionKeys) ? kVersionKeys[index] : nullptr;
}

// --- With more to do than to fetch and to keep ---

const wire::LeagueConfig& ConfigManager::GetLeagueConfig() {
  // The check has to come before Get, which loads the document and would make it look as if the
  // rewards had been worked out.
  if (!documents_->cachedLeagueConfig.IsInMemory()) CalculateLeagueReward();
  return documents_->cachedLeagueConfig.Get();
}
void ConfigManager::UpdateLeagueConfig(wire::Box<wire::LeagueConfig> config) {
  // After an update with null, the next GetLeagueConfig loads the document again and works out the
  // rewards then.
  if (documents_->cachedLeagueConfig.Update(std::move(config))) {
    CalculateLeagueReward();
  }
}
void ConfigManager::CalculateLeagueReward() {
  wire::LeagueConfig& config = documents_->cachedLeagueConfig.Get();
  // Clearing first keeps out leagues that leagueRewards no longer names.
  config.leagueRankReward.clear();
  for (const auto& [league, bands] : config.leagueRewards) {
    config.leagueRankReward[league] = wire::ExpandBands(bands);
  }
}

const wire::TournamentConfig* ConfigManager::GetTournamentConfig() {
  return documents_->cachedTournamentConfig.Find();
}
void ConfigManager::UpdateTournamentConfig(wire::Box<wire::TournamentConfig> config) {
  if (!documents_->cachedTournamentConfig.Update(std::move(config))) return;
  auto& users = The<UserManager>();
  // The user data is brought in line before the event is raised, so that hearers find both up to
  // date.
  if (users.userData) users.userData->SetTournConfig();
  Raise("tourn-config-update");
}

wire::SpecialEventConfig* ConfigManager::GetSpecialEventConfig() {
  auto& document = documents_->cachedSpecialEventConfig;
  // Has to be asked before Find, which loads the document. Ended events are weeded out on loading;
  // after that, CountSpecialEvents removes them as they end.
  bool fresh = !document.IsInMemory();
  wire::SpecialEventConfig* config = document.Find();
  if (config && fresh && RemoveEnded(*config)) {
    // This moves the contents out and replaces the document, so the old pointer is of no more use
    // and is fetched again.
    UpdateSpecialEventConfig(std::move(*config));
    config = document.Find();
  }
  return config;
}
void ConfigManager::UpdateSpecialEventConfig(wire::Box<wire::SpecialEventConfig> config) {
  documents_->cachedSpecialEventConfig.Update(std::move(config));
}
void ConfigManager::RemoveSpecialEvent(const std::string& id) {
  auto& document = documents_->cachedSpecialEventConfig;
  // Get would load a document that is not in memory, so that case is skipped. A copy loaded later
  // loses its ended events in GetSpecialEventConfig.
  if (document.IsInMemory()) document.Get().events.erase(id);
}
void ConfigManager::RemoveSpecialEventConfig() {
  documents_->cachedSpecialEventConfig.Forget();
  // The version goes with the document, so that the settings do not name one that was dropped.
  YRPlayerPrefs::SetInt(GetConfVersionKey(wire::ConfigType::SpecialEventConfig), 0);
}

// --- The others ---

const wire::SpinConfig* ConfigManager::GetSpinConfig() {
  return documents_->cachedSpinConfig.Find();
}
const wire::AdRewardConfig& ConfigManager::GetAdRewardConfig() {
  return documents_->cachedAdRewardConfig.Get();
}
const wire::DiceCollectionConfig& ConfigManager::GetDiceCollectionConfig() {
  return documents_->cachedDiceCollectionConfig.Get();
}
const wire::GemIslandConfig& ConfigManager::GetGemIslandConfig() {
  return documents_->cachedGemIslandConfig.Get();
}
const wire::ClubBadgeConfig& ConfigManager::GetClubBadgeConfig() {
  return documents_->cachedClubBadgeConfig.Get();
}
const wire::GiftConfig& ConfigManager::GetGiftConfig() {
  return documents_->cachedGiftConfig.Get();
}
const wire::VaultConfig& ConfigManager::GetVaultConfig() {
  return documents_->cachedVaultConfig.Get();
}
const wire::TokenBoostConfig& ConfigManager::GetTokenBoostStoreConfig() {
  return documents_->cachedDoublerStoreConfig.Get();
}
const wire::MagicRollConfig& ConfigManager::GetMagicRollConfig() {
  return documents_->cachedMagicRollConfig.Get();
}
const wire::ClubLeagueConfig& ConfigManager::GetClubLeagueConfig() {
  return documents_->cachedClubLeagueConfig.Get();
}
const wire::GameEndAdRewardConfig& ConfigManager::GetGameEndAdRewardConfig() {
  return documents_->cachedGameEndAdRewardConfig.Get();
}
const wire::NewbieConfig& ConfigManager::GetNewbieConfig() {
  return documents_->cachedNewbieConfig.Get();
}
const wire::MultipleAdsRewardConfig& ConfigManager::GetMultipleAdsRewardConfig() {
  return documents_->cachedMultipleAdRewardsConfig.Get();
}

void ConfigManager::UpdateSpinConfig(wire::Box<wire::SpinConfig> config) {
  // Raised after the change, so that hearers who call GetSpinConfig get the new one. The updaters
  // below raise nothing themselves; readers see the change when they next call the getter.
  if (documents_->cachedSpinConfig.Update(std::move(config))) Raise("spin-config-loaded");
}
void ConfigManager::UpdateAdRewardConfig(wire::Box<wire::AdRewardConfig> config) {
  documents_->cachedAdRewardConfig.Update(std::move(config));
}
void ConfigManager::UpdateDiceCollectionConfig(wire::Box<wire::DiceCollectionConfig> config) {
  documents_->cachedDiceCollectionConfig.Update(std::move(config));
}
void ConfigManager::UpdateGemIsandConfig(wire::Box<wire::GemIslandConfig> config) {
  documents_->cachedGemIslandConfig.Update(std::move(config));
}
void ConfigManager::UpdateClubBadgeConfig(wire::Box<wire::ClubBadgeConfig> config) {
  documents_->cachedClubBadgeConfig.Update(std::move(config));
}
void ConfigManager::UpdateGiftConfig(wire::Box<wire::GiftConfig> config) {
  documents_->cachedGiftConfig.Update(std::move(config));
}
void ConfigManager::UpdateVaultConfig(wire::Box<wire::VaultConfig> config) {
  documents_->cachedVaultConfig.Update(std::move(config));
}
void ConfigManager::UpdateChestBoosterStoreConfig(wire::Box<wire::TokenBoostConfig> config) {
  documents_->cachedDoublerStoreConfig.Update(std::move(config));
}
void ConfigManager::UpdateMagicRollConfig(wire::Box<wire::MagicRollConfig> config) {
  documents_->cachedMagicRollConfig.Update(std::move(config));
}
void ConfigManager::UpdateClubLeagueConfig(wire::Box<wire::ClubLeagueConfig> config) {
  documents_->cachedClubLeagueConfig.Update(std::move(config));
}
void ConfigManager::UpdateGameEndAdRewardConfig(wire::Box<wire::GameEndAdRewardConfig> config) {
  documents_->cachedGameEndAdRewardConfig.Update(std::move(config));
}
void ConfigManager::UpdateNewbieConfig(wire::Box<wire::NewbieConfig> config) {
  documents_->cachedNewbieConfig.Update(std::move(config));
}
// Replaces the document that GetMultipleAdsRewardConfig returns, despite the different name.
void ConfigManager::UpdatedAdsRewardConfig(wire::Box<wire::MultipleAdsRewardConfig> config) {
  documents_->cachedMultipleAdRewardsConfig.Update(std::move(config));
}

}  // namespace game
