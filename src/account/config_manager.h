#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "foundation/singleton.h"
#include "wire/types.h"

namespace wire {
struct AdRewardConfig;
struct BigBetInfo;
struct ClubBadgeConfig;
struct ClubLeagueConfig;
struct ClubOfferStoreConfig;
struct CountryConfig;
struct DiceCollectionConfig;
struct DiceConfig;
struct DiceInfo;
struct GameEndAdRewardConfig;
struct GemIslandConfig;
struct Gift;
struct GiftConfig;
struct LanguageConfig;
struct LbEvent;
struct LeagueConfig;
struct LevelConfig;
struct MagicRollConfig;
struct MultipleAdsRewardConfig;
struct NewbieConfig;
struct NewDice;
struct SpecialEventConfig;
struct SpinConfig;
struct StoreConfig;
struct TokenBoostConfig;
struct TournamentConfig;
struct VaultConfig;
enum class ConfigType : int32_t;
}  // namespace wire

namespace game {

// The documents that say how the game is set up: from the server, else from the copy on the phone,
// else built in.
//
// What a getter returns is valid until the document's next update, so use it at once.
class ConfigManager : public Singleton<ConfigManager> {
 public:
  using LbEvents = wire::OrderedMap<wire::Text, wire::Box<wire::LbEvent>>;
  using SortedLbEvents = std::vector<std::pair<std::string, wire::LbEvent*>>;
  using BigBets = wire::List<wire::Box<wire::BigBetInfo>>;
  using TextMap = wire::OrderedMap<wire::Text, wire::Text>;

  ConfigManager();
  ~ConfigManager() override;

  // --- Documents that the server replaces. An update with null forgets the copy in memory. ---
  // None before the first one has arrived, like the special events and the tournaments.
  const wire::SpinConfig* GetSpinConfig();
  const wire::TournamentConfig* GetTournamentConfig();
  wire::SpecialEventConfig* GetSpecialEventConfig();
  const wire::LeagueConfig& GetLeagueConfig();
  const wire::AdRewardConfig& GetAdRewardConfig();
  const wire::DiceCollectionConfig& GetDiceCollectionConfig();
  const wire::GemIslandConfig& GetGemIslandConfig();
  const wire::ClubBadgeConfig& GetClubBadgeConfig();
  const wire::GiftConfig& GetGiftConfig();
  const wire::VaultConfig& GetVaultConfig();
  const wire::TokenBoostConfig& GetTokenBoostStoreConfig();
  const wire::MagicRollConfig& GetMagicRollConfig();
  const wire::ClubLeagueConfig& GetClubLeagueConfig();
  const wire::GameEndAdRewardConfig& GetGameEndAdRewardConfig();
  const wire::NewbieConfig& GetNewbieConfig();
  const wire::MultipleAdsRewardConfig& GetMultipleAdsRewardConfig();

  void UpdateSpinConfig(wire::Box<wire::SpinConfig> config);
  void UpdateTournamentConfig(wire::Box<wire::TournamentConfig> config);
  void UpdateSpecialEventConfig(wire::Box<wire::SpecialEventConfig> config);
  void UpdateLeagueConfig(wire::Box<wire::LeagueConfig> config);
  void UpdateAdRewardConfig(wire::Box<wire::AdRewardConfig> config);
  void UpdateDiceCollectionConfig(wire::Box<wire::DiceCollectionConfig> config);
  void UpdateGemIsandConfig(wire::Box<wire::GemIslandConfig> config);
  void UpdateClubBadgeConfig(wire::Box<wire::ClubBadgeConfig> config);
  void UpdateGiftConfig(wire::Box<wire::GiftConfig> config);
  void UpdateVaultConfig(wire::Box<wire::VaultConfig> config);
  void UpdateChestBoosterStoreConfig(wire::Box<wire::TokenBoostConfig> config);
  void UpdateMagicRollConfig(wire::Box<wire::MagicRollConfig> config);
  void UpdateClubLeagueConfig(wire::Box<wire::ClubLeagueConfig> config);
  void UpdateGameEndAdRewardConfig(wire::Box<wire::GameEndAdRewardConfig> config);
  void UpdateNewbieConfig(wire::Box<wire::NewbieConfig> config);
  void UpdatedAdsRewardConfig(wire::Box<wire::MultipleAdsRewardConfig> config);

  void RemoveSpecialEvent(const std::string& id);
  void RemoveSpecialEventConfig();
  // Under which key the settings keep a document's version; none for an unknown document.
  static const char* GetConfVersionKey(wire::ConfigType type);
  // The documents outlive a login.
  void Reload() {}

  // --- Built-in documents ---
  const wire::LevelConfig& GetLevelConfig();
  const wire::CountryConfig& GetCountryConfig();
  const wire::LanguageConfig& GetLanguageConfig();
  const wire::DiceConfig& GetDiceConfig();
  // The packs of a store ("gold_store"); empty when there is no such store.
  const wire::StoreConfig& GetStoreConfig(const std::string& name);
  const wire::ClubOfferStoreConfig& GetClubOfferConfig(const std::string& name);
  const TextMap& GetCountryMap();         // names by code
  const TextMap& GetLanguageMap();        // native names by code
  const TextMap& GetCurrencySymbolMap();  // by currency code

  // --- Levels count from 1 ---
  int GetLevelForXp(int64_t xp);
  // Where a level ends and begins.
  int GetMaxXpForLevel(int level);
  int GetMinXpForLevel(int level);
  // The title that a player of this level bears.
  std::string GetSignForLevel(int level);

  // --- Single entries. An unknown id gives an empty record. ---
  int64_t GetStoreGrant(const std::string& store, std::string_view pkgId);
  const wire::Gift& GetGiftById(std::string_view giftId);
  const wire::NewDice& GetDiceCollectionInfo(std::string_view id);
  const wire::DiceInfo& GetDiceInfoById(std::string_view id);
  std::string GetCountryNameByCode(std::string_view countryCode);

  // --- Leaderboard events and big bets, as the server sent them last. Their clocks run on. ---
  void UpdateLbEventConfig(LbEvents config);
  LbEvents& GetLbEventConfig();
  // Running ones first, then by time.
  const SortedLbEvents& GetSortedLbEvent();
  void RemoveLbEvent(const std::string& lbEventId);
  void RemoveLbEventConfig();
  void UpdateBigBetConfig(BigBets config);
  BigBets& GetBigBetConfig();

  // --- The game's pages on social networks ---
  std::string GetSocialPageLink();
  std::string GetInstaPageLink();

 private:
  // What each rank of each league receives.
  void CalculateLeagueReward();

  struct Documents;
  const std::unique_ptr<Documents> documents_;
};

}  // namespace game
