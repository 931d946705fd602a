/*
 * Plays purchases with a real server process and a game that can be ended and started again at
 * chosen points. Each purchase is sold at the server under a token, handed to the game by the fake
 * store, and held by that store until the game confirms it. After a restart the store hands over
 * again what it still holds, and the gold must have grown exactly once for each token sold.
 */
#include <functional>
#include <optional>

#include "account/config_manager.h"
#include "account/user_data.h"
#include "economy/purchase_manager.h"
#include "foundation/waitlist_manager.h"
#include "tests/support/game/game_fixture.h"
#include "tests/support/game/online_player.h"

namespace game {
namespace {

// A purchase goes from the phone's store over the server into the balance. The game and the server
// can be killed anywhere on this road; the phone's store remembers what it has not confirmed.
class PurchaseRoad : public testing::Test {
 protected:
  PurchaseRoad() { Start(); }

  void Start() {
    // Replaces the game and its phone, while the server and its players live on.
    client_.emplace();
    client_->phone.store.products = {{.id = "coins_1", .available = true},
                                     {.id = "coins_2", .available = true}};
    The<PurchaseManager>().InitializePurchasing();
    client_->phone.store.initializing.back().answer(true);
    client_->game.Run();
    OpenEmptyLobby(client_->game);
    The<WaitlistManager>().Resume();
  }
  // The store tells again what it still holds.
  void Restart() {
    // Copied before the client goes, because the store is destroyed with it.
    std::vector<engine::Purchase> held = client_->phone.store.unconfirmed;
    client_.reset();
    Start();
    for (const auto& purchase : held) Pay(purchase);
    if (!held.empty()) WaitUntilSettled();
  }
  void Pay(const engine::Purchase& purchase) {
    auto& store = client_->phone.store;
    // The store holds just this one purchase afterwards, so a former one has to be settled before.
    store.unconfirmed = {purchase};
    store.Raise(store.purchased, purchase);
    client_->game.Run();
  }
  void WaitUntilSettled() {
    // The store's list becomes empty when the game has confirmed the purchase, which happens also
    // for one that brings nothing.
    client_->Wait([&] { return client_->phone.store.unconfirmed.empty(); });
  }
  void Accept() {
    client_->WaitFor("Okay");
    client_->game.Run(1);
    client_->game.Tap("Okay");
    client_->game.Run(1);
  }
  // On the phone, and after a new login.
  void ExpectGold(int64_t gold) {
    // The first look is at the game's own sum, the second at what the server tells a new game.
    EXPECT_EQ(CurrentUser().gold, gold);
    Restart();
    EXPECT_EQ(CurrentUser().gold, gold);
  }

  // Declared before the client, so that it outlives it.
  tests::GameServer server_;
  std::optional<tests::OnlineClient> client_;
  engine::Purchase paid_{.productId = "coins_1", .transactionId = "order", .token = "token"};
};

TEST_F(PurchaseRoad, EndsWithTheGoodsWhereverTheGameWasKilled) {
  const int64_t before = CurrentUser().gold;
  const int64_t bought = The<ConfigManager>().GetStoreGrant("gold_store", "coins_1");
  int64_t gold = before;
  struct {
    const char* killed;
    std::function<void()> until;
  } cases[] = {
      {"before the game heard of it", [&] { client_->phone.store.unconfirmed = {paid_}; }},
      {"before the server heard of it",
       [&] {
         // The paused server cannot handle the purchase before it is killed, so the message is
         // lost with it.
         server_.Pause();
         Pay(paid_);
         server_.Kill();
         server_.Start();
       }},
      {"before the server's answer came",
       [&] {
         Pay(paid_);
         // The server has real time to pay, but the game runs no frame in which it could hear the
         // answer.
         usleep(200'000);
       }},
      {"before the player accepted",
       [&] {
         Pay(paid_);
         WaitUntilSettled();
       }},
      {"after all",
       [&] {
         Pay(paid_);
         WaitUntilSettled();
         Accept();
       }},
      {"together with the server",
       [&] {
         Pay(paid_);
         WaitUntilSettled();
         server_.Kill();
         server_.Start();
       }},
  };
  int number = 0;
  for (auto& each : cases) {
    SCOPED_TRACE(each.killed);
    // A token pays only once, so each case needs its own.
    paid_.token = "token" + std::to_string(++number);
    paid_.transactionId = "order" + std::to_string(number);
    server_.Sell("coins_1", paid_.token);
    each.until();
    Restart();
    gold += bought;
    // The first restart may still bring the goods, the second must not bring them again. After the
    // third case the sum is before plus three times bought.
    Restart();
    EXPECT_EQ(CurrentUser().gold, gold);
  }
}

TEST_F(PurchaseRoad, NothingIsHonouredTwiceOrWithoutPayment) {
  const int64_t before = CurrentUser().gold;
  const int64_t bought = The<ConfigManager>().GetStoreGrant("gold_store", "coins_1");
  server_.Sell("coins_1", "token");
  Pay(paid_);
  WaitUntilSettled();
  Accept();
  // The same token again: the store is freed of it, but the gold stays.
  Pay(paid_);
  WaitUntilSettled();
  ExpectGold(before + bought);

  // This token was never sold, and the next one was sold for other goods. Both have to be settled
  // without any payment, or the store would hand them over for ever.
  Pay({.productId = "coins_1", .transactionId = "forged", .token = "forged"});
  WaitUntilSettled();
  Pay({.productId = "coins_2", .transactionId = "other goods", .token = "token"});
  WaitUntilSettled();
  ExpectGold(before + bought);
}

}  // namespace
}  // namespace game
