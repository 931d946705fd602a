// The ends of seasons between the real client and the real server.
#include "clubs/club_league_manager.h"
#include "competitions/league_manager.h"
#include "competitions/modals.h"
#include "social/club_manager.h"
#include "tests/support/game/served_table.h"
#include "wire/social/club_join.h"

namespace game {
namespace {

class Seasons : public ServedTable {
 protected:
  Seasons() {
    hearsAccount = true;
    WaitlistManager::Instance()->Resume();
  }
  // At once, for both sides.
  void PassDays(double days) {
    double seconds = days * 24 * 60 * 60;
    clock.Pass(seconds);
    game.utc += static_cast<int64_t>(seconds * 1000);
  }
  // As the lobby does when the week is over.
  void AskForClubLeague() {
    The<ClubLeagueManager>().ForceRefresh();
    The<ClubLeagueManager>().FetchData();
    Pass(1);
  }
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
    EXPECT_LT(Me().gold, account->user.coins);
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
  Me().xp = Me().leagueMinXp;
  The<LeagueManager>().FetchData();
  Pass(1);
  modals::OpenLeagueModal();
  Pass(1);
  EXPECT_FALSE(game.Shows("League result"));
  PassDays(7);
  Pass(4);
  EXPECT_TRUE(game.Shows("League result"));
  ExpectSameBalances();
}

}  // namespace
}  // namespace game
