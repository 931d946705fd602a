#include <gtest/gtest.h>

#include "server/shop.h"

#include <filesystem>
#include <fstream>

#include "server/levels.h"
#include "server/standings.h"
#include "server/table/results.h"
#include "tests/server/test_phone.h"
#include "wire/economy/card_bonus.h"
#include "wire/economy/chest.h"
#include "wire/economy/purchase.h"
#include "wire/economy/spin.h"

namespace server {
namespace {

constexpr int kDay = 86'400;

// A player at the server, who pays for what they buy.
struct ShopTest : testing::Test {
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
  void LogInAfter(double seconds) {
    world.clock.Pass(seconds);
    RenewShop(world.server, *buyer.player);
  }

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
  EXPECT_GT(user.gems, gems + 25);
  EXPECT_FALSE(sold.vaultRewardAck->chestRewardData.empty());
  // The phone shows the same one until the next login.
  EXPECT_EQ(Buy("vault_1").vaultRewardAck->vaultGems, 25);
  LogInAfter(60);
  EXPECT_EQ(user.vaultLevel, 2);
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
    user.xp = LevelStart(kVaultLevel) - 1;
    for (int coins : {0, 5'000}) {
      user.vaultCoins = 0;
      Reward(world.clock, *buyer.player, game, {.rank = 1});
      EXPECT_EQ(user.vaultCoins, coins);
    }
  }
}

TEST_F(ShopTest, OneBoosterAWeekIsFree) {
  LogInAfter(0);
  EXPECT_TRUE(TakesFreeBooster());
  EXPECT_FALSE(TakesFreeBooster());
  LogInAfter(6 * kDay);
  EXPECT_FALSE(TakesFreeBooster());
  LogInAfter(kDay);
  EXPECT_TRUE(TakesFreeBooster());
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
  std::filesystem::create_directory(draft);
  std::ofstream(book) << "token gems_1\n";
  for (int i = 0; i < 2; ++i) {
    buyer.Say("us", "PU", report);
    EXPECT_EQ(buyer.Codes(), "");
  }
  std::filesystem::remove(draft);
  buyer.Say("us", "PU", report);
  EXPECT_EQ(buyer.Codes(), "PU");
  EXPECT_EQ(user.gems, gems + 50);
}

// A phone can report late what was paid in time.
TEST_F(ShopTest, WhatIsPaidIsDeliveredWheneverTheReceiptComes) {
  world.server.hasOffers = true;
  LogInAfter(0);
  LogInAfter(4 * kDay);
  ASSERT_FALSE(user.newbieOffer || user.saleOffer || user.userClubData);
  for (const char* product :
       {"newbie_3", "winter_sale_2", "new_year_sale_1", "crescent_sale_1", "club_pack_1"}) {
    int64_t gems = user.gems;
    auto sold = Buy(product);
    EXPECT_TRUE(sold.success) << product;
    EXPECT_GT(user.gems, gems) << product;
  }
  EXPECT_FALSE(Buy("nothing_1").success);
}

TEST_F(ShopTest, ABoosterCountsUntilItsTimeIsOver) {
  rules::GameConfiguration duel{.gameMode = rules::GameMode::OneVsOne,
                                .gameType = rules::GameType::Ludo};
  auto earn = [&] { return Reward(world.clock, *buyer.player, duel, {.rank = 1, .kills = 2}).xp; };
  auto secondsLeft = [&] { return buyer.Fetch().xpMulExp; };
  int plain = earn();
  auto sold = Buy("xp_boost_1");
  EXPECT_GT(sold.xpMulExp, 0);
  EXPECT_EQ(earn(), plain * sold.xpMul);
  // More of it makes it longer.
  Credit(world.clock, *buyer.player,
         {wire::RankReward{.count = 3600, .type = wire::GameCurrencyType::Boost}});
  EXPECT_EQ(secondsLeft(), sold.xpMulExp + 3600);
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
  EXPECT_FALSE(secondCard());
  auto more = buyer.Ask<wire::ChestAdRewardAck>("CAR", "CARA", wire::ChestType::KillChest);
  EXPECT_EQ(more.errorCode, 1);
  EXPECT_EQ(user.gems + user.coins, gems + coins);
  // Asking again brings no better cards.
  auto cards = [&] { return buyer.Ask<wire::CardBonus>("CB", "CB").quantity; };
  EXPECT_EQ(cards(), cards());
  buyer.Say("us", "CBS", wire::CardSelect{.multiplier = 1});
  EXPECT_TRUE(secondCard());
  EXPECT_FALSE(secondCard());
}

TEST_F(ShopTest, AFriendGivesOneSpinADay) {
  TestPhone giver(world.server, "other phone");
  size_t before = user.spins.size();
  auto give = [&] { giver.Say("us", "SS", wire::SendSpin{.friends = {user.fbid}}); };
  give();
  EXPECT_EQ(user.spins.size(), before + 1);
  user.spins.pop_back();  // used at once
  give();
  EXPECT_EQ(user.spins.size(), before);
}

}  // namespace
}  // namespace server
