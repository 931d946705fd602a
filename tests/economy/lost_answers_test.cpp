// What a screen does when the answer that it waits for is lost with the connection.

#include "account/config_manager.h"
#include "economy/games/mini_game.h"
#include "economy/games/pick_card_layer.h"
#include "economy/modals.h"
#include "economy/offers/offer_modal.h"
#include "economy/purchase_manager.h"
#include "engine/button.h"
#include "engine/input_field.h"
#include "foundation/modal_manager.h"
#include "play/matching/matching_layer.h"
#include "social/input_modal.h"
#include "social/modals.h"
#include "tests/support/game/player.h"
#include "wire/economy/ad_reward.h"
#include "wire/economy/card_bonus.h"
#include "wire/economy/chest.h"
#include "wire/economy/gem_island.h"
#include "wire/economy/offers.h"
#include "wire/economy/purchase.h"
#include "wire/economy/reward_config.h"

namespace game {
namespace {

using wire::GameCurrencyType;

// Every test starts something, lets the connection go one or more times and looks at which codes
// are sent again. Whether the server had handled the lost request is told by the player field
// alone: left as it was, the request never arrived; with more coins or a higher count, it was paid
// and only the answer is missing.
class LostAnswers : public LoggedIn {
 protected:
  LostAnswers() { game.Run(); }
  // The codes of all that is asked when the server has let the player in again.
  std::string Reconnect() {
    // What was sent before the loss is forgotten first, so the result holds only what the new
    // login causes. The login is answered with the player field as it stands at this moment, so a
    // test has to change it before it calls this.
    sent.clear();
    Network::Data({.RouterHeader = "ja"}, R"({"PY":{}})");
    Answer("UG", player);
    game.Run(0.1f);
    return SentCodes();
  }
  // The separators on both sides let only whole codes match. "PU, GGEAR" becomes ", PU, GGEAR,",
  // in which ", US," is not found. Each call is a complete reconnection, so two calls in a row are
  // two logins.
  bool Asks(const char* code) {
    return (", " + Reconnect() + ",").find(", " + std::string(code) + ",") != std::string::npos;
  }
  // Takes the first rewarded ad that was asked to load through its four events, with some game
  // time after each. The function given as meanwhile runs once, between the opening and the
  // reward. If no such ad exists the assertion leaves only this helper, and the test goes on after
  // it.
  void WatchFilm(const std::function<void()>& meanwhile = {}) {
    game.Run(0.2f);
    // The list is emptied before the answers run, so none is given twice and an answer that asks
    // for another initialization does not disturb the loop.
    for (auto& answer : std::exchange(phone.ads.initializing, {})) answer();
    game.Run(0.2f);
    auto film = std::ranges::find_if(
        phone.ads.made, [](const auto& ad) { return ad && ad->kind == "rewarded" && ad->loads; });
    ASSERT_NE(film, phone.ads.made.end());
    tests::FakeAd& ad = **film;
    for (auto* event : {&ad.loaded, &ad.opening, &ad.rewardEarned, &ad.closed}) {
      // The ad counts as loaded only for the first event; from the opening on it is used up.
      ad.isLoaded = event == &ad.loaded;
      ad.Raise(*event);
      game.Run(0.1f);
      if (event == &ad.opening && meanwhile) meanwhile();
    }
  }
  // The film is watched to its end and the screen closed, but its "GAR" stays without an answer.
  // The callers decide how that answer comes.
  void LeaveCinemaAfterAFilm() {
    player.adNum = 0;
    LogIn(player);
    modals::OpenRewardedAdsLayer();
    game.Run(1);
    game.Tap("Watch");
    WatchFilm();
    The<ModalManager>().CloseTopModal();
    game.Run(1);
  }

