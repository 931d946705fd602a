/*
 * Plays a customer against a whole server and compares the account before and after. A purchase
 * takes two steps: a line with token and product goes into sold.txt, the book of receipts, and
 * then the phone reports the same pair. The fixture's user is the live account in the server, so
 * tests prepare it and read it through the same reference. Time moves by hand, and what the shop
 * offers follows it when RenewShop runs.
 */
#include <gtest/gtest.h>

#include "server/shop.h"

#include <filesystem>
#include <fstream>

#include "server/built_in.h"
#include "server/configuration.h"
#include "server/levels.h"
#include "server/standings.h"
#include "server/table/results.h"
#include "tests/server/test_phone.h"
#include "wire/economy/ad_reward.h"
#include "wire/economy/card_bonus.h"
#include "wire/economy/chest.h"
#include "wire/economy/gem_island.h"
#include "wire/economy/magic_roll.h"
#include "wire/economy/purchase.h"
#include "wire/economy/spin.h"

namespace server {
namespace {

constexpr int kDay = 86'400;

// A player at the server, who pays for what they buy.
struct ShopTest : testing::Test {
  // The receipt must be in the book before the phone reports it. The stream is a temporary that
  // closes at the end of its statement, so the line is written by then, and append mode keeps the
  // earlier ones. Each call counts up to a fresh token, token1 first, because a receipt is good
  // only once.
  wire::CompletePurchaseAck Buy(const std::string& product) {
    std::string token = "token" + std::to_string(++paid);
    std::ofstream(world.server.folder + "/sold.txt", std::ios::app)
        << token << " " << product << "\n";
    return buyer.Ask<wire::CompletePurchaseAck>(
        "PU", "PU", wire::CompletePurchase{.pkgId = product, .googleToken = token});
  }
  bool TakesFreeBooster() {
    wire::InGamePurchase booster{.pkgID = "token_boost_free"};
    return buyer.Ask<wire::InGamePurchaseAck>("IGP", "IGPA", booster).errorCode == 0;
  }
  // Does the shop's part of a login without logging in. With 0 seconds it just sets up the shop
  // for the present moment.
  void LogInAfter(double seconds) {
    world.clock.Pass(seconds);
    RenewShop(world.server, *buyer.player);
  }

