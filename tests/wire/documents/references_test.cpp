/*
 * Checks what the form of a document cannot show: that names, tags, pictures and ids in one
 * document exist where they are looked up, and that numbers make sense together. Each test reads
 * its documents afresh and walks through them, with ExpectTag and UniqueTexts for the questions
 * that come up again and again. Most rules are reported one by one with the entry concerned. Where
 * a later line would follow a missing entry, an ASSERT stops the test first.
 */
#include <algorithm>
#include <filesystem>
#include <map>

#include "tests/wire/documents/document.h"
#include "wire/competitions/league.h"
#include "wire/competitions/tournament.h"
#include "wire/economy/dice_cards.h"
#include "wire/economy/gem_island.h"
#include "wire/economy/reward_config.h"
#include "wire/economy/stores.h"
#include "wire/economy/vault_config.h"
#include "wire/social/club_config.h"

namespace wire {
namespace {

void ExpectTag(const std::string& tag) {
  EXPECT_TRUE(LocaleTags().contains(tag)) << tag << " has no row in the string table";
}

// The values of one member, which must all differ.
template <class T, class Member>
std::set<std::string> UniqueTexts(const List<T>& rows, Member member) {
  // A set refuses a value it already has, which is how a repeat is found. The set is returned for
  // callers that look up ids or codes in it.
  std::set<std::string> found;
  for (const T& row : rows) EXPECT_TRUE(found.insert(row.*member).second) << row.*member;
  return found;
}

TEST(Documents, LevelsTakeEverMoreExperienceAndHaveTitles) {
  List<Level> levels = ReadDocument<LevelConfig>("levelling").levels;
  EXPECT_GE(levels.size(), 100u);
  // Summed in 64 bits, so that a total too large for 32 bits is noticed at the end and does not
  // wrap on the way.
  int64_t total = 0;
  int32_t previous = 0;
  for (const Level& level : levels) {
    // Previous begins at 0, so the first level must ask for something, and each later one for more
    // than the one before.
    EXPECT_GT(level.max, previous);
    previous = level.max;
    total += level.max;
    // The part of the title before " - " is the tag. A title without that separator is looked up
    // whole, since substr then takes everything.
    ExpectTag(level.sign.substr(0, level.sign.find(" - ")));
  }
  EXPECT_LE(total, INT32_MAX);
}

TEST(Documents, WhatPlayersCanChooseHasAPicture) {
  auto expectPicture = [](const std::string& name) {
    // The path is relative to the working folder, as for the documents.
    EXPECT_TRUE(std::filesystem::exists("assets/sprites/" + name + ".svg")) << name;
  };
  for (const Text& avatar : ReadDocument<AvatarsList>("avatars").avatars) {
    expectPicture("avatars/" + avatar);
  }
  for (const DiceInfo& dice : ReadDocument<DiceConfig>("dice").dices) {
    expectPicture("NewDices/dice" + dice.id + "_face");
  }
  for (const auto& [id, gift] : ReadDocument<GiftConfig>("gift_config").gifts) {
    expectPicture("Gifts/" + gift->file + "/" + gift->sprite);
  }
  auto badges = ReadDocument<ClubBadgeConfig>("club_badges");
  // Flags are looked up by flagName and icons by iconName, though both lists hold the same type of
  // badge.
  for (const Box<Badge>& badge : badges.flagBadges) expectPicture("ClubBadges/" + badge->flagName);
  for (const Box<Badge>& badge : badges.iconBadges) expectPicture("ClubBadges/" + badge->iconName);
}

TEST(Documents, PickersOfferEachThingOnce) {
  auto countries = ReadDocument<CountryConfig>("country").countries;
  for (const std::string& code : UniqueTexts(countries, &Country::code)) {
    EXPECT_EQ(code.size(), 2u);
  }
  // The set is not needed here; the call is made for its check on repeats.
  UniqueTexts(countries, &Country::name);
  // A new club starts with the language of the interface.
  auto languages = ReadDocument<LanguageConfig>("language").languages;
  std::set<std::string> codes = UniqueTexts(languages, &Language::code);
  for (const char* code : {"EN", "UR", "AR", "NL", "PT", "ES", "BN", "IN"}) {
    EXPECT_TRUE(codes.contains(code)) << code;
  }
}

TEST(Documents, QuestsNameTheirGoal) {
  auto quests = ReadDocument<QuestConfig>("quests").quests;
  UniqueTexts(quests, &Quest::id);
  for (const Quest& quest : quests) {
    EXPECT_GT(quest.chestRewardId, 0) << quest.id;
    std::string goal = std::to_string(quest.reqCpunt);
    // The descriptions are copied, so taking out the commas leaves the quest as it was. A text
    // with "1,000" then contains the goal 1000.
    for (std::string text : {quest.enDescription, quest.arDescription}) {
      std::erase(text, ',');  // between the thousands
      EXPECT_NE(text.find(goal), std::string::npos) << quest.id;
    }
  }
}

TEST(Documents, CollectionKnowsAllDice) {
  auto catalogue = ReadDocument<DiceConfig>("dice").dices;
  std::set<std::string> ids = UniqueTexts(catalogue, &DiceInfo::id);
  for (const DiceInfo& dice : catalogue) {
    ASSERT_EQ(dice.undoCosts.size(), 6u) << dice.id;
    // Walks backwards from the last but one, so the first five costs may stay equal or fall but
    // not rise, and the sixth is left out. Costs of 5, 4, 3, 3, 1, 9 would pass. It needs the size
    // check above.
    EXPECT_TRUE(std::is_sorted(dice.undoCosts.rbegin() + 1, dice.undoCosts.rend())) << dice.id;
  }

  auto collection = ReadDocument<DiceCollectionConfig>("diceCollectionConfig");
  size_t count = 0;
  for (const auto* page :
       {&collection.basicDices, &collection.craftDices, &collection.specialDices}) {
    for (const auto& [id, dice] : *page) {
      ++count;
      EXPECT_TRUE(ids.contains(id)) << id;
      ExpectTag(dice->diceName);
    }
  }
  // All ids on the pages are known, so with equal numbers no dice of the catalogue is left out,
  // provided none stands on two pages.
  EXPECT_EQ(count, ids.size());
  for (const Text& id : collection.premiumDices) EXPECT_TRUE(ids.contains(id)) << id;
}

TEST(Documents, EveryCraftDiceCanBeCraftedFromItsBaseDice) {
  auto collection = ReadDocument<DiceCollectionConfig>("diceCollectionConfig");
  for (const auto& [id, dice] : collection.craftDices) {
    EXPECT_TRUE(collection.basicDices.contains(dice->baseDice)) << id;
    const List<CraftOptions>* options = collection.craft.Get(dice->baseDice);
    // Get gives a pointer that is null for an unknown base dice, and the next line follows it.
    ASSERT_TRUE(options) << id;
    // Exactly one option may lead to this dice: none would make it impossible to craft, and two
    // would leave the price open. An option with a count of 0 does not qualify.
    EXPECT_EQ(std::count_if(options->begin(), options->end(),
                            [&id = id](const CraftOptions& option) {
                              return option.craftDiceId == id && option.count > 0;
                            }),
              1)
        << id;
  }
}

TEST(Documents, PacksAreUniqueProductsAndBiggerOnesAreBetterValue) {
  // Shared by all the stores and the club offers, so a product that two stores list is found too.
  std::set<std::string> products;
  auto expectProduct = [&](const auto& option, int32_t position) {
    EXPECT_TRUE(products.insert(option.pkgId).second) << option.pkgId << " is sold twice";
    // Positions run 1, 2, 3 in the order of the document and start again in each store.
    EXPECT_EQ(option.seq, position) << option.pkgId;
    EXPECT_GT(option.grant, 0) << option.pkgId;
    EXPECT_GT(std::stod(option.cost), 0) << option.pkgId;
  };
  for (const char* store : {"gold_store", "gem_store", "boost_store", "chest_store", "card_store",
                            "vault_store", "big_bet_store", "ramadan_store", "gold_store_exp_1",
                            "gem_store_exp_1", "newbie_store", "xmas_store", "new_year_store"}) {
    double value = 0;
    int32_t position = 0;
    for (const StoreOption& option : ReadDocument<StoreConfig>(store).options) {
      expectProduct(option, ++position);
      // The amount for one unit of money must rise strictly. After 100 for 1, a pack of 600 for 5
      // gives 120 and passes, while 500 for 5 gives 100 and fails. Club offers are not held to
      // this.
      double now = static_cast<double>(option.grant) / std::stod(option.cost);
      EXPECT_GT(now, value) << option.pkgId;
      value = now;
      // The tag is optional, so a null is passed over.
      if (!option.locKey.IsNull()) ExpectTag(option.locKey);
    }
    EXPECT_GT(position, 0) << store;
  }
  int32_t position = 0;
  for (const auto& option : ReadDocument<ClubOfferStoreConfig>("club_offer_store").options) {
    expectProduct(option, ++position);
  }
}

TEST(Documents, EveryVaultLevelCanBeBought) {
  auto vault = ReadDocument<VaultConfig>("vault_config");
  size_t level = 0;
  for (const StoreOption& option : ReadDocument<StoreConfig>("vault_store").options) {
    // The first pack belongs to level "1", the second to "2" and so on; the counter moves on with
    // each pack.
    const Box<Vault>* entry = vault.levels.Get(std::to_string(++level));
    ASSERT_TRUE(entry) << level;
    EXPECT_EQ((*entry)->cost, option.cost);
    EXPECT_EQ((*entry)->capacity, option.grant);
    EXPECT_GT((*entry)->gain, 0);
    // One gain must not fill the vault by itself.
    EXPECT_GT((*entry)->capacity, (*entry)->gain);
    EXPECT_FALSE((*entry)->bonusItems.empty());
  }
  // The loop found a level for each pack; equal numbers show that no level is without one.
  EXPECT_EQ(vault.levels.size(), level);
}

TEST(Documents, MagicRollsHaveNamesAndAGrowingStore) {
  auto rolls = ReadDocument<MagicRollConfig>("magic_roll_config");
  int32_t outcome = 0;
  for (const auto& [number, reward] : rolls.rewards) {
    // Outcomes are numbered from 1 without a gap, in the order in which the map is walked.
    EXPECT_EQ(number, ++outcome);
    ExpectTag(reward->tag);
  }
  int32_t previous = rolls.minCap;
  // Only the levels between the two ends need an entry: with a start of 4 and an end of 7 these
  // are 5 and 6. The ends are covered by minCap and maxCap, which must enclose the rest.
  for (int32_t level = rolls.startLevel + 1; level < rolls.endLevel; ++level) {
    const int32_t* capacity = rolls.capacity.Get(level);
    ASSERT_TRUE(capacity) << level;
    EXPECT_GE(*capacity, previous);
    previous = *capacity;
  }
  EXPECT_GE(rolls.maxCap, previous);
}

TEST(Documents, LeaguesHaveAGiftAtEachMilestoneAndRewardsByRank) {
  auto leagues = ReadDocument<LeagueConfig>("league_config");
  for (int tier = 1; tier <= 6; ++tier) {
    const auto* milestone = leagues.milestone.Get(std::to_string(tier));
    const auto* bands = leagues.leagueRewards.Get(std::to_string(tier));
    // Both pointers are followed below, so a tier that lacks either ends the test here.
    ASSERT_TRUE(milestone && bands) << tier;
    EXPECT_TRUE(std::is_sorted((*milestone)->points.begin(), (*milestone)->points.end())) << tier;
    for (int64_t points : (*milestone)->points) {
      // Gifts are found by the points written as text, so a milestone whose points have no key of
      // that name has no gift.
      const auto* gift = (*milestone)->reward.Get(std::to_string(points));
      EXPECT_TRUE(gift && !gift->empty()) << tier << ", " << points;
    }
    int32_t lastRank = 0;
    for (const Box<EventReward>& band : *bands) {
      // The bounds must rise strictly, since ExpandBands gives no rank to a band that ends before
      // the one ahead of it.
      EXPECT_GT(band->startRank, lastRank) << tier;
      lastRank = band->startRank;
    }
    EXPECT_GT(lastRank, 0) << tier;
  }
}

TEST(Documents, TournamentsHaveAReadableRewardForEachFee) {
  auto tournaments = ReadDocument<TournamentConfig>("tournament_config");
  EXPECT_FALSE(tournaments.rules.empty());
  EXPECT_FALSE(tournaments.tournamentRewards.empty());
  for (const auto& [fee, reward] : tournaments.tournamentRewards) {
    EXPECT_TRUE(tournaments.rewards.contains(fee)) << fee;
    ExpectTag(reward->winTextLoc);
    // Compares the least and the most of each prize place by place; equal sizes make the index
    // valid for both. An ASSERT in here leaves the lambda alone, so the other prizes are still
    // compared.
    auto expectRange = [&fee = fee](const auto& least, const auto& most) {
      ASSERT_FALSE(least.empty()) << fee;
      ASSERT_EQ(least.size(), most.size()) << fee;
      for (size_t i = 0; i < least.size(); ++i) EXPECT_LE(least[i], most[i]) << fee;
    };
    expectRange(reward->minGold, reward->maxGold);
    expectRange(reward->minGems, reward->maxGems);
    expectRange(reward->minDices, reward->maxDices);
    EXPECT_FALSE(reward->clubPoints.empty()) << fee;
  }
}

// The island screen tells islands apart by their coins, and treats a tool count of 0 as not met.
TEST(Documents, IslandsDifferInPriceAndNeedAllTools) {
  std::set<int32_t> prices;
  for (const auto& [name, cost] : ReadDocument<GemIslandConfig>("gem_island_config").islands) {
    EXPECT_TRUE(prices.insert(cost->coins).second) << name;
    // The smallest of the three is above 0 exactly when all of them are.
    EXPECT_GT(std::min({cost->shovels, cost->miners, cost->pickaxes}), 0) << name;
  }
}

TEST(Documents, ClubsHaveABadgeToStartWithAndRewardsInEveryLeague) {
  auto badges = ReadDocument<ClubBadgeConfig>("club_badges");
  std::set<int32_t> ids;
  for (const auto* list : {&badges.flagBadges, &badges.iconBadges}) {
    // One set serves both lists, so a flag and an icon may not share an id either.
    for (const Box<Badge>& badge : *list) EXPECT_TRUE(ids.insert(badge->badgeID).second);
  }
  EXPECT_TRUE(ids.contains(1));

  auto league = ReadDocument<ClubLeagueConfig>("club_league");
  // Five values for each bet, and below five rewards for each of the ten leagues.
  for (const auto& [bet, points] : league.clubPoints) EXPECT_EQ(points.size(), 5u) << bet;
  for (int tier = 1; tier <= 10; ++tier) {
    std::string key = std::to_string(tier);
    EXPECT_TRUE(league.minClubPoints.contains(key)) << tier;
    const auto* rewards = league.clubPromoteRewards.Get(key);
    ASSERT_TRUE(rewards) << tier;
    EXPECT_EQ(rewards->size(), 5u) << tier;
  }
}

}  // namespace
}  // namespace wire
