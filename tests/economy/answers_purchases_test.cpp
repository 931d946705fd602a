/*
 * Feeds answers to purchases into the running game, under the codes PU for store packages and IGPA
 * for things bought with gems, and compares the Outcome with what the player, the events and the
 * queue should show. The fixture readies the store and resumes the wait list first, since each PU
 * test needs both. Beside the Outcome the tests read the store's list of confirmed purchases,
 * which tells whether a purchase was finished or left with the store. State carries over between
 * the answers of one test, so the order of its statements decides the amounts expected before each
 * change.
 */
#include "economy/purchase_manager.h"
#include "engine/settings.h"
#include "tests/support/game/answers.h"
#include "wire/economy/purchase.h"

namespace game {
namespace {

using wire::ChestRewardData;
using wire::CompletePurchaseAck;

class PurchaseAnswersTest : public AnswersTest {
 protected:
  PurchaseAnswersTest() {
    // The two ids differ only in the case of the first letter. Deliveries name the capitalised
    // one, while the refusals in Failures use the other.
    phone.store.products = {{.id = "Pack_499usd"}, {.id = "pack_499usd"}};
    PurchaseManager::Instance()->InitializePurchasing();
    // The store reports through a callback, so the pending request is answered here and the game
    // runs once to take that in before a test sends its first answer.
    phone.store.initializing.back().answer(true);
    game.Run();
    WaitlistManager::Instance()->Resume();
  }
  // A delivery for the package "pack_499usd".
  static CompletePurchaseAck Bought(CompletePurchaseAck ack) {
    // Static, so it counts on through all tests of the process and each delivery gets its own
    // transaction id. A repeated id is ignored, so a test that sends the same ack again as a new
    // purchase has to change transactionID itself.
    static int purchases = 0;
    ack.success = true;
    ack.pkgId = "Pack_499usd";
    ack.transactionID = "tx-" + std::to_string(++purchases);
    return ack;
  }
  // The store may forget the purchase, and those who count revenue know of it.
  bool IsSettled() {
    // Reading empties the list, so the result covers only what was confirmed since the last call.
    // Some tests call this and drop the result, to forget earlier confirmations before the answer
    // that matters.
    bool settled = !phone.store.confirmed.empty();
    phone.store.confirmed.clear();
    return settled;
  }
  // Changes only with the first successful delivery of a test. Several tests therefore begin with
  // a purchase of one coin, which keeps this text out of the later outcomes; the coin itself waits
  // for its window and moves no gold.
  static constexpr const char* kNewSession = "purchasedThisSession off>on";
};

TEST_F(PurchaseAnswersTest, CoinsCountWhenThePlayerAcceptsThem) {
  // Gold is missing from the player's changes, because the 5000 coins wait until the window is
  // accepted.
  EXPECT_EQ(After("PU", Bought({.coins = 5000})),
            (Outcome{.player = kNewSession, .events = "hide-newbie-offer", .queued = "9"}));
  // The event carries the package id in lower case, although the answer said "Pack_499usd".
  EXPECT_EQ(phone.social.events[0].name, "purchase_completed_pack_499usd");
  EXPECT_TRUE(IsSettled());
  game.Run(1);
  EXPECT_TRUE(game.Shows("5K Coins")) << testing::PrintToString(game.Texts());
  // Won meanwhile.
  Me().gold += 100;
  game.Tap("Okay");
  // 12000 at the start, 100 won while the window was open and 5000 bought make 17100. A total
  // worked out at delivery would lose the 100.
  EXPECT_EQ(Me().gold, 17'100);
  game.Run(1);
  EXPECT_EQ(Me().gold, 17'100);
}

TEST_F(PurchaseAnswersTest, ADeliveryCountsOnceAlsoAfterARefusal) {
  CompletePurchaseAck answer = Bought({.cardBonus = 3});
  // The refusal bears the same transaction id as the delivery after it. It must not mark that id
  // as done, or the paid goods would never arrive.
  After("PU", CompletePurchaseAck{
                  .pkgId = answer.pkgId, .errorCode = 1, .transactionID = answer.transactionID});
  EXPECT_EQ(After("PU", answer).player, std::string("cardsCount 2>5, ") + kNewSession);
  // The same id a second time changes nothing, raises no event and queues no window.
  EXPECT_EQ(After("PU", answer), Outcome());
}

TEST_F(PurchaseAnswersTest, ANewLoginHoldsTheGoodsAlready) {
  After("PU", Bought({.gems = 50}));
  game.Run(1);
  // The login replaces the player with a payload of 340 gems while the window of the purchase is
  // still waiting. Accepting it afterwards must not add the 50 again, which would make 390.
  LogIn(RichPayload());
  game.Tap("Okay");
  EXPECT_EQ(Me().gems, 340);
}

TEST_F(PurchaseAnswersTest, InAGameTheyAreShownAtOnce) {
  game.LoadScene("GameScene");
  // Outside a game the window goes into the queue. In the game scene nothing is queued and the
  // window is open as soon as the answer is handled.
  EXPECT_EQ(After("PU", Bought({.gems = 50})).queued, "");
  EXPECT_TRUE(ModalManager::Instance()->IsModalOpenByName("PaymentModal"));
}

TEST_F(PurchaseAnswersTest, OtherGoodsCountAtOnce) {
  After("PU", Bought({.coins = 1}));
  // Unlike coins, these are credited with the answer itself and without a tap: 1 chest and 2 more
  // make 3, and below 2 cards and 3 more make 5.
  EXPECT_EQ(
      After("PU", Bought({.magicChest = 2})),
      (Outcome{.player = "magicChestCount 1>3", .events = "hide-newbie-offer", .queued = "9"}));
  EXPECT_EQ(After("PU", Bought({.cardBonus = 3})).player, "cardsCount 2>5");
  EXPECT_EQ(After("PU", Bought({.xpMul = 3, .xpMulExp = 3600})),
            (Outcome{.player = "xpBoostTime 0>3600, xpMul 0>3",
                     .events = "booster-update, hide-newbie-offer",
                     .queued = "9"}));
  // A successful delivery that names no goods still hides the offer and queues the window.
  EXPECT_EQ(After("PU", Bought({})), (Outcome{.events = "hide-newbie-offer", .queued = "9"}));
}

TEST_F(PurchaseAnswersTest, Bundles) {
  After("PU", Bought({.coins = 1}));
  CompletePurchaseAck vault = Bought({});
  vault.vaultRewardAck = wire::VaultRewardAck{
      .vaultCoins = 800,
      .vaultGems = 1,
      .chestRewardData = {ChestRewardData{.type = wire::GameCurrencyType::Miner, .count = 1}}};
  // The vault's 800 coins and 1 gem are added at once, the miner comes from the chest rewards
  // inside the bundle, and the player's own vault drops to 0.
  EXPECT_EQ(After("PU", vault),
            (Outcome{.player = "gems 340>341, gold 12000>12800, miners 0>1, vaultCoins 800>0",
                     .events = "hide-newbie-offer",
                     .queued = "9"}));

  CompletePurchaseAck festival = Bought({});
  festival.ramadanSaleRewardAck = wire::RamadanSaleRewardAck{.coins = 10, .diceId = "moon"};
  EXPECT_EQ(
      After("PU", festival),
      (Outcome{.player = "gold 12800>12810, readySpecialDices ->moon, "
                         "specialDices special_1>special_1 moon",
               .events = "dice-notif-update, hud-update, hide-ramadan-sale, hide-newbie-offer",
               .queued = "9"}));
  // A fresh id makes this a second purchase of the same bundle. The coins are added again, but the
  // dice "moon" is already owned and must not be listed twice.
  festival.transactionID = "second festival";
  EXPECT_EQ(After("PU", festival).player, "gold 12810>12820");

  CompletePurchaseAck sale = Bought({});
  sale.saleRewardAck = wire::SaleRewardAck{.coins = 10, .saleType = wire::SaleType::XmasSale};
  IsSettled();
  // The player needs a running sale here, so that the check below can see the answer remove it.
  Me().saleOffer = wire::Sale();
  EXPECT_EQ(After("PU", sale),
            (Outcome{.player = "gold 12820>12830",
                     .events = "dice-notif-update, hud-update, hide-sale, hide-newbie-offer",
                     .queued = "9"}));
  EXPECT_FALSE(Me().saleOffer) << "it is sold once";
  EXPECT_TRUE(IsSettled());
  // Of a sale that this version does not know, the store keeps the purchase.
  sale.saleRewardAck->saleType = wire::SaleType::None;
  sale.transactionID = "unknown sale";
  // The coins are credited even so, from 12830 to 12840, but no event is raised and no window is
  // queued.
  EXPECT_EQ(After("PU", sale), (Outcome{.player = "gold 12830>12840"}));
  EXPECT_FALSE(IsSettled());

  // Amounts outside the bundle win.
  vault.coins = 100;
  vault.transactionID = "second vault";
  // Neither the 800 coins nor the miner of the vault arrive, and the 100 plain coins do not show
  // yet because they wait to be accepted.
  EXPECT_EQ(After("PU", vault), (Outcome{.events = "hide-newbie-offer"}));
  EXPECT_TRUE(IsSettled());
}

TEST_F(PurchaseAnswersTest, FirstPurchase) {
  After("PU", Bought({.coins = 1}));
  CompletePurchaseAck first = Bought({});
  first.newbiePurchaseReward = wire::NewbiePurchaseReward{
      .coins = 5,
      .chestRewardData = {ChestRewardData{.type = wire::GameCurrencyType::Gem, .count = 9}},
      .diceId = "sun"};
  Me().newbieOffer = wire::NewbieOffer{.chestType = 1};
  // With chestType 1 the chest's 9 gems and the 5 coins are given, and the dice "sun" is left out.
  EXPECT_EQ(After("PU", first), (Outcome{.player = "gems 340>349, gold 12000>12005",
                                         .events = "hud-update, hide-newbie-offer",
                                         .queued = "9"}));
  // With chestType 0 it is the other way round: the dice is given and the gems are not. The choice
  // hangs on the player's own offer, since the answer is the same but for its id.
  Me().newbieOffer->chestType = 0;
  first.transactionID = "second";
  EXPECT_EQ(After("PU", first).player,
            "gold 12005>12010, readySpecialDices ->sun, specialDices special_1>special_1 sun");

  // The offer has ended meanwhile.
  Me().newbieOffer = nullptr;
  IsSettled();
  first.transactionID = "third";
  // Without an offer the gems are given, as for chestType 1, and the purchase is settled all the
  // same.
  EXPECT_EQ(After("PU", first), (Outcome{.player = "gems 349>358, gold 12010>12015",
                                         .events = "hud-update, hide-newbie-offer"}));
  EXPECT_TRUE(IsSettled());
}

TEST_F(PurchaseAnswersTest, SpecialEvents) {
  After("PU", Bought({.coins = 1}));
  CompletePurchaseAck pass = Bought({});
  pass.specialEventRPPurchaseAck = wire::SpecialEventRPPurchaseAck{
      .rpPurchased = true, .primaryAmmoGrant = 3, .secondaryAmmoGrant = 1, .eventID = "cannon-1"};
  // The grants are added to the ammunition of the event named by eventID, 5 to 8 and 0 to 1, and
  // the pass is switched on.
  EXPECT_EQ(After("PU", pass),
            (Outcome{.player = "cannon-1 5/0/0/0/0/off>8/1/0/0/0/on",
                     .events = "special-event-ammo-update, special-event-rp-purchased, "
                               "hide-newbie-offer",
                     .queued = "9"}));
  CompletePurchaseAck ammo = Bought({});
  ammo.specialEventAmmoPurchaseAck =
      wire::SpecialEventAmmoPurchaseAck{.primaryAmmoGrant = 2, .eventID = "cannon-1"};
  EXPECT_EQ(After("PU", ammo), (Outcome{.player = "cannon-1 8/1/0/0/0/on>10/1/0/0/0/on",
                                        .events = "special-event-ammo-update, hide-newbie-offer",
                                        .queued = "9"}));
  IsSettled();
  ammo.specialEventAmmoPurchaseAck->eventID = "unknown";
  // An event the player does not have gives nothing and stays unconfirmed, so the store keeps the
  // purchase.
  EXPECT_EQ(After("PU", ammo), Outcome());
  EXPECT_FALSE(IsSettled());
}

TEST_F(PurchaseAnswersTest, Failures) {
  struct {
    int code;
    const char* words;
    bool shown;
  } cases[] = {
      {0, "", false}, {2, "Sorry", false}, {1, "", true}, {1, "Sorry", true}, {5, "", true}};
  for (const auto& c : cases) {
    EXPECT_EQ(After("PU",
                    CompletePurchaseAck{
                        .pkgId = "pack_499usd", .errorCode = c.code, .errorMessage = c.words}),
              Outcome());
    EXPECT_EQ(ModalManager::Instance()->IsModalOpenByName("CommonModal"), c.shown) << c.code;
    if (c.shown) {
      // A message from the server is shown as it is. Without one, only the button is looked for.
      EXPECT_TRUE(game.Shows(*c.words ? c.words : "Okay"));
    }
    // A failed purchase is confirmed too, whether or not the player is told.
    EXPECT_TRUE(IsSettled()) << c.code;
  }
}

TEST_F(PurchaseAnswersTest, Revenue) {
  engine::settings::Set("attribution_purchase_event", "token");
  After("PU", Bought({.coins = 1}));
  ASSERT_EQ(phone.attribution.revenues.size(), 1u);
  const auto& [token, revenue] = phone.attribution.revenues[0];
  EXPECT_EQ(token, "token");
  // Amount and currency are read from the end of the package id, "499usd".
  EXPECT_EQ(revenue.amount, 499);
  EXPECT_EQ(revenue.currency, "USD");
  EXPECT_EQ(revenue.callbackParameters.at("user_id"), "user-1");
  EXPECT_EQ(phone.social.events.back().value, 499);

  // An id without a price.
  for (const char* package : {"pack", "pack_usd", "pack_4x9usd", ""}) {
    phone.store.products = {{.id = package}};
    After("PU", CompletePurchaseAck{.pkgId = package});
    EXPECT_TRUE(IsSettled()) << package;
  }
  EXPECT_EQ(phone.attribution.revenues.size(), 1u);
}

TEST_F(PurchaseAnswersTest, BoostersForGems) {
  wire::InGamePurchaseAck ack{
      .gems = 300, .pkgID = "none", .goalBoosterLeft = 4, .killBoosterLeft = 8};
  // The gems are a new balance, not a difference. The booster counts in the answer are passed
  // over, because the package "none" is not a booster.
  EXPECT_EQ(After("IGPA", ack),
            (Outcome{.player = "gems 340>300",
                     .events = "hud-update, non-curr-buy-success(none), show-weekly-booster"}));
  ack.pkgID = "token_boost_1";
  // Now the counts are taken over, into the old and the new fields alike. Gems are not listed,
  // since they stand at 300 already.
  EXPECT_EQ(After("IGPA", ack).player,
            "newGoalBoosterLeft 0>4, newKillBoosterLeft 5>8, oldGoalBoosterLeft 0>4, "
            "oldKillBoosterLeft 5>8");
  ack.errorCode = 1;
  ack.gems = 0;
  // On an error the balance of 0 is not taken over. The failure event names the package, and
  // show-weekly-booster is raised as after a success.
  EXPECT_EQ(After("IGPA", ack),
            (Outcome{.events = "non-curr-buy-fail(token_boost_1), show-weekly-booster"}));
}

}  // namespace
}  // namespace game