  wire::UserPayload player = RichPayload();
};

// The parameter tells whether the server had paid the film before the line broke.
struct FilmInChest : LostAnswers, testing::WithParamInterface<bool> {};

TEST_P(FilmInChest, IsPaidOnce) {
  bool wasPaid = GetParam();
  modals::OpenChestBox(wire::ChestType::AdRewardChest,
                       {{.type = GameCurrencyType::Gold, .count = 50},
                        {.type = GameCurrencyType::ChestAd, .count = 1}},
                       0);
  game.Run(4);
  game.TapAt({0, 0});
  game.Run(2);
  game.Tap("Watch and get it");
  WatchFilm();
  EXPECT_EQ(Sent<wire::ChestType>("CAR"), wire::ChestType::AdRewardChest);
  // No "CARA" comes in this case. The 70 coins that the login brings in addition are all that the
  // chest has to learn its prize from, and it must show them as "+70" instead of asking again.
  if (wasPaid) player.coins += 70;
  EXPECT_EQ(Asks("CAR"), !wasPaid);
  // A refusal must not hold the player in the chest either: without a prize to show, the tap below
  // still has to lead to the lobby.
  if (!wasPaid) Answer("CARA", wire::ChestAdRewardAck{.errorCode = 1});
  game.Run(3);
  EXPECT_EQ(game.Shows("+70"), wasPaid);
  game.TapAt({0, 0});
  game.Run(2);
  EXPECT_TRUE(game.Shows("Lobby")) << "a way out";
}

// Bool() yields false and then true, so with the empty prefix IsPaidOnce/0 is the unpaid case and
// IsPaidOnce/1 the paid one.
INSTANTIATE_TEST_SUITE_P(, FilmInChest, testing::Bool());

TEST_F(LostAnswers, AFilmOfTheCinemaIsPaidAlsoWhenItWasLeft) {
  LeaveCinemaAfterAFilm();
  EXPECT_TRUE(Asks("GAR"));
  // A count of 1 where the film was asked for at 0 says that the server has counted it, so the
  // claim ends without an answer of its own.
  player.adNum = 1;
  EXPECT_FALSE(Asks("GAR"));
}

TEST_F(LostAnswers, AFilmPaysOnlyWhereItWasAskedForLast) {
  player.adNum = 0;
  LogIn(player);
  modals::OpenRewardedAdsLayer();
  game.Run(1);
  game.Tap("Watch");
  // The first screen goes before its film has run. The one film that follows then belongs to the
  // reward box, and the exact comparison below would also show a second request as "GAR, GAR".
  The<ModalManager>().CloseTopModal();
  game.Run(1);
  modals::OpenRewardBox();
  game.Run(1);
  game.Tap("watchBtn");
  sent.clear();
  WatchFilm();
  EXPECT_EQ(SentCodes(), "GAR");
}

TEST_F(LostAnswers, AFilmThatHasBegunIsPaidAlsoWhenItsScreenIsLeft) {
  player.adNum = 0;
  LogIn(player);
  for (auto open : {&modals::OpenRewardedAdsLayer, &modals::OpenRewardBox}) {
    open();
    game.Run(1);
    game.Tap("Watch");
    sent.clear();
    // The screen is closed while the film runs, so the reward is earned when nobody is left on the
    // screen to receive it.
    WatchFilm([this] {
      The<ModalManager>().CloseTopModal();
      game.Run(1);
    });
    EXPECT_EQ(SentCodes(), "GAR");
    // The answer settles the claim. The login after it still says 0 films, and this must not be
    // taken for a film that the server has missed.
    Answer("ARA", wire::AdRewardAck{.adNumber = 1});
    // The next day nobody has watched any.
    EXPECT_FALSE(Asks("GAR"));
  }
}

TEST_F(LostAnswers, AFilmFillsTheRewardBoxOnce) {
  modals::OpenRewardBox();
  game.Run(1);
  game.Tap("watchBtn");
  WatchFilm();
  EXPECT_TRUE(Asks("GAR"));
  // The request carries the count from before the film. A login with the same count therefore
  // means unpaid, and one with a count higher by one means paid.
  EXPECT_EQ(Sent<wire::GetAdReward>("GAR").adNumber, player.adNum);
  ++player.adNum;
  EXPECT_FALSE(Asks("GAR"));
  game.Run(1);
  game.Tap("Collect");
  game.Run(1);
  EXPECT_TRUE(game.Shows("2/6"));
}

TEST_F(LostAnswers, TheCinemaShowsItsNextFilmWhenItWasLeftBeforeTheAnswer) {
  LeaveCinemaAfterAFilm();
  // The answer arrives while no cinema is open, so the count has to be kept outside the screen for
  // the next opening to offer a film.
  Answer("ARA", wire::AdRewardAck{.adNumber = 1});
  modals::OpenRewardedAdsLayer();
  game.Run(1);
  EXPECT_TRUE(game.Shows("Watch"));
}

// A film often outlives the connection.
TEST_F(LostAnswers, AFilmBringsItsSecondCardOnce) {
  for (bool isHeard : {false, true}) {
    // The round before has left 600 here, so the time is set back for the cards to be dealt again.
    player.dbTimeLeft = 0;
    LogIn(player);
    modals::OpenPickCardLayer();
    wire::CardBonus cards;
    cards.quantity = {100, 200, 300};
    cards.type = {GameCurrencyType::Gold, GameCurrencyType::Gold, GameCurrencyType::Gold};
    Answer("CB", cards);
    game.Run(2);
    game.world.Find<PickCard>()->OnClick();
    player.dbTimeLeft = 600;
    player.coins += 100;
    Answer("CBS", wire::CardSelectResponse{.quantity = 100,
                                           .type = GameCurrencyType::Gold,
                                           .dbTimeLeft = 600,
                                           .pickAgainGems = 1});
    game.Run(2);
    game.Tap("pickAgainBtn");
    sent.clear();
    WatchFilm();
    EXPECT_EQ(SentCodes(), "CBSA");
    EXPECT_TRUE(Asks("CBSA")) << "the server had not heard of it";
    The<ModalManager>().CloseTopModal();
    game.Run(1);
    EXPECT_TRUE(Asks("CBSA")) << "also when the cards were left";
    // What it brought may be spent by then.
    if (isHeard) Answer("CBSAA", wire::CardSelectAgainAck{.quantity = 300});
    // The two rounds end the claim in different ways. Heard, the answer alone has to do, since the
    // coins in the login have not grown; not heard, the 300 additional coins in the login have to
    // do.
    if (!isHeard) player.coins += 300;
    EXPECT_FALSE(Asks("CBSA")) << isHeard;
  }
}

TEST_F(LostAnswers, AFilmWinsTheStakeBackAlsoWhenTheResultWasLeft) {
  for (bool wasLeft : {false, true}) {
    Object& layer = game.Open("Matching/MatchingLayer");
    layer.Get<MatchingLayer>()->AddPlayer(0, "Nour", "avatar_7", "", false);
    layer.Get<MatchingLayer>()->ShowGameEnd({.ranks = {2, 1}, .recoveryCoins = 1'800}, {}, "");
    game.Run(3);
    game.Tap("Win coins back");
    sent.clear();
    WatchFilm();
    EXPECT_EQ(SentCodes(), "GGEAR");
    // As the end of the game told it.
    EXPECT_TRUE(Sent<wire::GetGameEndAdReward>("GGEAR").roomSummary.IsNull());
    // From here on the claim has to live without the layer that made it.
    if (wasLeft) layer.Destroy();
    EXPECT_TRUE(Asks("GGEAR"));
    player.coins += 1'800;
    // The left round gets the answer as well, and it must cope with the layer being gone. In the
    // other round the login with 1,800 more coins is enough, and the open layer shows them as
    // "1.8K".
    if (wasLeft) Answer("GEARA", wire::GameEndAdRewardAck{.value = 1'800, .type = "coins"});
    EXPECT_FALSE(Asks("GGEAR"));
    game.Run(3);
    EXPECT_EQ(game.Shows("1.8K"), !wasLeft);
    if (!wasLeft) layer.Destroy();
  }
}

TEST_F(LostAnswers, TheWheelStopsAtWhatTheServerHasPaid) {
  wire::SpinConfig wheel;
  // Eight different prizes, 100 to 800, so that an amount points to exactly one of them.
  for (int i = 1; i <= 8; ++i) wheel.elements.push_back({.type = 1, .value = 100 * i});
  The<ConfigManager>().UpdateSpinConfig(wheel);
  modals::OpenMiniGame();
  game.Run(1);
  game.world.Find<MiniGame>()->OnSpinClicked();
  game.Run(1);
  EXPECT_TRUE(Asks("US")) << "the server had not heard of it";
  // The login names no prize. The balance is 300 higher, which fits only the third element, and
  // there the wheel has to stop.
  player.spins = {"fb-3:8"};
  player.coins += 300;
  EXPECT_FALSE(Asks("US"));
  game.Run(12);
  EXPECT_TRUE(game.Shows("300 Coins")) << testing::PrintToString(game.Texts());
}

TEST_F(LostAnswers, AMagicChestShowsWhatTheServerHasPaid) {
  player.magicChest = 2;
  player.dbTimeLeft = 600;
  LogIn(player);
  modals::OpenMagicChestLayer();
  game.Run(2);
  game.Tap("openButton");
  EXPECT_TRUE(Asks("DB")) << "the server had not heard of it";
  // One chest less and 70 coins more tell together that the chest was opened and what was in it.
  --player.magicChest;
  player.coins += 70;
  EXPECT_FALSE(Asks("DB"));
  game.Run(5);
  EXPECT_TRUE(game.Shows("+70")) << testing::PrintToString(game.Texts());
}

// Also when it is opened again while it still slides out.
TEST_F(LostAnswers, WhatWasLeftTakesNoOtherSpinOrChest) {
  player.magicChest = 2;
  player.dbTimeLeft = 600;
  LogIn(player);
  // After the long pause the closed screen has gone, after the short one it is still there beside
  // the new one. In contrast to a film, a spin or a chest whose screen was closed is not asked for
  // again, even though the login shows nothing paid.
  for (float pause : {1.0f, 0.1f}) {
    modals::OpenMiniGame();
    game.Run(1);
    game.world.Find<MiniGame>()->OnSpinClicked();
    The<ModalManager>().CloseTopModal();
    game.Run(pause);
    modals::OpenMiniGame();
    game.Run(1);
    EXPECT_FALSE(Asks("US")) << pause;
    The<ModalManager>().CloseTopModal();
    game.Run(1);

    modals::OpenMagicChestLayer();
    game.Run(2);
    game.Tap("openButton");
    The<ModalManager>().CloseTopModal();
    game.Run(pause);
    modals::OpenMagicChestLayer();
    game.Run(1);
    EXPECT_FALSE(Asks("DB")) << pause;
    The<ModalManager>().CloseTopModal();
    game.Run(1);
  }
}

TEST_F(LostAnswers, AnOwnedIslandStaysOwned) {
  modals::OpenGemIslandLayer();
  wire::GemIslandDataAck islands{
      .gemIslandData = wire::GemIslandData{.AllIslandData = {{"Driftwood", wire::IslandData()}},
                                           .fillCount = 7,
                                           .maxGemMiningCap = 100}};
  Answer("GIDA", islands);
  game.Run(1);
  game.Tap("Claim");
  EXPECT_TRUE(Asks("GID"));
  // The same data comes a second time after the claim was repeated. Going one island on and one
  // back makes the layer show the first one anew.
  Answer("GIDA", islands);
  game.Tap("nextBtn");
  game.Run(1);
  game.Tap("prevBtn");
  game.Run(1);
  EXPECT_TRUE(game.IsShown("Claim"));
}

TEST_F(LostAnswers, APurchaseIsReportedUntilItIsAnswered) {
  phone.store.products = {{.id = "coins_1", .available = true}};
  The<PurchaseManager>().InitializePurchasing();
  phone.store.initializing.back().answer(true);
  game.Run();
  // The purchase is only put among those that the store holds and no event is raised, so the
  // reports below can come only from the check at the login.
  phone.store.unconfirmed = {{.productId = "coins_1", .transactionId = "order", .token = "token"}};
  EXPECT_TRUE(Asks("PU"));
  EXPECT_TRUE(Asks("PU"));
  wire::CompletePurchaseAck paid{.success = true, .pkgId = "coins_1", .transactionID = "order"};
  paid.coins = 500;
  Answer("PU", paid);
  EXPECT_FALSE(Asks("PU"));
}

TEST_F(LostAnswers, ACodeThatWasAcceptedIsNotAskedForAgain) {
  modals::OpenReferralInfoModal(50, "NOUR2727");
  game.Run(1);
  game.Tap("Enter the code");
  game.Run(1);
  game.Get<InputField>("input").SetText("PAWN0002");
  game.world.Find<InputModal>()->OnEnterBtnPressed();
  // The login still knows of no code, so the input has to stay open for another try.
  Reconnect();
  EXPECT_TRUE(game.IsShown("input")) << "the server had not heard of it";
  game.world.Find<InputModal>()->OnEnterBtnPressed();
  // Now the login itself says that the code was accepted. This has to close the input and tell of
  // the 50 gems, though no answer to the code ever came.
  player.installClaimed = true;
  player.referralBonus = 50;
  Reconnect();
  game.Run(1);
  EXPECT_FALSE(game.IsShown("input"));
  EXPECT_TRUE(game.Shows("50 gems, because a friend brought you here!"));
}

// Whoever closes the offer before its chest was opened.
TEST_F(LostAnswers, AChestThatWasPaidForIsOpened) {
  player.newbieOffer = wire::NewbieOffer{.chestType = 1, .packageId = "newbie_1", .duration = 99};
  LogIn(player);
  modals::OpenNewbieOfferModal(5, 1, 1, "", "newbie_1", false);
  game.Run(1);
  wire::CompletePurchaseAck paid{.success = true, .pkgId = "newbie_1", .transactionID = "order"};
  paid.newbiePurchaseReward = wire::NewbiePurchaseReward{
      .chestRewardData = {wire::ChestRewardData{.type = GameCurrencyType::Gem, .count = 9}}};
  Answer("PU", paid);
  game.Run(1);
  // The offer is closed after the payment but before its chest has appeared; the chest must not
  // depend on the offer that started it.
  The<ModalManager>().CloseModalByName("NewbieOfferModal");
  game.Run(4);
  EXPECT_TRUE(The<ModalManager>().IsModalOpenByName("ChestBoxNew"));
}

}  // namespace
}  // namespace game
