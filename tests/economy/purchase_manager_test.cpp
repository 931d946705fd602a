/*
 * Drives the purchase manager between a fake store and server answers written by hand. A purchase
 * that the store raises is reported to the server as "PU", and only the answer to it confirms the
 * purchase in the store and tells the listeners. The store has to be initialized before anything
 * is sold, so most tests begin with Open, and they run a frame after the store has spoken before
 * they look at the outcome.
 */
#include "economy/purchase_manager.h"

#include <gmock/gmock.h>
#include "engine/phone/store.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "tests/support/game/player.h"
#include "wire/economy/purchase.h"

namespace game {
namespace {

// From the phone's store to the server and back.
class PurchaseManagerTest : public LoggedIn {
 protected:
  // Both events write into one string, so the tests see their order and any event too many. The
  // second product is known to the store but not available.
  PurchaseManagerTest() {
    purchases.PurchaseCompleted.Listen(users, [this](auto& id) { heard += "completed " + id; });
    purchases.PurchaseFailed.Listen(users, [this](auto& id) { heard += "failed " + id; });
    phone.store.products = {{.id = "coins_1",
                             .available = true,
                             .priceText = "€ 0,99",
                             .price = 0.99,
                             .currency = "eur"},
                            {.id = "coins_2"}};
  }
  void Open() {
    purchases.InitializePurchasing();
    phone.store.initializing.back().answer(true);
    game.Run();
  }
  PurchaseManager& purchases = *PurchaseManager::Instance();
  std::string heard;
};

TEST_F(PurchaseManagerTest, ClosedStoreSellsNothing) {
  // Before the store has opened, each of these calls has to pass without reaching it.
  purchases.BuyProductID("coins_1");
  purchases.CompletePurchase("coins_1");
  purchases.CheckPendingPurchase();
  purchases.FetchAdditionalProducts({"ammo"});
  EXPECT_TRUE(phone.store.bought.empty() && phone.store.confirmed.empty());
  EXPECT_TRUE(phone.store.fetches.empty());
  purchases.InitializePurchasing();
  // A refusal by the store leaves the manager uninitialized.
  phone.store.initializing.back().answer(false);
  game.Run();
  EXPECT_FALSE(purchases.IsInitialized());
}

TEST_F(PurchaseManagerTest, WhatEventsSellWaitsForTheStore) {
  purchases.FetchAdditionalProducts({"ammo"});
  purchases.FetchAdditionalProducts({"pass", "seal"});
  Open();
  // Both early wishes go out as one fetch, in the order in which they came.
  ASSERT_EQ(phone.store.fetches.size(), 1u);
  EXPECT_THAT(phone.store.fetches[0].request, testing::ElementsAre("ammo", "pass", "seal"));
}

TEST_F(PurchaseManagerTest, Prices) {
  Hear({"local-prize-fetched"});
  Open();
  // The second id is not among the fake store's products, so the request comes from the manager's
  // own list.
  EXPECT_THAT(phone.store.initializing.back().request,
              testing::IsSupersetOf({"coins_1", "club_pack_1"}));
  EXPECT_EQ(Raised(), "local-prize-fetched");
  EXPECT_EQ(YRPlayerPrefs::GetString("price::coins_1"), "€ 0,99");
  EXPECT_EQ(YRPlayerPrefs::GetString("decimalPrice::coins_1"), "0.99");
  // The euro sign takes three bytes in UTF-8.
  EXPECT_EQ(YRPlayerPrefs::GetString(Prefs::StoreSymbol).substr(0, 3), "€");
}

TEST_F(PurchaseManagerTest, Purchase) {
  Open();
  // One is available, one is not, and one is unknown to the store; only the first may reach it.
  for (const char* product : {"coins_1", "coins_2", "unknown"}) purchases.BuyProductID(product);
  EXPECT_THAT(phone.store.bought, testing::ElementsAre("coins_1"));

  engine::Purchase paid{.productId = "coins_1", .transactionId = "tx", .token = "token"};
  phone.store.Raise(phone.store.purchased, paid);
  game.Run();
  EXPECT_EQ(Sent<wire::CompletePurchase>("PU").googleToken, "token");
  // Confirmed now, the store would forget a purchase that the server may never have heard of.
  EXPECT_TRUE(phone.store.confirmed.empty());
  Answer("PU", wire::CompletePurchaseAck{.coins = 1, .success = true, .pkgId = "coins_1"});
  EXPECT_THAT(phone.store.confirmed, testing::ElementsAre("coins_1"));
  EXPECT_EQ(heard, "completed coins_1");

  // Not paid yet; it is reported once the store holds it for long.
  sent.clear();
  paid.state = 2;
  phone.store.Raise(phone.store.purchased, paid);
  game.Run();
  EXPECT_EQ(SentCodes(), "");
  // The same unpaid purchase, which was passed over as an event, is reported when the check finds
  // it held by the store.
  phone.store.unconfirmed = {paid};
  purchases.CheckPendingPurchase();
  EXPECT_EQ(SentCodes(), "PU");

  heard.clear();
  phone.store.Raise(phone.store.purchaseFailed, std::string("coins_1"));
  game.Run();
  EXPECT_EQ(heard, "failed coins_1");
}

TEST_F(PurchaseManagerTest, Receipts) {
  Open();
  struct {
    const char* receipt;
    // What is expected in the message: the text under "Payload", or nothing where the receipt
    // lacks it, is no object or is empty. The purchase is reported in each case.
    const char* sent;
  } cases[] = {{R"({"Store":"x","Payload":"abc"})", "abc"}, {"{}", ""}, {"[1]", ""}, {"", ""}};
  for (const auto& c : cases) {
    phone.store.Raise(phone.store.purchased,
                      engine::Purchase{.productId = "coins_1",
                                       .shop = engine::Purchase::Shop::kIPhone,
                                       .state = 1,
                                       .receipt = c.receipt});
    game.Run();
    EXPECT_EQ(std::string(Sent<wire::CompletePurchase>("PU").receipt), c.sent);
  }
}

TEST_F(PurchaseManagerTest, LogoutForgetsTheScreens) {
  Open();
  // The listeners of the fixture are dropped, so heard stays empty although a failure and a
  // purchase follow. Opening a second time must not double the manager's own listening, which
  // would send "PU, PU".
  purchases.Reload();
  purchases.CompletePurchase("coins_1");
  Open();
  phone.store.Raise(phone.store.purchaseFailed, std::string("coins_1"));
  phone.store.Raise(phone.store.purchased, engine::Purchase{.productId = "coins_1"});
  game.Run();
  EXPECT_EQ(heard, "");
  EXPECT_EQ(SentCodes(), "PU");  // once
}

}  // namespace
}  // namespace game
