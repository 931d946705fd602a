#include "account/config_manager.h"

#include <algorithm>
#include <cctype>
#include <map>

#include "account/device_manager.h"
#include "engine/resources.h"
#include "engine/settings.h"
#include "foundation/locale_manager.h"
#include "foundation/yr_time.h"
#include "wire/account/ad_rules.h"
#include "wire/account/configuration.h"
#include "wire/account/documents.h"
#include "wire/account/special_event.h"
#include "wire/account/stores.h"
#include "wire/competitions/big_bet.h"
#include "wire/competitions/gem_island.h"
#include "wire/competitions/lb_event.h"
#include "wire/competitions/league.h"
#include "wire/competitions/tournament.h"
#include "wire/economy/ad_reward.h"
#include "wire/economy/dice_cards.h"
#include "wire/economy/reward_config.h"
#include "wire/economy/vault_config.h"
#include "wire/json.h"
#include "wire/social/club_config.h"

namespace game {
namespace {

// The held document; read from the built-in copy when there is none. Empty without one.
template <class T>
T& Held(wire::Box<T>& held, const std::string& resource) {
  if (!held) wire::FromJson(resources::Read("Config/" + resource).value_or("{}"), held.Make());
  return *held;
}

template <class Map>
auto& EntryOrEmpty(const Map& map, std::string_view id) {
  static const typename std::remove_cvref_t<decltype(*map.begin()->second)> empty;
  const auto* entry = map.Get(id);
  return entry && *entry ? **entry : empty;
}

}  // namespace

struct ConfigManager::Documents {
  wire::Box<wire::SpinConfig> cachedSpinConfig;
  wire::Box<wire::TournamentConfig> cachedTournamentConfig;
  wire::Box<wire::SpecialEventConfig> cachedSpecialEventConfig;
  wire::Box<wire::LeagueConfig> cachedLeagueConfig;
  wire::Box<wire::AdRewardConfig> cachedAdRewardConfig;
  wire::Box<wire::DiceCollectionConfig> cachedDiceCollectionConfig;
  wire::Box<wire::GemIslandConfig> cachedGemIslandConfig;
  wire::Box<wire::ClubBadgeConfig> cachedClubBadgeConfig;
  wire::Box<wire::GiftConfig> cachedGiftConfig;
  wire::Box<wire::VaultConfig> cachedVaultConfig;
  wire::Box<wire::TokenBoostConfig> cachedDoublerStoreConfig;
  wire::Box<wire::MagicRollConfig> cachedMagicRollConfig;
  wire::Box<wire::ClubLeagueConfig> cachedClubLeagueConfig;
  wire::Box<wire::GameEndAdRewardConfig> cachedGameEndAdRewardConfig;
  wire::Box<wire::MultipleAdsRewardConfig> cachedMultipleAdRewardsConfig;
  wire::Box<wire::LevelConfig> cachedLevelConfig;
  wire::Box<wire::CountryConfig> cachedCountryConfig;
  wire::Box<wire::LanguageConfig> cachedLanguageConfig;
  wire::Box<wire::DiceConfig> cachedDiceConfig;
  wire::Box<wire::CurrencySymbol> currencySymbol;
  std::map<std::string, wire::Box<wire::StoreConfig>> cachedStoreConfigs;
  std::map<std::string, wire::Box<wire::ClubOfferStoreConfig>> cachedClubOfferStoreConfigs;
  TextMap countryMap;
  TextMap languageMap;
  LbEvents cachedLbEventConfig;
  SortedLbEvents cachedLbEventSorted;
  BigBets cachedBigBetConfig;
};

ConfigManager::ConfigManager() : documents_(std::make_unique<Documents>()) {}
ConfigManager::~ConfigManager() = default;

const wire::SpinConfig* ConfigManager::GetSpinConfig() {
  return documents_->cachedSpinConfig.get();
}
const wire::TournamentConfig* ConfigManager::GetTournamentConfig() {
  return &Held(documents_->cachedTournamentConfig, "tournament_config");
}
wire::SpecialEventConfig* ConfigManager::GetSpecialEventConfig() {
  return documents_->cachedSpecialEventConfig.get();
}
const wire::LeagueConfig& ConfigManager::GetLeagueConfig() {
  return Held(documents_->cachedLeagueConfig, "league_config");
}
const wire::AdRewardConfig& ConfigManager::GetAdRewardConfig() {
  return Held(documents_->cachedAdRewardConfig, "ad_reward_config");
}
const wire::DiceCollectionConfig& ConfigManager::GetDiceCollectionConfig() {
  return Held(documents_->cachedDiceCollectionConfig, "diceCollectionConfig");
}
const wire::GemIslandConfig& ConfigManager::GetGemIslandConfig() {
  return Held(documents_->cachedGemIslandConfig, "gem_island_config");
}
const wire::ClubBadgeConfig& ConfigManager::GetClubBadgeConfig() {
  return Held(documents_->cachedClubBadgeConfig, "club_badges");
}
const wire::GiftConfig& ConfigManager::GetGiftConfig() {
  return Held(documents_->cachedGiftConfig, "gift_config");
}
const wire::VaultConfig& ConfigManager::GetVaultConfig() {
  return Held(documents_->cachedVaultConfig, "vault_config");
}
const wire::TokenBoostConfig& ConfigManager::GetTokenBoostStoreConfig() {
  return Held(documents_->cachedDoublerStoreConfig, "chestbooster_config");
}
const wire::MagicRollConfig& ConfigManager::GetMagicRollConfig() {
  return Held(documents_->cachedMagicRollConfig, "magic_roll_config");
}
const wire::ClubLeagueConfig& ConfigManager::GetClubLeagueConfig() {
  return Held(documents_->cachedClubLeagueConfig, "club_league");
}
const wire::GameEndAdRewardConfig& ConfigManager::GetGameEndAdRewardConfig() {
  return Held(documents_->cachedGameEndAdRewardConfig, "gameend_adreward_config");
}
const wire::MultipleAdsRewardConfig& ConfigManager::GetMultipleAdsRewardConfig() {
  return Held(documents_->cachedMultipleAdRewardsConfig, "multi_ads_reward_config");
}

void ConfigManager::UpdateSpinConfig(wire::Box<wire::SpinConfig> config) {
  documents_->cachedSpinConfig = std::move(config);
}
void ConfigManager::UpdateTournamentConfig(wire::Box<wire::TournamentConfig> config) {
  documents_->cachedTournamentConfig = std::move(config);
}
void ConfigManager::UpdateSpecialEventConfig(wire::Box<wire::SpecialEventConfig> config) {
  documents_->cachedSpecialEventConfig = std::move(config);
}
void ConfigManager::UpdateLeagueConfig(wire::Box<wire::LeagueConfig> config) {
  documents_->cachedLeagueConfig = std::move(config);
}
void ConfigManager::UpdateAdRewardConfig(wire::Box<wire::AdRewardConfig> config) {
  documents_->cachedAdRewardConfig = std::move(config);
}
void ConfigManager::UpdateDiceCollectionConfig(wire::Box<wire::DiceCollectionConfig> config) {
  documents_->cachedDiceCollectionConfig = std::move(config);
}
void ConfigManager::UpdateGemIsandConfig(wire::Box<wire::GemIslandConfig> config) {
  documents_->cachedGemIslandConfig = std::move(config);
}
void ConfigManager::UpdateClubBadgeConfig(wire::Box<wire::ClubBadgeConfig> config) {
  documents_->cachedClubBadgeConfig = std::move(config);
}
void ConfigManager::UpdateGiftConfig(wire::Box<wire::GiftConfig> config) {
  documents_->cachedGiftConfig = std::move(config);
}
void ConfigManager::UpdateVaultConfig(wire::Box<wire::VaultConfig> config) {
  documents_->cachedVaultConfig = std::move(config);
}
void ConfigManager::UpdateChestBoosterStoreConfig(wire::Box<wire::TokenBoostConfig> config) {
  documents_->cachedDoublerStoreConfig = std::move(config);
}
void ConfigManager::UpdateMagicRollConfig(wire::Box<wire::MagicRollConfig> config) {
  documents_->cachedMagicRollConfig = std::move(config);
}
void ConfigManager::UpdateClubLeagueConfig(wire::Box<wire::ClubLeagueConfig> config) {
  documents_->cachedClubLeagueConfig = std::move(config);
}
void ConfigManager::UpdateGameEndAdRewardConfig(wire::Box<wire::GameEndAdRewardConfig> config) {
  documents_->cachedGameEndAdRewardConfig = std::move(config);
}
void ConfigManager::UpdatedAdsRewardConfig(wire::Box<wire::MultipleAdsRewardConfig> config) {
  documents_->cachedMultipleAdRewardsConfig = std::move(config);
}

void ConfigManager::RemoveSpecialEvent(const std::string& id) {
  if (documents_->cachedSpecialEventConfig) documents_->cachedSpecialEventConfig->events.erase(id);
}
void ConfigManager::RemoveSpecialEventConfig() { documents_->cachedSpecialEventConfig = nullptr; }

const char* ConfigManager::GetConfVersionKey(wire::ConfigType type) {
  static constexpr const char* kKeys[] = {nullptr,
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
  auto index = static_cast<size_t>(type);
  return index < std::size(kKeys) ? kKeys[index] : nullptr;
}

const wire::LevelConfig& ConfigManager::GetLevelConfig() {
  return Held(documents_->cachedLevelConfig, "levelling");
}
const wire::CountryConfig& ConfigManager::GetCountryConfig() {
  return Held(documents_->cachedCountryConfig, "country");
}
const wire::LanguageConfig& ConfigManager::GetLanguageConfig() {
  return Held(documents_->cachedLanguageConfig, "language");
}
const wire::DiceConfig& ConfigManager::GetDiceConfig() {
  return Held(documents_->cachedDiceConfig, "dice");
}
const wire::StoreConfig& ConfigManager::GetStoreConfig(const std::string& name) {
  return Held(documents_->cachedStoreConfigs[name], name);
}
const wire::ClubOfferStoreConfig& ConfigManager::GetClubOfferConfig(const std::string& name) {
  return Held(documents_->cachedClubOfferStoreConfigs[name], name);
}
const ConfigManager::TextMap& ConfigManager::GetCountryMap() {
  auto& names = documents_->countryMap;
  if (names.empty()) {
    for (const auto& country : GetCountryConfig().countries) names[country.code] = country.name;
  }
  return names;
}
const ConfigManager::TextMap& ConfigManager::GetLanguageMap() {
  auto& names = documents_->languageMap;
  if (names.empty()) {
    for (const auto& one : GetLanguageConfig().languages) names[one.code] = one.nativeName;
  }
  return names;
}
const ConfigManager::TextMap& ConfigManager::GetCurrencySymbolMap() {
  return Held(documents_->currencySymbol, "curr_symbol").currSymbol;
}

int ConfigManager::GetLevelForXp(int64_t xp) {
  const auto& levels = GetLevelConfig().levels;
  int64_t end = 0;
  int level = 1;
  for (const wire::Level& each : levels) {
    end += each.max;
    if (xp < end) return level;
    ++level;
  }
  return static_cast<int>(levels.size());
}
int ConfigManager::GetMaxXpForLevel(int level) {
  const auto& levels = GetLevelConfig().levels;
  int count = static_cast<int>(levels.size());
  if (level > 0) count = std::min(count, level);
  int end = 0;
  for (int i = 0; i < count; ++i) end += levels[i].max;
  return end;
}
int ConfigManager::GetMinXpForLevel(int level) {
  return level <= 1 ? 0 : GetMaxXpForLevel(level - 1);
}

std::string ConfigManager::GetSignForLevel(int level) {
  const auto& levels = GetLevelConfig().levels;
  auto* locale = LocaleManager::Instance();
  if (!locale || levels.empty()) return {};
  const std::string& sign = levels[std::clamp<int>(level, 1, int(levels.size())) - 1].sign;
  size_t dash = sign.find(" - ");
  std::string title = locale->GetLocaleString(sign.substr(0, dash));
  return dash == sign.npos ? title : title + sign.substr(dash);
}

int64_t ConfigManager::GetStoreGrant(const std::string& store, std::string_view pkgId) {
  for (const wire::StoreOption& option : GetStoreConfig(store).options) {
    if (option.pkgId == pkgId) return option.grant;
  }
  return 0;
}
const wire::Gift& ConfigManager::GetGiftById(std::string_view giftId) {
  return EntryOrEmpty(GetGiftConfig().gifts, giftId);
}
const wire::NewDice& ConfigManager::GetDiceCollectionInfo(std::string_view id) {
  const wire::DiceCollectionConfig& config = GetDiceCollectionConfig();
  for (const auto* dices : {&config.basicDices, &config.craftDices}) {
    if (dices->contains(id)) return EntryOrEmpty(*dices, id);
  }
  return EntryOrEmpty(config.specialDices, id);
}
const wire::DiceInfo& ConfigManager::GetDiceInfoById(std::string_view id) {
  static const wire::DiceInfo empty;
  const auto& dices = GetDiceConfig().dices;
  auto found = std::ranges::find_if(dices, [&](const auto& dice) { return dice.id == id; });
  return found == dices.end() ? empty : *found;
}
std::string ConfigManager::GetCountryNameByCode(std::string_view countryCode) {
  const wire::Text* name = countryCode.empty() ? nullptr : GetCountryMap().Get(countryCode);
  if (name) return *name;
  auto* locale = LocaleManager::Instance();
  return locale ? locale->GetLocaleString("GLOBAL") : "GLOBAL";
}

void ConfigManager::UpdateLbEventConfig(LbEvents config) {
  documents_->cachedLbEventConfig = std::move(config);
  documents_->cachedLbEventSorted.clear();
  for (auto& [id, event] : documents_->cachedLbEventConfig) {
    if (event) documents_->cachedLbEventSorted.emplace_back(id, event.get());
  }
}
ConfigManager::LbEvents& ConfigManager::GetLbEventConfig() {
  return documents_->cachedLbEventConfig;
}
const ConfigManager::SortedLbEvents& ConfigManager::GetSortedLbEvent() {
  return documents_->cachedLbEventSorted;
}
void ConfigManager::RemoveLbEvent(const std::string& lbEventId) {
  std::erase_if(documents_->cachedLbEventSorted,
                [&](const auto& entry) { return entry.first == lbEventId; });
  documents_->cachedLbEventConfig.erase(lbEventId);
}
void ConfigManager::RemoveLbEventConfig() {
  documents_->cachedLbEventSorted.clear();
  documents_->cachedLbEventConfig.SetNull();
}
void ConfigManager::UpdateBigBetConfig(BigBets config) {
  documents_->cachedBigBetConfig = std::move(config);
}
ConfigManager::BigBets& ConfigManager::GetBigBetConfig() { return documents_->cachedBigBetConfig; }

std::string ConfigManager::GetSocialPageLink() {
  auto* device = DeviceManager::Instance();
  bool ludo = !device || device->gameType == wire::GameType::Ludo;
  return settings::Get(ludo ? "social_page_ludo" : "social_page_vesko");
}
std::string ConfigManager::GetInstaPageLink() { return settings::Get("photo_page"); }
std::string ConfigManager::GetTwitterLink() { return settings::Get("micro_blog_page"); }

}  // namespace game
