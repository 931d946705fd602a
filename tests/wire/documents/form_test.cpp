/*
 * Reads each document into its record, writes it again and compares the result with the original
 * text. Since spaces and line breaks in the files are free, WithoutLayout takes them out first.
 * What is left must agree character for character, so a missing, misspelt or misplaced key shows
 * as a difference.
 */
#include "tests/wire/documents/document.h"
#include "wire/account/records.h"
#include "wire/competitions/records.h"
#include "wire/economy/records.h"
#include "wire/social/records.h"

namespace wire {
namespace {

// Drops spaces and line feeds outside quoted texts and keeps them inside: {"a": "b c"} becomes
// {"a":"b c"}. Tabs and carriage returns stay, so a document that uses them would fail.
std::string WithoutLayout(const std::string& json) {
  std::string compact;
  bool quoted = false;
  for (size_t i = 0; i < json.size(); ++i) {
    if (!quoted && (json[i] == ' ' || json[i] == '\n')) continue;
    compact += json[i];
    // The character after a backslash is copied unseen; otherwise an escaped quote would end the
    // text too early and the spaces after it would be lost.
    if (json[i] == '\\') {
      compact += json[++i];
    } else if (json[i] == '"') {
      quoted = !quoted;
    }
  }
  return compact;
}

// Reading skips keys it does not know and tolerates missing ones, so a misspelt key shows only when
// the document is written again.
template <class T>
void ExpectForm(std::initializer_list<const char*> names) {
  for (const char* name : names) {
    // Key order and the form of numbers count as well, not just which members there are.
    EXPECT_EQ(ToJson(ReadDocument<T>(name)), WithoutLayout(DocumentText(name))) << name;
  }
}

// Several stores share one record, so they are listed together; the others have a document each.
TEST(Documents, HaveExactlyTheMembersOfTheirRecords) {
  ExpectForm<LevelConfig>({"levelling"});
  ExpectForm<AvatarsList>({"avatars"});
  ExpectForm<LocaleConfig>({"locale"});
  ExpectForm<CountryConfig>({"country"});
  ExpectForm<LanguageConfig>({"language"});
  ExpectForm<QuestConfig>({"quests"});
  ExpectForm<DiceConfig>({"dice"});
  ExpectForm<DiceCollectionConfig>({"diceCollectionConfig"});
  ExpectForm<StoreConfig>({"gold_store", "gem_store", "boost_store", "chest_store", "card_store",
                           "vault_store", "big_bet_store", "ramadan_store", "gold_store_exp_1",
                           "gem_store_exp_1", "newbie_store", "xmas_store", "new_year_store"});
  ExpectForm<ClubOfferStoreConfig>({"club_offer_store"});
  ExpectForm<NewbieConfig>({"newbie_offer_config"});
  ExpectForm<MultipleAdsRewardConfig>({"multi_ads_reward_config"});
  ExpectForm<AdRewardConfig>({"ad_reward_config"});
  ExpectForm<GameEndAdRewardConfig>({"gameend_adreward_config"});
  ExpectForm<GiftConfig>({"gift_config"});
  ExpectForm<MagicRollConfig>({"magic_roll_config"});
  ExpectForm<VaultConfig>({"vault_config"});
  ExpectForm<TokenBoostConfig>({"chestbooster_config"});
  ExpectForm<CurrencySymbol>({"curr_symbol"});
  ExpectForm<LeagueConfig>({"league_config"});
  ExpectForm<TournamentConfig>({"tournament_config"});
  ExpectForm<GemIslandConfig>({"gem_island_config"});
  ExpectForm<ClubBadgeConfig>({"club_badges"});
  ExpectForm<ClubLeagueConfig>({"club_league"});
}

}  // namespace
}  // namespace wire
