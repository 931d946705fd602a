/*
 * Connects the payload code of each configuration document to the ConfigManager method that takes
 * it. Most rows go through Store, which passes the decoded document on unchanged. Dice collections
 * and tournaments have handlers of their own because they also touch the player's data.
 */
#include "account/answer_dispatch.h"
#include "account/config_manager.h"
#include "account/ready_dices.h"
#include "account/user_manager.h"
#include "wire/account/ad_rules.h"
#include "wire/competitions/league.h"
#include "wire/economy/ad_reward.h"
#include "wire/economy/dice_cards.h"
#include "wire/economy/reward_config.h"
#include "wire/economy/vault_config.h"
#include "wire/social/club_config.h"

// New versions of the documents that say how the game is set up.
namespace game {
namespace {

// The method is a template argument because AnswerHandler holds a bare function pointer, which
// can't carry a choice made at run time. Taking a Box means that a null payload is passed on as
// well.
template <class Config, void (ConfigManager::*Update)(wire::Box<Config>)>
void Store(wire::Box<Config> config) {
  (The<ConfigManager>().*Update)(std::move(config));
}

// The faces that the player holds may be enough now, or no longer.
void OnDiceCollection(wire::Box<wire::DiceCollectionConfig> config) {
  // Stored first, so the new document is kept even if CurrentUser then finds no player and ends
  // the handler.
  The<ConfigManager>().UpdateDiceCollectionConfig(std::move(config));
  FindReadyDices(CurrentUser());
}

// Without rewards there are no tournaments for this player.
void OnTournaments(const wire::TournamentConfig& config) {
  // An empty list switches tournaments off but leaves the earlier document in the ConfigManager.
  bool enabled = !config.tournamentRewards.empty();
  auto& users = The<UserManager>();
  // The document may come while there is no player; then only the flag is skipped.
  if (users.userData) users.userData->tournamentEnabled = enabled;
  if (enabled) The<ConfigManager>().UpdateTournamentConfig(config);
}

const AnswerHandlers configurationAnswers = {
    {"SC", Decoded<Store<wire::SpinConfig, &ConfigManager::UpdateSpinConfig>>},
    {"LC", Decoded<Store<wire::LeagueConfig, &ConfigManager::UpdateLeagueConfig>>},
    {"AC", Decoded<Store<wire::AdRewardConfig, &ConfigManager::UpdateAdRewardConfig>>},
    {"DCC", Decoded<OnDiceCollection>},
    {"TC", Decoded<OnTournaments>},
    {"GIC", Decoded<Store<wire::GemIslandConfig, &ConfigManager::UpdateGemIsandConfig>>},
    {"CBC", Decoded<Store<wire::ClubBadgeConfig, &ConfigManager::UpdateClubBadgeConfig>>},
    {"GFC", Decoded<Store<wire::GiftConfig, &ConfigManager::UpdateGiftConfig>>},
    {"VC", Decoded<Store<wire::VaultConfig, &ConfigManager::UpdateVaultConfig>>},
    {"CBSC", Decoded<Store<wire::TokenBoostConfig, &ConfigManager::UpdateChestBoosterStoreConfig>>},
    {"MRC", Decoded<Store<wire::MagicRollConfig, &ConfigManager::UpdateMagicRollConfig>>},
    {"CLC", Decoded<Store<wire::ClubLeagueConfig, &ConfigManager::UpdateClubLeagueConfig>>},
    {"GEARC",
     Decoded<Store<wire::GameEndAdRewardConfig, &ConfigManager::UpdateGameEndAdRewardConfig>>},
    {"MADRC",
     Decoded<Store<wire::MultipleAdsRewardConfig, &ConfigManager::UpdatedAdsRewardConfig>>},
};

}  // namespace
}  // namespace game
