// The special event: its screens against the real server.
#include <gmock/gmock.h>

#include "account/config_manager.h"
#include "competitions/special/ktm_game_modal.h"
#include "competitions/special/ktm_shop.h"
#include "competitions/special/ktm_widget.h"
#include "economy/purchase_manager.h"
#include "engine/phone.h"
#include "engine/phone/downloads.h"
#include "examples/special_event.h"
#include "foundation/asset_manager.h"
#include "foundation/event_manager.h"
#include "foundation/event_payloads.h"
#include "foundation/modal_manager.h"
#include "foundation/number_formatter.h"
#include "foundation/yr_time.h"
#include "lobby/table_manager.h"
#include "server/login.h"
#include "server/special_events.h"
#include "tests/support/game/online_player.h"
#include "tests/support/game/served_table.h"
#include "wire/competitions/special_event.h"

namespace game {
namespace {

// Plays the event with one player on both sides. The account joins on the server first, then the
// client logs in with it and asks for the event's data. Mine() is the progress the client believes
// in and Theirs() the server's; tests set both alike when a step should be accepted, and just one
// of them when the sides are meant to differ.
class Cannon : public ServedTable {
 protected:
  Cannon() {
    hearsAccount = true;
    server::JoinSpecialEvent(clock, *account);
    // Read after the join, because begin() needs an entry to point at.
    id = account->user.specialEventData.begin()->first;
    LogIn(account->user);
    Network::Send("us", "GSEC", wire::List<wire::Text>{id});
    Pass(0.2f);
    examples::LoadEventTexts();
  }
  void Open(const char* screen) {
    examples::OpenEventScreen(screen, id);
    Pass(1);
  }
  // Both give references to the live progress, so a test can write through them, and a later read
  // sees what an answer has changed.
  wire::SpecialEventUserData& Mine() { return *Me().specialEventData[id]; }
  wire::SpecialEventUserData& Theirs() { return *account->user.specialEventData[id]; }
  // Holds the cannon long enough to load it, then waits for the shot to land and for the server to
  // hear of it. Letting go after 0.1 seconds fires nothing, as a test below shows.
  void Shoot() {
    game.Press("cannon");
    Pass(0.9f);
    game.Release();
    Pass(4);
  }

