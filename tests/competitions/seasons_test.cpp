// The ends of seasons between the real client and the real server.
#include "clubs/club_league_manager.h"
#include "competitions/big_bet/big_bet_tiers.h"
#include "competitions/big_bet/big_bet_tile.h"
#include "competitions/lb_event/lb_event_page.h"
#include "competitions/league_manager.h"
#include "competitions/modals.h"
#include "social/club_manager.h"
#include "tests/support/game/served_table.h"
#include "wire/social/club_join.h"

namespace game {
namespace {

// Runs the client beside a server whose clock the test can move. Me() is the player as the client
// knows it, account->user the same player on the server, and the tests compare the two to see
// whether a prize was paid once on each side.
class Seasons : public ServedTable {
 protected:
  Seasons() {
    hearsAccount = true;
    WaitlistManager::Instance()->Resume();
  }
  // At once, for both sides.
  void PassDays(double days) {
    // The server's clock takes seconds and the client's milliseconds: one day is 86,400 for the
    // first and 86,400,000 for the second. Both must move by the same span, or the sides disagree
    // about which season has ended. No frame runs here, so callers let time pass afterwards.
    double seconds = days * 24 * 60 * 60;
    clock.Pass(seconds);
    game.utc += static_cast<int64_t>(seconds * 1000);
  }
  // As the lobby does when the week is over.
  void AskForClubLeague() {
    The<ClubLeagueManager>().ForceRefresh();
    The<ClubLeagueManager>().FetchData();
    // Leaves time for the answer before the caller looks at it.
    Pass(1);
  }
  // Stands for the server telling the client its balance.
  void TakeBalances() {
    Me().SetGold(account->user.coins);
    Me().SetGem(account->user.gems);
  }
  void ExpectSameBalances() {
    EXPECT_EQ(Me().gold, account->user.coins);
    EXPECT_EQ(Me().gems, account->user.gems);
  }
};

TEST_F(Seasons, AClubWeekPaysItsPrizeOnce) {
  // Without this the wait below could end at once on an old club.
  Me().clubData = nullptr;
  Network::Send("us", "CJR",
                wire::ClubInviteAccept{.clubCode = server.clubs.All().front()->data.clubCode});
  ASSERT_TRUE(Wait([&] { return bool(Me().clubData); }, 30));
  auto& league = The<ClubLeagueManager>();
  AskForClubLeague();
  EXPECT_EQ(league.GetMembers().size(), 15);

  // With a balance from the server while the prize waits, and without one.
  for (bool isTold : {false, true}) {
    SCOPED_TRACE(isTold);
    account->user.userClubData->clubPoints = 5'000;
    TakeBalances();
    PassDays(7);
    AskForClubLeague();
    ASSERT_TRUE(
        Wait([] { return The<ModalManager>().IsModalOpenByName("ClubLeagueResultModal"); }, 10));
    // The server has paid already, while the client holds the prize back until it is collected.
    EXPECT_LT(Me().gold, account->user.coins);
    // In this round the client's balance includes the prize before the tap, so Collect must not
    // add it again. In the other round Collect has to add it. Both must end at the server's
    // numbers.
    if (isTold) TakeBalances();
    Pass(1);
    game.Tap("Collect");
    ExpectSameBalances();
    ASSERT_TRUE(Wait([] { return !The<ModalManager>().IsModalOpen(); }, 20));
    EXPECT_TRUE(league.HasLastLeagueResult());
  }
}

TEST_F(Seasons, ALeagueEndsWhileItIsWatched) {
  account->user.leagueEnabled = true;
  account->user.league = wire::League::Gold;
  Me().leagueEnabled = true;
  TakeBalances();
  // Exactly the minimum is enough to take part.
  Me().xp = Me().leagueMinXp;
  The<LeagueManager>().FetchData();
  Pass(1);
  modals::OpenLeagueModal();
  Pass(1);
  EXPECT_FALSE(game.Shows("League result"));
  PassDays(7);
  // The modal stays open throughout; the result has to come without being asked for.
  Pass(4);
  EXPECT_TRUE(game.Shows("League result"));
  ExpectSameBalances();
}

TEST_F(Seasons, AResultIsShownOnce) {
  Me().leagueEnabled = true;
  Me().xp = Me().leagueMinXp;
  auto& league = The<LeagueManager>();
  league.SetSelfData(wire::League::Gold, 1000, 0, 3, wire::LeagueResult{.rank = 3});
  league.ShowResult();  // the lobby asks for it, too
  Pass(2);
  EXPECT_TRUE(game.Shows("League result"));
  game.Tap("Okay");
  // Long enough for a second copy of the result to turn up if both requests had been kept.
  Pass(8);
  EXPECT_FALSE(The<ModalManager>().IsModalOpen());
}

// Awake or asleep, the page shows what can be joined now or later.
TEST_F(Seasons, EventsMakeRoomForTheNextOnes) {
  game.Open("Lobby/LbEventPage").Get<LbEventPage>()->Initialize(false);
  game.Open("Lobby/BigBetTile").Get<BigBetTile>()->Initialize(false);
  // Each value is added to the time before, so the checks fall at 0, 0.2, 1.1, 2.5, 4.5, 7.5,
  // 11.5, 19.5 and 119.5 hours, leaving out the seconds that pass in between.
  for (double hours : {0.0, 0.2, 0.9, 1.4, 2.0, 3.0, 4.0, 8.0, 100.0}) {
    SCOPED_TRACE(hours);
    PassDays(hours / 24);
    Pass(40);
    // An empty list also fails here, since all_of is true when there is nothing to look at.
    EXPECT_FALSE(std::ranges::all_of(The<ConfigManager>().GetBigBetConfig(),
                                     [](const auto& tier) { return !tier || IsOver(*tier); }));
    const auto& events = The<ConfigManager>().GetSortedLbEvent();
    EXPECT_EQ(events.size(), 3u);
    for (const auto& [id, event] : events)
      EXPECT_TRUE(game::IsOpen(*event) || IsUpcoming(*event)) << id;
    for (const char* title : {"Wins", "Captures", "Pawns home"}) EXPECT_TRUE(game.Shows(title));
  }
}

}  // namespace
}  // namespace game
