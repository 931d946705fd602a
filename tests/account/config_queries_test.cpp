/*
 * Puts questions to ConfigManager for a logged-in player. Levels, titles, stores, gifts and
 * countries are answered from the documents at hand, and unknown keys must give an empty or
 * default entry. Leaderboard events and big bets are handed in by the tests with durations in
 * seconds, which the manager turns into points in time and sorts.
 */
#include <gmock/gmock.h>

#include "account/config_manager.h"
#include "engine/settings.h"
#include "foundation/locale_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "foundation/yr_time.h"
#include "tests/support/game/player.h"
#include "wire/account/documents.h"
#include "wire/competitions/big_bet.h"
#include "wire/competitions/lb_event.h"
#include "wire/economy/dice_cards.h"
#include "wire/economy/reward_config.h"
#include "wire/economy/stores.h"

namespace game {
namespace {

class ConfigQueriesTest : public LoggedIn {
 protected:
  ConfigManager& configs = *ConfigManager::Instance();
};

TEST_F(ConfigQueriesTest, TheEndOfALevelBelongsToTheNext) {
  // Taken from the document, so the checks hold for any number of levels above ten.
  const int last = static_cast<int>(configs.GetLevelConfig().levels.size());
  ASSERT_GT(last, 10);
  EXPECT_EQ(configs.GetLevelForXp(-5), 1);
  EXPECT_EQ(configs.GetLevelForXp(0), 1);
  for (int level = 1; level <= last; ++level) {
    int end = configs.GetMaxXpForLevel(level);
    EXPECT_EQ(configs.GetLevelForXp(configs.GetMinXpForLevel(level)), level);
    EXPECT_EQ(configs.GetLevelForXp(end - 1), level);
    // A level includes its minimum and excludes its maximum, so the end already counts for the
    // next one; the last level has no next and keeps it.
    EXPECT_EQ(configs.GetLevelForXp(end), std::min(level + 1, last));
  }
  // This is beyond 32 bits. Cut down to an int it would be 0 and give level 1.
  EXPECT_EQ(configs.GetLevelForXp(int64_t(1) << 40), last);
  EXPECT_EQ(configs.GetMaxXpForLevel(0), configs.GetMaxXpForLevel(last));
  EXPECT_EQ(configs.GetMinXpForLevel(1), 0);
}

TEST_F(ConfigQueriesTest, TitlesOfLevelsFollowTheLanguage) {
  EXPECT_EQ(configs.GetSignForLevel(2), "NEWCOMER - II");
  EXPECT_EQ(configs.GetSignForLevel(0), configs.GetSignForLevel(1));
  // Numbers past the last level share its title, just as 0 shares that of level 1.
  EXPECT_EQ(configs.GetSignForLevel(100'000), configs.GetSignForLevel(1'000));
  LocaleManager::Instance()->UpdateCurrLang("es");
  std::string spanish = configs.GetSignForLevel(2);
  EXPECT_NE(spanish, "NEWCOMER - II");
  // Only the word is translated; the numeral stays as it is.
  EXPECT_THAT(spanish, testing::EndsWith(" - II"));
}

TEST_F(ConfigQueriesTest, UnknownEntriesAreEmpty) {
  EXPECT_EQ(configs.GetStoreGrant("gold_store", "coins_2"), 25'000);
  EXPECT_EQ(configs.GetStoreGrant("gold_store", "gems_2"), 0);
  // A name that looks like a path is an unknown store like any other and yields no options.
  for (const char* name : {"", "no_store", "../config/gold_store", "/etc/passwd"}) {
    EXPECT_TRUE(configs.GetStoreConfig(name).options.empty()) << name;
    EXPECT_TRUE(configs.GetClubOfferConfig(name).options.empty()) << name;
  }
  EXPECT_FALSE(configs.GetClubOfferConfig("club_offer_store").options.empty());
  EXPECT_EQ(configs.GetGiftById("2").name, "rose");
  EXPECT_TRUE(configs.GetGiftById("none").name.empty());
  EXPECT_EQ(configs.GetDiceInfoById("1").name, "Oak");
  // The answer for an unknown id is an entry with null fields, so callers test a field and not a
  // pointer.
  EXPECT_TRUE(configs.GetDiceInfoById("none").id.IsNull());
  EXPECT_EQ(configs.GetDiceCollectionInfo("1").diceName, "DICE_OAK");
  EXPECT_TRUE(configs.GetDiceCollectionInfo("none").diceName.IsNull());
  EXPECT_EQ(configs.GetCountryNameByCode("NL"), "Netherlands");
  EXPECT_EQ(configs.GetCountryNameByCode(""), "Global");
  EXPECT_EQ(configs.GetCountryNameByCode("??"), "Global");
  EXPECT_EQ(*configs.GetLanguageMap().Get("NL"), "Nederlands");
  EXPECT_EQ(*configs.GetCurrencySymbolMap().Get("BRL"), "R$");
}

// Both values are seconds counted from now, so 0 for the start means that the event is running.
wire::LbEvent Event(float untilStart, float untilEntryEnds) {
  wire::LbEvent event;
  event.time = wire::LbTime{.startDuration = untilStart, .entryDuration = untilEntryEnds};
  return event;
}

TEST_F(ConfigQueriesTest, LeaderboardEventsThatRunComeFirst) {
  configs.UpdateLbEventConfig({{"later", Event(90, 1)},
                               {"long", Event(0, 50)},
                               {"null", nullptr},
                               {"timeless", wire::LbEvent()},
                               {"soon", Event(10, 99)},
                               {"short", Event(0, 20)}});
  auto order = [&] {
    std::string ids;
    for (const auto& [id, event] : configs.GetSortedLbEvent()) ids += id + " ";
    return ids;
  };
  // First the event without a time, then the running ones by the end of entry, 20 before 50, then
  // the coming ones by their start, 10 before 90. The null entry is gone.
  EXPECT_EQ(order(), "timeless short long soon later ");
  // Index 3 is "soon", whose 10 and 99 seconds have become points in time; the tolerance leaves
  // room for the clock moving on.
  const wire::LbTime& time = *configs.GetSortedLbEvent()[3].second->time;
  EXPECT_NEAR(YRTime::SecondsUntil(time.startTime), 10, 0.01);
  EXPECT_NEAR(YRTime::SecondsUntil(time.entryTime), 99, 0.01);

  configs.RemoveLbEvent("short");
  configs.RemoveLbEvent("unknown");
  EXPECT_EQ(order(), "timeless long soon later ");
  EXPECT_FALSE(configs.GetLbEventConfig().contains("short"));
  configs.RemoveLbEventConfig();
  EXPECT_EQ(order(), "");
  EXPECT_TRUE(configs.GetLbEventConfig().IsNull());
}

wire::BigBetInfo Tier(const char* id, float untilStart, float untilEnd) {
  return {.id = id,
          .time = wire::BigBetTime{.startDuration = untilStart, .playDuration = untilEnd}};
}

TEST_F(ConfigQueriesTest, BigBetsAreInTheOrderOfTheirStart) {
  configs.UpdateBigBetConfig({});
  // An empty list that comes before any other leaves the config null, while the one at the end of
  // this test leaves it empty but not null.
  EXPECT_TRUE(configs.GetBigBetConfig().IsNull());

  YRPlayerPrefs::SetBool(Prefs::BigBetGame, true);
  configs.UpdateBigBetConfig({Tier("c", 60, 90), Tier("b", 0, 90), nullptr, Tier("a", 0, 30)});
  ASSERT_EQ(configs.GetBigBetConfig().size(), 3u);
  // Both "a" and "b" have started, so the earlier end decides, 30 before 90.
  EXPECT_EQ(configs.GetBigBetConfig()[0]->id, "a");
  EXPECT_EQ(configs.GetBigBetConfig()[2]->id, "c");
  EXPECT_NEAR(YRTime::SecondsUntil(configs.GetBigBetConfig()[2]->time->startTime), 60, 0.01);
  EXPECT_TRUE(YRPlayerPrefs::GetBool(Prefs::BigBetGame));

  configs.UpdateBigBetConfig({Tier("c", 60, 90), Tier("over", 0, 0)});
  // One starts in 60 seconds and the other ends at 0, so the flag set above is cleared.
  EXPECT_FALSE(YRPlayerPrefs::GetBool(Prefs::BigBetGame)) << "none is open";
  configs.UpdateBigBetConfig({});
  EXPECT_TRUE(configs.GetBigBetConfig().empty());
  EXPECT_FALSE(configs.GetBigBetConfig().IsNull());
}

}  // namespace
}  // namespace game