  std::string id;
};

// A login brings the texts anew, also of an event that has ended meanwhile.
TEST_F(Cannon, KeepsItsTextsWhenTheEventIsGone) {
  Open("KTMGameModal");
  The<ConfigManager>().RemoveSpecialEventConfig();
  // Makes the open screen write its texts anew, now with the event's data gone.
  Raise("locale-change");
  EXPECT_TRUE(game.Shows("Beat Baron Six"));
}

TEST_F(Cannon, ShotsOpenRewardsThatAreGivenOnce) {
  Open("KTMGameModal");
  EXPECT_TRUE(game.Shows("Beat Baron Six"));
  int ammo = Mine().primaryAmmo;
  game.Press("cannon");
  Pass(0.1f);
  game.Release();
  Pass(2);
  EXPECT_EQ(Mine().primaryAmmo, ammo) << "it was not loaded yet";
  int shots = 0;
  // Stops at the 60 points of the first reward, or after fifteen shots, so that misses cannot keep
  // the loop running. The counter is needed afterwards: the ammunition must have dropped by
  // exactly that number.
  for (; shots < 15 && Mine().points < 60; ++shots) Shoot();
  EXPECT_EQ(Mine().primaryAmmo, ammo - shots);
  EXPECT_EQ(Mine().primaryAmmo, Theirs().primaryAmmo);
  EXPECT_EQ(Mine().points, Theirs().points);
  ASSERT_GE(Mine().points, 60);
  // With a reward waiting, the cannon answers with a message.
  game.Press("cannon");
  Pass(0.2f);
  game.Release();
  EXPECT_TRUE(game.Shows("Take your reward first"));

  Open("KTMRewardModal");
  int64_t before = Me().gold;
  game.Tap("Claim");
  // The second tap falls into the same claim; 500 coins may be added once, not twice.
  game.Tap("Claim");
  Pass(0.3f);
  EXPECT_TRUE(game.Shows(NumberFormatter::ToSimpleK(double(before)))) << "coins are on their way";
  Pass(5);
  EXPECT_EQ(Me().gold, before + 500);
  EXPECT_EQ(Me().gold, account->user.coins);
  // The number of free rewards taken so far, which is also the index of the next one.
  EXPECT_EQ(Mine().rewardsToCollect, 1);
  // These requests go past the screens, so it is the server itself that must refuse them: type 2
  // is the free track, type 1 the paid one.
  Network::Send("us", "SER", wire::SpecialEventReward{.rewardType = 2, .eventID = id});
  Network::Send("us", "SER", wire::SpecialEventReward{.rewardType = 1, .eventID = id});
  Pass(1);
  EXPECT_EQ(Me().gold, account->user.coins);
  EXPECT_EQ(account->user.coins, before + 500) << "the next level, and the track that costs money";
}

TEST_F(Cannon, TheFirstPointsDoNotHideTheBannerOfTheTrack) {
  Mine().points = 25;
  Open("KTMRewardModal");
  Object& tip = game.Find("tip");
  Object& banner = game.Find("passContainer");
  ASSERT_TRUE(game.Shows("25/60"));
  // Positions are centres, so half the size leads to an edge. Along y the tip must end where the
  // banner begins or before, which means they do not overlap.
  EXPECT_LE(tip.Position().y + tip.Size().y / 2, banner.Position().y - banner.Size().y / 2);
}

TEST_F(Cannon, GoesOnWhenTheServerNeverHeardOfTheLastShot) {
  // Set on the client alone, as if the shot that earned the points had been lost on the way.
  Mine().points = 60;
  Open("KTMGameModal");
  EXPECT_TRUE(game.IsShown("collectBtnContainer"));
  // The server shows its own account, in which the points are missing. The client has to give up
  // its reward and let the player shoot again instead of waiting for a claim that would be
  // refused.
  server::ShowAccount(*server.Find(account->user.userId));
  Pass(1);
  EXPECT_FALSE(game.IsShown("collectBtnContainer"));
  Shoot();
  EXPECT_GT(Mine().points, 0);
}

TEST_F(Cannon, RunsOutOfAmmunition) {
  // Both sides get one shot of each kind, since a difference between them would decide the test
  // instead of the shooting.
  Mine().primaryAmmo = Theirs().primaryAmmo = 1;
  Mine().secondaryAmmo = Theirs().secondaryAmmo = 1;
  Open("KTMGameModal");
  // The first shot uses up the primary kind and brings the other cannon forward, and the second
  // empties that one.
  Shoot();
  EXPECT_TRUE(game.IsShown("secondaryAmmoCannon"));
  EXPECT_FALSE(game.IsShown("primaryAmmoCannon"));
  Shoot();
  EXPECT_EQ(Mine().secondaryAmmo, 0);
  EXPECT_EQ(Theirs().secondaryAmmo, 0);
  // With nothing left, a press must not take the count below 0.
  Shoot();
  EXPECT_EQ(Mine().secondaryAmmo, 0);
}

TEST_F(Cannon, ThePassOpensThePaidTrack) {
  Theirs().points = Mine().points = 400;
  Open("KTMRewardModal");
  // Counts the rewards that can be taken now. A track offers just its next reward, even with 400
  // points, so one track gives 1 and both give 2.
  auto open = [&] { return std::ranges::count(game.Texts(), "Claim"); };
  EXPECT_EQ(open(), 1);
  wire::CompletePurchaseAck bought{.success = true, .pkgId = "baron_pass_499usd"};
  // The sale is entered on the server first, then the client gets the same acknowledgement. If one
  // side missed it, the ammunition compared below would differ.
  EXPECT_TRUE(server::SellEventPackage(clock, *account, bought));
  Answer("PU", bought);
  Pass(1);
  EXPECT_TRUE(Mine().rpPurchased);
  EXPECT_EQ(open(), 2);
  EXPECT_EQ(Mine().primaryAmmo, Theirs().primaryAmmo);
  // Type 1 asks for the paid track, which the server now has to grant; its counter goes from 0 to
  // 1.
  Network::Send("us", "SER", wire::SpecialEventReward{.rewardType = 1, .eventID = id});
  Pass(5);
  EXPECT_EQ(Mine().paidRewardsToCollect, 1);
  EXPECT_EQ(Me().gold, account->user.coins);
}

TEST_F(Cannon, NothingIsSoldWithoutAStore) {
  Open("KTMAmmoSale");
  game.Tap("buyBtnActive");
  Pass(0.5f);
  EXPECT_TRUE(game.Shows("Nothing can be bought on this device"));
  // The button must be back after the refusal, so that the player is not left with a purchase that
  // cannot end.
  EXPECT_TRUE(game.IsShown("buyBtnActive"));
}

TEST_F(Cannon, NothingWaitsForWhatTheStoreDoesNotSell) {
  phone.store.products = {};
  The<PurchaseManager>().InitializePurchasing();
  // The store reports success although it has no products. The last request in the list is the one
  // made just above; earlier ones may stand before it.
  phone.store.initializing.back().answer(true);
  game.Run();
  Open("KTMAmmoSale");
  game.Tap("buyBtnActive");
  Pass(0.5f);
  // No answer will ever come for an unknown product, so the button must not stay in its waiting
  // state.
  EXPECT_TRUE(game.IsShown("buyBtnActive"));
}

// The second card is tapped before the answer to the first one has come.
TEST_F(Cannon, BothTracksCanBeTakenFromAtOnce) {
  // Progress is the same on both sides, so the server can grant both requests.
  for (auto* progress : {&Mine(), &Theirs()}) {
    progress->points = 400;
    progress->rpPurchased = true;
    progress->rewardsToCollect = 2;  // next is a chest, and coins on the paid track
  }
  Open("KTMRewardModal");
  using enum wire::GameCurrencyType;
  Raise("special-event-reward-call",
        EventDataSpecialEventRewardCall{.rewardType = 2, .currType = Chest, .rewardIndex = 2});
  Raise("special-event-reward-call",
        EventDataSpecialEventRewardCall{.rewardType = 1, .currType = Gold, .isPaidReward = true});
  Pass(1);
  // The chest belongs to the first request. The coins asked for right after it must not take its
  // place while the answer is on its way.
  EXPECT_TRUE(game.IsShown("ChestBoxNew(Clone)"));
}

TEST_F(Cannon, TheBalanceStaysWhileMoreCoinsFly) {
  for (auto* progress : {&Mine(), &Theirs()}) {
    progress->points = 60;
    progress->rpPurchased = true;
  }
  Open("KTMRewardModal");
  // The second reward sets off three seconds after the first. When the first coins are done, the
  // balance must not be hidden while the next ones need it.
  for (int track : {1, 2}) {
    Raise("special-event-reward-call", EventDataSpecialEventRewardCall{.rewardType = track});
    Pass(3);
  }
  EXPECT_TRUE(game.IsShown("balance"));
}

TEST(EventPrizes, EachKindIsCountedOnce) {
  using enum wire::GameCurrencyType;
  using wire::LevelReward;
  // Gold is added up: 500 and 100 make 600, and the paid 1000 makes 1600. Chests are counted by
  // reward and not by their number, so the free track has 1 and both tracks 2, not 5.
  wire::SpecialEventData event{.freeRewards = {LevelReward{500, Gold}, LevelReward{2, Chest},
                                               LevelReward{100, Gold}, LevelReward{5, Gem}},
                               .paidRewards = {LevelReward{3, Chest}, LevelReward{1000, Gold}}};
  auto totals = [&](bool hasPass) {
    std::vector<int64_t> all;
    for (const EventPrize& prize : PrizesOf(event, hasPass)) all.push_back(prize.total);
    return all;
  };
  EXPECT_THAT(totals(false), testing::ElementsAre(5, 600, 1));
  // With the pass the gems, which stand on the free track alone, are not listed.
  EXPECT_THAT(totals(true), testing::ElementsAre(1600, 2));
}

TEST(AmmoSale, ShowsTheOldPrice) {
  // The three cases fit one rule: round up to a whole amount, double it and take off a cent. 4.99
  // becomes 5, then 10, then 9.99; 5 is whole already and ends at the same price.
  EXPECT_EQ(OldPrice(4.99), "9.99");
  EXPECT_EQ(OldPrice(5), "9.99");
  EXPECT_EQ(OldPrice(0.99), "1.99");
}

// Downloads at once, but for the texts of events.
struct SlowTexts : Http {
  // Wraps the download in a call that can be made later. It captures copies, as the references
  // passed in may be gone by then. Addresses with "material" in them are held back until a test
  // runs them; the others start at once.
  void Get(const std::string& url, const Limits& limits, Answer<HttpResponse> done) override {
    auto get = [=, this] { web.Get(url, limits, done); };
    url.find("material") == url.npos ? get() : held.push_back(get);
  }
  Downloads web;
  std::vector<std::function<void()>> held;
};

TEST(SpecialEventsTile, WaitsForItsTexts) {
  tests::OnlinePlayer online;
  // Put in place before the assets are initialized, so that their downloads go through it. The
  // reference names the phone's own pointer, which is used again below to reach the held calls.
  auto& http = online.game.world.phone->http = std::make_unique<SlowTexts>();
  The<AssetManager>().Initialize();
  online.game.LoadScene("HomeScene");
  online.Wait([] { return The<AssetManager>().IsInitialized(); });
  bool hasLayouts = false;
  The<AssetManager>().GetSpecialEventPrefabs(
      CurrentUser().activeSpecialEvents.begin()->first,
      {The<AssetManager>(), [&](const auto&) { hasLayouts = true; }});
  // Now the layouts and the event's data are there and just the texts are missing, the state in
  // which a tile could show too early.
  online.Wait([&] { return hasLayouts && The<ConfigManager>().GetSpecialEventConfig(); });
  online.game.Run(2);
  // This is the key of a text and not the text itself; seeing it would mean that the tile did not
  // wait.
  EXPECT_FALSE(online.game.Shows("EVENT_TITLE"));
  // By now it is known that the event has yet to start.
  for (auto& [id, event] : The<ConfigManager>().GetSpecialEventConfig()->events) {
    // The start is kept both as a span and as a point in time, and both are moved so that they
    // agree.
    event->startTimeDuration = 1000;
    event->startTime = YRTime::UtcAfter(1000);
  }
  for (const auto& get : static_cast<SlowTexts&>(*http).held) get();
  online.WaitFor("Beat Baron Six");
  EXPECT_FALSE(online.game.world.Find<KTMAmmoSaleIcon>()) << "there is nothing to shoot at";
}

// With the bundles of the real server, whatever the event is at today.
struct SpecialEventInTheLobby : testing::Test {
  // The tile is on screen when a test begins, so a later check that it is gone means something.
  SpecialEventInTheLobby() {
    online.game.world.phone->http = std::make_unique<Downloads>();
    The<AssetManager>().Initialize();
    online.game.LoadScene("HomeScene");
    online.WaitFor("Beat Baron Six");
  }
  tests::OnlinePlayer online;
};

TEST_F(SpecialEventInTheLobby, EndsWhileThePlayerIsInTheStore) {
  TableManager::InScene()->OpenStore(0);
  // A reference into the player's own list, so clearing it below changes the player. The id has to
  // be read before that.
  auto& events = CurrentUser().activeSpecialEvents.begin()->second;
  The<ConfigManager>().RemoveSpecialEvent(events[0]);
  events.clear();
  // The lobby was out of view when the event ended, and has to notice on the way back.
  TableManager::InScene()->OpenHome();
  online.game.Run(1);
  EXPECT_FALSE(online.game.Shows("Beat Baron Six"));
}

// The server has ended it early.
TEST_F(SpecialEventInTheLobby, GivesWayToTheNext) {
  // The next event borrows the data of the running one and thus has the same title. Counting that
  // title tells the cases apart: 1 is a replaced tile, 2 would be the old one beside the new.
  wire::Message<wire::SpecialEvent> next;
  next.Payload.Make().events["next"] =
      The<ConfigManager>().GetSpecialEventConfig()->events.begin()->second;
  // The player's list names the new event before its data arrives.
  CurrentUser().activeSpecialEvents.begin()->second = {"next"};
  The<UserManager>().OnMessage("SEC", wire::ToJson(next));
  online.game.Run(1);
  EXPECT_EQ(std::ranges::count(online.game.Texts(), "Beat Baron Six"), 1);
}

// The layouts can be those of an earlier event, and there before anything is known of this one.
TEST_F(SpecialEventInTheLobby, SellsOnlyWhatIsKnownToRun) {
  auto isSold = [&] { return bool(online.game.world.Find<KTMAmmoSaleIcon>()); };
  auto& configs = The<ConfigManager>();
  // A copy, because the ids are still needed after the scene is loaded and the player may have
  // changed.
  auto events = CurrentUser().activeSpecialEvents.begin()->second;
  configs.RemoveSpecialEvent(events[0]);
  // The layouts are loaded already, so the scene could build the sale at once; without the event's
  // data it must not.
  online.game.LoadScene("HomeScene");
  online.game.Run(1);
  EXPECT_FALSE(isSold());
  Network::Send("us", "GSEC", events);
  online.Wait([&] { return configs.GetSpecialEventConfig()->events.contains(events[0]); });
  online.game.Run(1);
  // The server decides whether the event runs at the moment, so the expected result is worked out
  // from its answer: 0 or less means that it has started.
  bool hasStarted = configs.GetSpecialEventConfig()->events[events[0]]->startTimeDuration <= 0;
  EXPECT_EQ(isSold(), hasStarted);
}

TEST_F(SpecialEventInTheLobby, ATapLeadsToTheEvent) {
  // Advice for newcomers lies over it.
  online.game.world.Find<KTMWidget>()->OnClickActionBtn();
  // Either screen will do, since the state of the real event is not fixed here.
  online.Wait([&] {
    return online.game.IsShown("KTMRewardModal(Clone)") ||
           online.game.IsShown("KTMTeaserModal(Clone)");
  });
  auto& modals = The<ModalManager>();
  modals.CloseTopModal();
  online.game.Run(1);
  // After a login it is unknown for a moment.
  The<ConfigManager>().RemoveSpecialEvent(CurrentUser().activeSpecialEvents.begin()->second[0]);
  // The tile is still there while its data is gone, so the tap must open nothing, and must not
  // fail on the missing entry.
  online.game.world.Find<KTMWidget>()->OnClickActionBtn();
  online.game.Run(1);
  EXPECT_FALSE(modals.IsModalOpen());
}

}  // namespace
}  // namespace game
