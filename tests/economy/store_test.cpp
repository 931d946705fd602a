/*
 * Checks what the store offers, what a tap buys and what the player is told when nothing can be
 * bought. The phone's store is a fake: a test lists its products, starts PurchaseManager, answers
 * the initialization by hand and runs a frame, and only then opens a dialog. Purchases are read
 * from the list of bought ids, while messages and prices are read from the screen.
 */
#include "engine/phone/store.h"
#include "economy/modals.h"
#include "economy/purchase_manager.h"
#include "economy/store/store_modals.h"
#include "economy/store/store_prices.h"
#include "examples/example.h"
#include "foundation/modal_manager.h"
#include "foundation/yr_time.h"
#include "lobby/table_manager.h"
#include "net/network.h"
#include "tests/support/game/game_fixture.h"

namespace game {
namespace {

// The old price is what the option's amount would cost at the largest pack's rate. With 9.99 for
// 100,000 coins, 20,000 cost 1.998, shown as $2.00; where 0 is passed, the pack's own 4.99 counts
// and gives 0.998, shown as 1.00 USD. A cost that is no number, or a largest pack without an
// amount, gives no comparison.
TEST(StorePrices, BigBetsCompareWithTheLargestPack) {
  wire::StoreOption option{.cost = "1.99", .grant = 20'000};
  wire::StoreOption largest{.currency = "USD", .cost = "4.99", .grant = 100'000};
  auto comparison = prices::Compare(option, largest, 9.99, "$");
  ASSERT_TRUE(comparison);
  EXPECT_EQ(comparison->oldPrice, "$2.00");
  EXPECT_EQ(comparison->multiplier, 1);
  EXPECT_EQ(prices::Compare(option, largest, 0, "")->oldPrice, "1.00 USD");
  option.cost = "soon";
  EXPECT_FALSE(prices::Compare(option, largest, 9.99, "$"));
  EXPECT_FALSE(prices::Compare({.cost = "1"}, {}, 9.99, "$"));
}

using StoreScreens = OnStage;

TEST_F(StoreScreens, WithoutAStoreATapSaysSo) {
  modals::OpenStoreModal(StoreType::Gold, -1, false);
  game.Run(1);
  game.Tap("0.99 USD");
  game.Run(0.5f);
  EXPECT_TRUE(game.Shows("Nothing can be bought on this device"));
}

TEST_F(StoreScreens, ThePhonesStoreSellsOnce) {
  phone.store.products = {{.id = "coins_1", .available = true, .priceText = "€ 0,99"}};
  The<PurchaseManager>().InitializePurchasing();
  // The fake store does not answer by itself. Until this reply and the frame after it, the dialog
  // would not have the phone's own price text, which the tap below looks for.
  phone.store.initializing.back().answer(true);
  game.Run();
  modals::OpenStoreModal(StoreType::Gold, -1, false);
  game.Run(1);
  game.Tap("€ 0,99");
  game.Run(0.1f);
  EXPECT_EQ(phone.store.bought.size(), 1u);
  // The tap merely asks the phone to buy. The dialog closes once the purchase has been completed.
  The<PurchaseManager>().CompletePurchase("coins_1");
  game.Run(1);
  EXPECT_FALSE(IsOpen("StoreModal"));
}

TEST_F(StoreScreens, ABoughtBoosterIsMeasuredInTime) {
  constexpr int kDay = 86'400;
  modals::OpenPaymentModal("XP boost", wire::GameCurrencyType::Boost, kDay, {});
  EXPECT_TRUE(game.Shows("1 day"));
}

TEST_F(StoreScreens, ASalePaidAtItsLastMomentIsShown) {
  user.ramadanSaleOffer = wire::RamadanSale{};
  user.ramadanSaleEnd = 1;  // long ago
  modals::OpenRamadanSaleModal(5, 5, "", true);
  // The sale's end has long passed, yet the dialog must stay to show what was paid for. It is
  // checked at 0.5 and again at 2.5 seconds, in case a later tick closes it.
  for (float seconds : {0.5f, 2.0f}) {
    game.Run(seconds);
    Raise("local-prize-fetched");
    EXPECT_TRUE(IsOpen("RamadanSaleModal"));
    EXPECT_FALSE(game.IsShown("buyBtn")) << "it can't be paid twice";
  }
}

TEST_F(StoreScreens, EachSaleSellsItsOwnPack) {
  phone.store.products = {{.id = "winter_sale_2", .available = true},
                          {.id = "new_year_sale_2", .available = true}};
  The<PurchaseManager>().InitializePurchasing();
  phone.store.initializing.back().answer(true);
  game.Run();
  // Swallows outgoing messages while the sales are open. The hook is static and would outlive this
  // test, so it is reset below.
  Network::standIn = [](std::string_view) {};
  for (auto type : {wire::SaleType::XmasSale, wire::SaleType::NewYearSale}) {
    // Pack index 1 belongs to the ids that end in 2, as the index counts from zero. Both sales
    // show the same price, so just the sale type can lead to the right product.
    user.saleOffer =
        wire::Sale{.packIndex = 1, .duration = YRTime::UnixTimeNow() + 60, .saleType = type};
    modals::OpenSaleModal(*user.saleOffer, false);
    game.Run(1);
    game.Tap("4.99 USD");
    Modals().CloseTopModal();
    game.Run(1);
  }
  Network::standIn = nullptr;
  EXPECT_EQ(phone.store.bought, (std::vector<std::string>{"winter_sale_2", "new_year_sale_2"}));
}

TEST_F(StoreScreens, BoostersCostTheGemsThatTheyName) {
  examples::Examples::Find("HomeScene")->open();
  TableManager::InScene()->OpenStore(2);
  game.Run(1.5f);
  // Tries both sides of the price: 54 gems are one too few and bring up the message, while exactly
  // 55 are enough.
  for (int gems : {54, 55}) {
    user.gems = gems;
    game.Tap("55");
    game.Run(1);
    EXPECT_EQ(game.Shows("You need more gems for this"), gems < 55);
    Modals().CloseCommonModal();
    game.Run(1);
  }
}

TEST_F(StoreScreens, AnUnknownSaleOpensNothing) {
  modals::OpenSaleModal({.saleType = static_cast<wire::SaleType>(3)}, false);
  EXPECT_FALSE(Modals().IsModalOpen());
}

TEST_F(StoreScreens, EachClubPackSellsItselfToMembers) {
  // These are the packs with the indexes 0 and 2 in the list below.
  phone.store.products = {{.id = "club_pack_1", .available = true, .priceText = "€ 11"},
                          {.id = "club_pack_3", .available = true, .priceText = "€ 33"}};
  The<PurchaseManager>().InitializePurchasing();
  phone.store.initializing.back().answer(true);
  game.Run();
  // In any order, and with one that does not exist.
  user.activePacks = {{"CBP", {2, 9, 0, -1}}};
  examples::Examples::Find("HomeScene")->open();
  TableManager::InScene()->OpenStore(3);
  game.Run(1.5f);
  // Without a club there is nobody to share it with.
  game.Tap("€ 11");
  modals::OpenClubOfferInfoModal(0);
  game.Run(1);
  game.world.Find<ClubOfferInfoModal>()->BuyClicked();
  Modals().CloseModalByName("ClubOfferInfoModal");
  game.Run(1);
  EXPECT_TRUE(phone.store.bought.empty());
  user.clubData = wire::UserClubData{.clubCode = "CLUB"};
  game.Tap("€ 11");
  game.Run(0.1f);
  // The first purchase is still pending, so another tap must not start a second one. It becomes
  // possible again once the store reports a failure.
  game.Tap("€ 11");
  EXPECT_EQ(phone.store.bought, std::vector<std::string>{"club_pack_1"});
  // Who thinks better of it may change their mind once more.
  phone.store.Raise(phone.store.purchaseFailed, std::string("club_pack_1"));
  game.Tap("€ 11");
  EXPECT_EQ(phone.store.bought.size(), 2u);
}

TEST_F(StoreScreens, TheSmallStoreShowsWhatIsMeantForThePlayer) {
  user.experimentData = {{"ISXP", 2}};
  modals::OpenStoreModal(StoreType::Gold, -1, false);
  EXPECT_TRUE(IsOpen("StoreModal"));
  // Clears away the first store, so that the check for the second one starts without it.
  Modals().Reload();
  user.experimentData = {{"ISXP", 1}};
  // The offer is limited to the two listed packs. The 0.99 pack is not among them and must be
  // missing.
  user.storeItems.coins = {"coins_5", "coins_3"};
  modals::OpenStoreModal(StoreType::Gold, -1, false);
  EXPECT_TRUE(IsOpen("StoreModalNew"));
  game.Run(1);
  EXPECT_TRUE(game.Shows("4.99 USD"));
  EXPECT_TRUE(game.Shows("19.99 USD"));
  EXPECT_FALSE(game.Shows("0.99 USD"));
}

}  // namespace
}  // namespace game
