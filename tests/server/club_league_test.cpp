/*
 * Runs whole weeks of the club league on a clock moved by hand and checks ranks, promotions and
 * prizes. A test enters players into clubs, sets their points directly, lets the week end and then
 * asks for the standings. The prize is paid when the player asks or logs in, not when the week
 * ends, so the order of these steps matters. Stop and Start put a restart in between, with the
 * same data folder.
 */
#include "server/clubs/club_league.h"

#include <gmock/gmock.h>

#include <optional>

#include "tests/server/test_phone.h"
#include "wire/social/club_roles.h"

namespace server {
namespace {

constexpr double kDay = 24 * 60 * 60;

class ClubLeagueWeeks : public testing::Test {
 protected:
  ClubLeagueWeeks() {
    Start();
    // The start of a week.
    clock.Pass(server->clubLeague.Week().SecondsLeft() + 1);
  }
  void Start() { server.emplace(clock, data.Folder()); }
  // Saves first, because the next Start knows only what is in the folder. Phones refer to the
  // server and have to be gone before this.
  void Stop() {
    server->players.Save();
    server->clubs.Save();
    server.reset();
  }
  Club& NewClub() { return server->clubs.Add({.name = "OWLS"}); }
  // Coins and gems that the answer announces.
  std::pair<int, int> Ask(TestPhone& phone) {
    standings = phone.Ask<wire::ClubLeagueMember>("CLM", "CLM");
    return {standings.coins, standings.gems};
  }

