/*
 * Holds the state behind ConfigManager in one struct, which config_manager.cpp and
 * config_queries.cpp share. The server's documents are ServerDocument members with a common cache;
 * the built-in ones start empty and are filled when they are first asked for; the rest lives in
 * memory and is replaced by updates. Some members are derived from others and have to be renewed
 * along with them.
 */
#pragma once

#include <map>
#include <string>

#include "account/server_document.h"
#include "wire/account/ad_rules.h"
#include "wire/account/configuration.h"
#include "wire/account/documents.h"
#include "wire/competitions/big_bet.h"
#include "wire/competitions/lb_event.h"
#include "wire/competitions/league.h"
#include "wire/competitions/special_event.h"
#include "wire/competitions/tournament.h"
#include "wire/economy/ad_reward.h"
#include "wire/economy/dice_cards.h"
#include "wire/economy/gem_island.h"
#include "wire/economy/offers.h"
#include "wire/economy/reward_config.h"
#include "wire/economy/stores.h"
#include "wire/economy/vault_config.h"
#include "wire/social/club_config.h"

// Only for ConfigManager itself.
namespace game {

// All documents in memory.
struct ConfigManager::Documents {
  template <class T>
  using Server = ServerDocument<T>;
  using Type = wire::ConfigType;

  // Has to stand before the documents, because members are built in the order of declaration and
  // their initializers use it.
  ConfigCache cache;

  // --- From the server. Some are written before an update returns. ---
  Server<wire::SpinConfig> cachedSpinConfig{cache, Type::Spin, "spin_config", nullptr};
  // CalculateLeagueReward writes leagueRankReward into this document, so read it through
  // GetLeagueConfig, which sees to that on loading.
  Server<wire::LeagueConfig> cachedLeagueConfig{cache, Type::League, "league_config",
                                                "league_config", DocumentWriting::kAtOnce};
  Server<wire::AdRewardConfig> cachedAdRewardConfig{cache, Type::AdReward, "ad_reward_config",
                                                    "ad_reward_config"};
  // The two names of a document need not match, so neither can be worked out from the other.
  Server<wire::DiceCollectionConfig> cachedDiceCollectionConfig{
      cache, Type::DiceCollection, "dice_collection_config", "diceCollectionConfig",
      DocumentWriting::kAtOnce};
  Server<wire::TournamentConfig> cachedTournamentConfig{
      cache, Type::Tournament, "tournament_config", "tournament_config", DocumentWriting::kAtOnce};
  Server<wire::GemIslandConfig> cachedGemIslandConfig{cache, Type::GemIsland, "gem_island_config",
                                                      "gem_island_config"};
  Server<wire::ClubBadgeConfig> cachedClubBadgeConfig{cache, Type::ClubBadges, "club_badge_config",
                                                      "club_badges", DocumentWriting::kAtOnce};
  Server<wire::GiftConfig> cachedGiftConfig{cache, Type::Gift, "gift_config", "gift_config"};
  Server<wire::VaultConfig> cachedVaultConfig{cache, Type::Vault, "vault_config", "vault_config"};
  // One document under several names: GetTokenBoostStoreConfig reads it and
  // UpdateChestBoosterStoreConfig replaces it.
  Server<wire::TokenBoostConfig> cachedDoublerStoreConfig{
      cache, Type::TokenBoostStore, "chestbooster_config", "chestbooster_config"};
  Server<wire::MagicRollConfig> cachedMagicRollConfig{cache, Type::MagicRoll, "magic_roll_config",
                                                      "magic_roll_config"};
  Server<wire::ClubLeagueConfig> cachedClubLeagueConfig{
      cache, Type::ClubLeague, "club_league_config", "club_league", DocumentWriting::kAtOnce};
  Server<wire::GameEndAdRewardConfig> cachedGameEndAdRewardConfig{
      cache, Type::GameEndAdRewardConfig, "gameend_adreward_config", "gameend_adreward_config"};
  Server<wire::NewbieConfig> cachedNewbieConfig{cache, Type::Newbie, "newbie_offer_config",
                                                "newbie_offer_config"};
  // Read through Find, like the spin config, so callers must be ready for null.
  Server<wire::SpecialEventConfig> cachedSpecialEventConfig{cache, Type::SpecialEventConfig,
                                                            "special_event_config", nullptr};
  Server<wire::MultipleAdsRewardConfig> cachedMultipleAdRewardsConfig{
      cache, Type::MultipleAdsRewardConfig, "multi_ads_reward_config", "multi_ads_reward_config"};

  // --- Built in ---
  wire::Box<wire::LevelConfig> cachedLevelConfig;
  wire::Box<wire::CountryConfig> cachedCountryConfig;
  wire::Box<wire::LanguageConfig> cachedLanguageConfig;
  wire::Box<wire::DiceConfig> cachedDiceConfig;
  wire::Box<wire::CurrencySymbol> currencySymbol;
  // One entry for each accepted name that has been asked for, even when there is no document
  // behind it.
  std::map<std::string, wire::Box<wire::StoreConfig>> cachedStoreConfigs;
  std::map<std::string, wire::Box<wire::ClubOfferStoreConfig>> cachedClubOfferStoreConfigs;
  // Built from cachedCountryConfig on first use; empty means not built yet. languageMap depends on
  // cachedLanguageConfig in the same way.
  TextMap countryMap;
  TextMap languageMap;

  // --- In memory only ---
  LbEvents cachedLbEventConfig;
  // Points to the events that cachedLbEventConfig owns, so the two must change together.
  SortedLbEvents cachedLbEventSorted;
  BigBets cachedBigBetConfig;
};

}  // namespace game