  // The order of these members matters: the phone needs the server, and user is bound to the
  // account that the phone has when it is built.
  ClubServer world;
  TestPhone buyer{world.server, "phone"};
  wire::UserPayload& user = buyer.player->user;
  int paid = 0;
};

TEST_F(ShopTest, AVaultHoldsGemsAndAChestAndTheNextOneIsLarger) {
  LogInAfter(0);
  ASSERT_EQ(user.vaultLevel, 1);
  user.vaultCoins = 8'000;
  int64_t gems = user.gems;
  auto sold = Buy("vault_1");
  ASSERT_TRUE(sold.vaultRewardAck);
  EXPECT_EQ(sold.vaultRewardAck->vaultCoins, 8'000);
  EXPECT_EQ(sold.vaultRewardAck->vaultGems, 25);
  // More than the 25 gems of the vault, so the chest has to bring some too.
  EXPECT_GT(user.gems, gems + 25);
  EXPECT_FALSE(sold.vaultRewardAck->chestRewardData.empty());
  EXPECT_EQ(user.vaultCoins, 0);
  // The phone shows the same one until the next login.
  EXPECT_EQ(Buy("vault_1").vaultRewardAck->vaultGems, 25);
  // The purchase alone leaves the level at 1; the renewal after it raises it to 2.
  LogInAfter(60);
  EXPECT_EQ(user.vaultLevel, 2);
  // A vault that nobody buys goes away after a week, which level 0 stands for, and returns a day
  // later at level 2, since only a purchase leads to the next.
  LogInAfter(7 * kDay);
  EXPECT_EQ(user.vaultLevel, 0);
  EXPECT_GT(user.vaultNextAvailable, 0);
  LogInAfter(kDay);
  EXPECT_EQ(user.vaultLevel, 2);
}

// The phone counts it before the experience of the same game.
TEST_F(ShopTest, AWinFillsTheVaultFromItsLevelOn) {
  LogInAfter(0);
  for (auto match : {wire::MatchType::None, wire::MatchType::Tournament}) {
    rules::GameConfiguration game{.gameMode = rules::GameMode::FourPlayer,
                                  .gameType = rules::GameType::Ludo,
                                  .matchType = match,
                                  .roomCost = 500};
    // One point short of the level, so that the first win itself crosses it. That win still puts
    // nothing into the vault, the second puts in 5,000, and the third stops at 50,000 instead of
    // 54,999.
    user.xp = LevelStart(kVaultLevel) - 1;
    // The third one runs full.
    for (auto [before, after] : {std::pair{0, 0}, {0, 5'000}, {49'999, 50'000}}) {
      user.vaultCoins = before;
      Reward(world.clock, *buyer.player, game, {.rank = 1});
      EXPECT_EQ(user.vaultCoins, after);
    }
  }
}

TEST_F(ShopTest, OneBoosterAWeekIsFree) {
  LogInAfter(0);
  EXPECT_TRUE(TakesFreeBooster());
  // Read after the first booster, so the last check can only be met by the second.
  int before = user.killBoosterLeft;
  EXPECT_FALSE(TakesFreeBooster());
  LogInAfter(6 * kDay);
  // Being refused on the sixth day must not start the week anew, or the next try would fail.
  EXPECT_FALSE(TakesFreeBooster());
  LogInAfter(kDay);
  EXPECT_TRUE(TakesFreeBooster());
  EXPECT_GT(user.killBoosterLeft, before);
}

TEST_F(ShopTest, OffersEndWithTheirTimeOrWithThePurchase) {
  LogInAfter(0);
  EXPECT_FALSE(user.newbieOffer);
  world.server.hasOffers = true;
  LogInAfter(0);
  ASSERT_TRUE(user.newbieOffer);
  EXPECT_TRUE(Buy(user.newbieOffer->packageId).newbiePurchaseReward);
  LogInAfter(60);
  EXPECT_FALSE(user.newbieOffer);

  // The clock began on 15 January 2027.
  EXPECT_FALSE(user.saleOffer || user.ramadanSaleOffer);
  // The steps of 30, 305 and 16 days lead to 14 February, 16 December and 1 January 2028.
  LogInAfter(30 * kDay);
  EXPECT_TRUE(user.ramadanSaleOffer);
  LogInAfter(305 * kDay);
  ASSERT_TRUE(user.saleOffer);
  EXPECT_EQ(user.saleOffer->saleType, wire::SaleType::XmasSale);
  LogInAfter(16 * kDay);
  ASSERT_TRUE(user.saleOffer);
  EXPECT_EQ(user.saleOffer->saleType, wire::SaleType::NewYearSale);
}

// The phone's store would forget it, and a restart of the server would do the same.
TEST_F(ShopTest, APurchaseThatCantBeCheckedOrKeptIsNeitherConfirmedNorRefused) {
  std::string draft = world.server.folder + "/players.json.new";
  std::string book = world.server.folder + "/sold.txt";
  wire::CompletePurchase report{.pkgId = "gems_1", .googleToken = "token"};
  int64_t gems = user.gems;
  std::filesystem::create_directory(book);  // can't be read
  buyer.Say("us", "PU", report);
  EXPECT_EQ(buyer.Codes(), "");
  std::filesystem::remove(book);
  // A directory in the place of the draft keeps the players from being saved. The book can be read
  // from here on, so only the saving fails.
  std::filesystem::create_directory(draft);
  std::ofstream(book) << "token gems_1\n";
  // A try that couldn't be saved must leave no trace. If the first one marked the token as used or
  // kept its gems, the second would get an answer or the sum at the end would exceed 50.
  for (int i = 0; i < 2; ++i) {
    buyer.Say("us", "PU", report);
    EXPECT_EQ(buyer.Codes(), "");
  }
  std::filesystem::remove(draft);
  buyer.Say("us", "PU", report);
  EXPECT_EQ(buyer.Codes(), "PU");
  EXPECT_EQ(user.gems, gems + 50);
  // Reads the file afresh: the purchase has to be on disk once the phone has its confirmation,
  // without anybody calling Save here.
  Players kept(world.server.folder + "/players.json");
  EXPECT_EQ(kept.All().at(0)->purchases.size(), 1u);
}

TEST_F(ShopTest, AReceiptIsGoodForOnePurchase) {
  TestPhone other(world.server, "other phone");
  Buy("gems_1");
  std::ofstream(world.server.folder + "/sold.txt", std::ios::app) << "cheap gems_1\n";
  auto isSold = [](TestPhone& phone, const char* product, const char* token) {
    wire::CompletePurchase report{.pkgId = product, .googleToken = token};
    return phone.Ask<wire::CompletePurchaseAck>("PU", "PU", report).success;
  };
  // The used token is refused to the same player and to another one, and the unused one for a
  // product it was not sold for.
  EXPECT_FALSE(isSold(buyer, "gems_1", "token1"));
  EXPECT_FALSE(isSold(other, "gems_1", "token1"));
  EXPECT_FALSE(isSold(buyer, "gems_2", "cheap"));
}

TEST_F(ShopTest, APurchaseAddsToWhatIsThere) {
  for (const char* product : {"coins_1", "gems_1", "magic_chest_1", "magic_pick_1"}) {
    wire::UserPayload before = user;
    auto sold = Buy(product);
    // Without this, a product that delivers nothing would pass the comparison below.
    EXPECT_GT(sold.coins + sold.gems + sold.magicChest + sold.cardBonus, 0) << product;
    // All four amounts are compared, so a product may change nothing beyond what its answer names.
    EXPECT_EQ(std::tuple(user.coins, user.gems, user.magicChest, user.cards),
              std::tuple(before.coins + sold.coins, before.gems + sold.gems,
                         before.magicChest + sold.magicChest, before.cards + sold.cardBonus))
        << product;
  }
}

TEST_F(ShopTest, AnEventsPassStaysWhenAmmunitionIsBought) {
  // The pass has to come first, as the test is whether the second purchase keeps what the first
  // one stored.
  for (const char* product : {"baron_pass_499usd", "baron_ammo_199usd"}) Buy(product);
  EXPECT_TRUE(user.specialEventData.begin()->second->rpPurchased);
}

// A phone can report late what was paid in time.
TEST_F(ShopTest, WhatIsPaidIsDeliveredWheneverTheReceiptComes) {
  world.server.hasOffers = true;
  LogInAfter(0);
  LogInAfter(4 * kDay);
  // No offer is open and there is no club, so the products must be recognised by their ids alone.
  ASSERT_FALSE(user.newbieOffer || user.saleOffer || user.userClubData);
  for (const char* product :
       {"newbie_3", "winter_sale_2", "new_year_sale_1", "crescent_sale_1", "club_pack_1"}) {
    int64_t gems = user.gems;
    auto sold = Buy(product);
    EXPECT_TRUE(sold.success) << product;
    EXPECT_GT(user.gems, gems) << product;
  }
  for (const char* dice : {"77", "78", "79"}) {  // of the sales
    EXPECT_TRUE(std::ranges::count(user.specialDices, dice)) << dice;
  }
  // Buy writes a receipt for this one as well, so it is refused because no such product exists.
  EXPECT_FALSE(Buy("nothing_1").success);
}

TEST_F(ShopTest, ABoosterCountsUntilItsTimeIsOver) {
  rules::GameConfiguration duel{.gameMode = rules::GameMode::OneVsOne,
                                .gameType = rules::GameType::Ludo};
  auto earn = [&] { return Reward(world.clock, *buyer.player, duel, {.rank = 1, .kills = 2}).xp; };
  auto secondsLeft = [&] { return buyer.Fetch().xpMulExp; };
  // The same duel is rewarded each time, so only the booster can change the experience it brings.
  int plain = earn();
  auto sold = Buy("xp_boost_1");
  EXPECT_GT(sold.xpMulExp, 0);
  EXPECT_EQ(earn(), plain * sold.xpMul);
  // More of it makes it longer.
  Credit(world.clock, *buyer.player,
         {wire::RankReward{.count = 3600, .type = wire::GameCurrencyType::Boost}});
  // The clock stands still between the purchase and this, so the seconds add up exactly.
  EXPECT_EQ(secondsLeft(), sold.xpMulExp + 3600);
  // Once the bought time has passed, just the 3,600 added seconds are left.
  world.clock.Pass(sold.xpMulExp);
  EXPECT_EQ(secondsLeft(), 3600);
  world.clock.Pass(3600);
  EXPECT_EQ(secondsLeft(), 0);
  EXPECT_EQ(earn(), plain);
}

TEST_F(ShopTest, ASecondCardAndMoreFromAChestNeedWhatComesFirst) {
  auto secondCard = [&] {
    return buyer.Ask<wire::CardSelectAgainAck>("CBSA", "CBSAA", int32_t{1}).errorCode == 0;
  };
  int64_t gems = user.gems, coins = user.coins;
  // No first card has been taken yet, so there can't be a second.
  EXPECT_FALSE(secondCard());
  auto more = buyer.Ask<wire::ChestAdRewardAck>("CAR", "CARA", wire::ChestType::KillChest);
  EXPECT_EQ(more.errorCode, 1);
  EXPECT_EQ(user.gems + user.coins, gems + coins);
  // Stands in for opening a chest: it allows one more reward, so the first request succeeds and
  // the next is refused.
  buyer.player->chestAds = 1;
  for (int error : {0, 1}) {
    more = buyer.Ask<wire::ChestAdRewardAck>("CAR", "CARA", wire::ChestType::KillChest);
    EXPECT_EQ(more.errorCode, error);
  }
  // Asking again brings no better cards.
  auto cards = [&] { return buyer.Ask<wire::CardBonus>("CB", "CB").quantity; };
  // Both requests must show the same cards, or a player could ask until they like them.
  EXPECT_EQ(cards(), cards());
  buyer.Say("us", "CBS", wire::CardSelect{.multiplier = 1});
  EXPECT_TRUE(secondCard());
  EXPECT_FALSE(secondCard());
}

TEST_F(ShopTest, TheWheelPaysWhatItShows) {
  constexpr int kSpins = 50;  // enough to win both coins and gems
  user.spins.resize(kSpins);
  for (int i = 0; i < kSpins; ++i) {
    int64_t coins = user.coins, gems = user.gems;
    int field = buyer.Ask<wire::UseSpinAck>("US", "USA", wire::UseSpin()).index;
    // The answer names only the field. Its prize is looked up in the wheel and added to the old
    // amounts, with type 2 counted as gems and the rest as coins.
    wire::SpinElement won = SpinWheel().elements.at(field);
    (won.type == 2 ? gems : coins) += won.value;
    EXPECT_EQ(std::pair(user.coins, user.gems), std::pair(coins, gems)) << field;
  }
}

TEST_F(ShopTest, EveryThirdMagicRollPays) {
  for (bool pays : {false, false, true}) {
    // Read anew before each roll, so that every roll is judged by itself.
    int64_t gems = user.gems;
    buyer.Say("us", "UMR", wire::UseMagicRoll());
    EXPECT_EQ(user.gems > gems, pays);
  }
}

TEST_F(ShopTest, APaidCardCountsTenTimesAndLeavesTheFreeOne) {
  auto cards = buyer.Ask<wire::CardBonus>("CB", "CB").quantity;
  auto paid = buyer.Ask<wire::CardSelectResponse>("CBS", "CBS", wire::CardSelect{.multiplier = 10});
  // If a card shows 30, the paid answer says 300, and a tenth of it must be among the cards shown
  // before.
  EXPECT_TRUE(std::ranges::count(cards, paid.quantity / 10)) << paid.quantity;
  // No waiting time: paying has not used up the free card.
  EXPECT_EQ(paid.dbTimeLeft, 0);
}

TEST_F(ShopTest, AChestOpensAsOftenAsItIsFull) {
  // With the meter at twice its cap, each opening must take off one cap and not empty it, so two
  // succeed and the third fails.
  user.chestData->ChestKillMeter = 2 * user.chestData->ChestKillMaxCap;
  for (int error : {0, 0, 1}) {
    wire::OpenChest chest{.type = wire::ChestType::KillChest};
    EXPECT_EQ(buyer.Ask<wire::OpenChestReward>("OC", "OC", chest).errorCode, error);
  }
}

TEST_F(ShopTest, EachFilmPaysOnceADay) {
  auto pays = [&](int film) {
    wire::GetAdReward watched{.adNumber = film};
    return buyer.Ask<wire::AdRewardAck>("GAR", "ARA", watched).errorCode == 0;
  };
  EXPECT_TRUE(pays(0));
  EXPECT_FALSE(pays(0));
  // Uses up whatever films there are; numbers beyond them may be refused.
  for (int film = 1; film < 100; ++film) pays(film);
  // Asks for the film that the account itself now points to.
  EXPECT_FALSE(pays(user.adNum)) << "there are no more";
  world.clock.Pass(kDay);
  EXPECT_TRUE(pays(0));
}

TEST_F(ShopTest, AnIslandCostsCoinsAndTools) {
  auto islands = BuiltIn<wire::GemIslandConfig>("Config/gem_island_config").islands;
  // The price comes from the configuration, so the test needs no change when it does. It refers
  // into islands, which must therefore stay alive.
  const wire::IslandCost& price = **islands.Get("Driftwood");
  wire::UserPayload before = user;
  buyer.Say("us", "BGI", wire::BuyGemIsland{"Driftwood"});
  EXPECT_EQ(std::tuple(user.coins, user.shovels, user.miners, user.pickaxes),
            std::tuple(before.coins - price.coins, before.shovels - price.shovels,
                       before.miners - price.miners, before.pickaxes - price.pickaxes));
}

TEST_F(ShopTest, AnIslandIsMinedFromThePurchaseUntilTheTubIsFull) {
  // Brings the tub up to date first, so that the amount read next is the current one.
  buyer.Fetch();
  float before = user.gemIslandFillCount;
  world.clock.Pass(kDay);
  auto bought = buyer.Ask<wire::GemIslandDataAck>("BGI", "BGIA", wire::BuyGemIsland{"Driftwood"});
  // The day before the purchase must not be mined by the new island.
  EXPECT_EQ(bought.gemIslandData->fillCount, before);
  // A year is meant to overfill the tub, and the amount has to stop at the cap.
  world.clock.Pass(365 * kDay);
  EXPECT_EQ(buyer.Fetch().gemIslandFillCount, user.maxGemMiningCap);
}

TEST_F(ShopTest, AFriendGivesOneOfEachKindADay) {
  TestPhone giver(world.server, "other phone");
  size_t before = user.spins.size();
  auto give = [&] { giver.Say("us", "SS", wire::SendSpin{.friends = {user.fbid}}); };
  give();
  EXPECT_EQ(user.spins.size(), before + 1);
  // With the gift gone, the second one can be refused only because the friend has already given
  // today.
  user.spins.pop_back();  // used at once
  give();
  EXPECT_EQ(user.spins.size(), before);
  size_t rolls = user.magicRolls.size();
  giver.Say("us", "SMR", wire::SendMagicRoll{.friends = {user.fbid}});
  // Another kind still goes through on the same day, so each has its own limit.
  EXPECT_EQ(user.magicRolls.size(), rolls + 1);
}

}  // namespace
}  // namespace server