  // The server uses the clock and the folder, so it is declared after them and destroyed before
  // them.
  tests::TemporaryData data;
  tests::HandClock clock;
  std::optional<Server> server;
  wire::ClubLeagueMember standings;  // as told last
};

using testing::Pair;

TEST_F(ClubLeagueWeeks, TheBestGoUpAndAPrizeIsPaidOnce) {
  TestPhone phone(*server, "one");
  Enter(*server, NewClub(), *phone.player, "");
  EXPECT_THAT(Ask(phone), Pair(-1, -1));
  EXPECT_EQ(standings.members.size(), 15u);
  EXPECT_EQ(standings.currentLeague, wire::ClubLeague::Bronze);
  EXPECT_FALSE(standings.lastResult);

  phone.player->user.userClubData->clubPoints = 1'000'000;
  Ask(phone);
  EXPECT_EQ(standings.members[0]->clubName, "OWLS");
  int64_t coins = phone.player->user.coins, gems = phone.player->user.gems;
  clock.Pass(7 * kDay);
  // Compared before Ask, which is what pays the prize. Asking once more gives -1 and leaves the
  // coins as they are.
  EXPECT_EQ(phone.player->user.coins, coins) << "the client would add it a second time";
  EXPECT_THAT(Ask(phone), Pair(2000, 10));
  EXPECT_EQ(standings.currentLeague, wire::ClubLeague::Silver1);
  EXPECT_EQ(standings.lastResult->rank, 0);
  EXPECT_EQ(standings.lastResult->selfClubPoints, 1'000'000);
  EXPECT_THAT(Ask(phone), Pair(-1, -1));
  EXPECT_EQ(phone.player->user.coins, coins + 2000);
  EXPECT_EQ(phone.player->user.gems, gems + 10);
  EXPECT_EQ(phone.player->user.userClubData->clubPoints, 0);

  // A single point is not enough to hold the league, so the club falls from Silver1 back to
  // Bronze.
  phone.player->user.userClubData->clubPoints = 1;
  clock.Pass(7 * kDay);
  Ask(phone);
  EXPECT_EQ(standings.currentLeague, wire::ClubLeague::Bronze) << "the last go down";
}

TEST_F(ClubLeagueWeeks, EndWhileTheMachineSleeps) {
  TestPhone phone(*server, "one");
  Enter(*server, NewClub(), *phone.player, "");
  phone.player->user.userClubData->clubPoints = 1'000'000;
  // Same outcome as with Pass: the end of the week has to be noticed at the latest when the next
  // question comes.
  clock.Sleep(7 * kDay);
  EXPECT_THAT(Ask(phone), Pair(2000, 10));
}

TEST_F(ClubLeagueWeeks, ThePrizesOfTwoWeeksArePaidTogether) {
  TestPhone phone(*server, "one");
  Enter(*server, NewClub(), *phone.player, "");
  for (int week = 0; week < 2; ++week) {
    phone.player->user.userClubData->clubPoints = 1'000'000;
    clock.Pass(7 * kDay);
  }
  // The first week is won in Bronze for 2000 coins and 10 gems, the second in Silver1 for 4000 and
  // 15. One answer announces 6000 and 25.
  EXPECT_THAT(Ask(phone), Pair(2000 + 4000, 10 + 15));
}

TEST_F(ClubLeagueWeeks, WhoComesWhenItIsOverHadNoPartInIt) {
  TestPhone stays(*server, "one"), comes(*server, "two");
  Club& club = NewClub();
  Enter(*server, club, *stays.player, "");
  stays.player->user.userClubData->clubPoints = 1'000'000;
  clock.Sleep(7 * kDay);
  // The week is already over but nobody has asked yet. Entering must not make the newcomer a
  // member of the finished week.
  Enter(*server, club, *comes.player, "");
  EXPECT_THAT(Ask(comes), Pair(-1, -1));
  EXPECT_FALSE(standings.lastResult);
}

TEST_F(ClubLeagueWeeks, APrizeWaitsForTheNextLogin) {
  int64_t coins = 0;
  {
    TestPhone phone(*server, "one");
    Enter(*server, NewClub(), *phone.player, "");
    phone.player->user.userClubData->clubPoints = 1'000'000;
    coins = phone.player->user.coins;
  }
  Stop();
  // More than four weeks go by while no server runs, yet only one prize is paid and the club rises
  // only one league.
  clock.Pass(30 * kDay);
  Start();
  for (bool isFirst : {true, false}) {
    TestPhone phone(*server, "one");
    wire::UserPayload told = phone.Fetch();
    ASSERT_EQ(bool(told.clubLeagueResult), isFirst);
    // The first login tells the old coins together with the result, and the client adds the 2000
    // itself. The account already holds them, so the second login tells the new sum and no result.
    EXPECT_EQ(told.coins, isFirst ? coins : coins + 2000) << "what the client adds to";
    EXPECT_EQ(phone.player->user.coins, coins + 2000);
    EXPECT_EQ(isFirst ? told.clubLeagueResult->coins : 0, isFirst ? 2000 : 0);
    EXPECT_THAT(Ask(phone), Pair(-1, -1));
    EXPECT_EQ(told.userClubData->clubLeague, wire::ClubLeague::Silver1);
  }
}

TEST_F(ClubLeagueWeeks, WhoDidLittleGetsNothingAndWhoDidNothingIsLeftAlone) {
  TestPhone lazy(*server, "one"), keen(*server, "two"), alone(*server, "three");
  TestPhone busy(*server, "four");
  Club& club = NewClub();
  Enter(*server, club, *lazy.player, "");
  Enter(*server, club, *keen.player, "");
  Enter(*server, club, *busy.player, "");
  Enter(*server, NewClub(), *alone.player, "");
  // The limit lies between 19 and 20 points: 20 bring the club's full prize, 19 nothing, although
  // both belong to the same winning club.
  lazy.player->user.userClubData->clubPoints = 19;
  busy.player->user.userClubData->clubPoints = 20;
  keen.player->user.userClubData->clubPoints = 1'000'000;
  clock.Pass(7 * kDay);
  EXPECT_THAT(Ask(lazy), Pair(0, 0));
  EXPECT_THAT(Ask(keen), Pair(2000, 10));
  EXPECT_THAT(Ask(busy), Pair(2000, 10));
  EXPECT_THAT(Ask(alone), Pair(-1, -1));
  // These standings are those of the last Ask, by the club without a point. It has a result with
  // rank 100, but no prize is announced and it stays in its league.
  EXPECT_EQ(standings.lastResult->rank, 100);
  EXPECT_EQ(standings.currentLeague, wire::ClubLeague::Bronze);
}

TEST_F(ClubLeagueWeeks, PointsStayUnlessTheStayWasLong) {
  TestPhone stays(*server, "one"), goes(*server, "two");
  // After three days the 300 points stay with the old club, after five they go along to the next
  // one. Each round starts at the beginning of a week, so that neither stay runs past its end.
  for (int days : {3, 5}) {
    clock.Pass(server->clubLeague.Week().SecondsLeft() + 1);
    Club& old = NewClub();
    Club& next = NewClub();
    Enter(*server, old, *stays.player, "");
    Enter(*server, old, *goes.player, "");
    goes.player->user.userClubData->clubPoints = 300;
    clock.Pass(days * kDay);
    goes.Say(
        "us", "CLR",
        wire::ClubLeaveRequest{.clubCode = old.data.clubCode, .userID = goes.player->user.userId});
    EXPECT_FALSE(goes.player->user.userClubData);
    EXPECT_EQ(Describe(*server, old).weeklyClubPoints, days == 3 ? 300 : 0);
    Enter(*server, next, *goes.player, "");
    EXPECT_EQ(Describe(*server, next).weeklyClubPoints, days == 3 ? 0 : 300);
  }
}

}  // namespace
}  // namespace server
