#include "server/club_league.h"

#include <gmock/gmock.h>

#include <optional>

#include "engine/crypto.h"
#include "server/server.h"
#include "tests/server/hand_clock.h"
#include "tests/support/temporary_data.h"
#include "wire/account/login.h"
#include "wire/social/club_roles.h"

namespace server {
namespace {

constexpr double kDay = 24 * 60 * 60;

// A player at a phone, who remembers what they were told last.
struct Phone : Session {
  Phone(Server& server, const std::string& device) : Session(server) {
    join.deviceId = device;
    joined = true;
    server.Add(*this);
    Say("UG", wire::UserGet());
  }
  ~Phone() override { server.Remove(*this); }
  void SendText(std::string_view json) override {
    wire::Message<wire::UserPayload> login;
    wire::ClubLeagueMemberMessage answer;
    wire::YRMessage head;
    wire::FromJson(json, head);
    if (head.RouterHeader == "hb") return OnBeatAnswered();
    if (head.PayloadURI == "UG" && wire::FromJson(json, login)) user = *login.Payload;
    if (head.PayloadURI == "CLM" && wire::FromJson(json, answer)) standings = *answer.Payload;
  }
  void Close() override {}

  template <class Payload>
  void Say(const char* code, const Payload& payload) {
    wire::Message<Payload> message;
    message.RouterHeader = "us";
    message.PayloadURI = code;
    message.Payload = payload;
    server.Receive(*this, engine::crypto::ToBase64(wire::ToJson(message)));
  }
  // Coins and gems that the answer announces.
  std::pair<int, int> Ask() {
    Say("CLM", wire::ClubLeagueMember());
    return {standings.coins, standings.gems};
  }
  wire::UserPayload& Owned() { return player->user; }

  wire::UserPayload user;
  wire::ClubLeagueMember standings;
};

class ClubLeagueWeeks : public testing::Test {
 protected:
  ClubLeagueWeeks() {
    Start();
    // The start of a week.
    clock.Pass(server->clubLeague.Week().SecondsLeft() + 1);
  }
  void Start() { server.emplace(clock, data.Folder()); }
  void Stop() {
    server->players.Save();
    server->clubs.Save();
    server.reset();
  }
  Club& NewClub() { return server->clubs.Add({.name = "OWLS"}); }

  tests::TemporaryData data;
  tests::HandClock clock;
  std::optional<Server> server;
};

using testing::Pair;

TEST_F(ClubLeagueWeeks, TheBestGoUpAndAPrizeIsPaidOnce) {
  Phone phone(*server, "one");
  Enter(*server, NewClub(), *phone.player, "");
  EXPECT_THAT(phone.Ask(), Pair(-1, -1));
  EXPECT_EQ(phone.standings.members.size(), 15u);
  EXPECT_EQ(phone.standings.currentLeague, wire::ClubLeague::Bronze);
  EXPECT_FALSE(phone.standings.lastResult);

  phone.Owned().userClubData->clubPoints = 1'000'000;
  phone.Ask();
  EXPECT_EQ(phone.standings.members[0]->clubName, "OWLS");
  int64_t coins = phone.Owned().coins, gems = phone.Owned().gems;
  clock.Pass(7 * kDay);
  EXPECT_EQ(phone.Owned().coins, coins) << "the client would add it a second time";
  EXPECT_THAT(phone.Ask(), Pair(2000, 10));
  EXPECT_EQ(phone.standings.currentLeague, wire::ClubLeague::Silver1);
  EXPECT_EQ(phone.standings.lastResult->rank, 0);
  EXPECT_EQ(phone.standings.lastResult->selfClubPoints, 1'000'000);
  EXPECT_THAT(phone.Ask(), Pair(-1, -1));
  EXPECT_EQ(phone.Owned().coins, coins + 2000);
  EXPECT_EQ(phone.Owned().gems, gems + 10);
  EXPECT_EQ(phone.Owned().userClubData->clubPoints, 0);
}

TEST_F(ClubLeagueWeeks, EndWhileTheMachineSleeps) {
  Phone phone(*server, "one");
  Enter(*server, NewClub(), *phone.player, "");
  phone.Owned().userClubData->clubPoints = 1'000'000;
  clock.Sleep(7 * kDay);
  EXPECT_THAT(phone.Ask(), Pair(2000, 10));
}

TEST_F(ClubLeagueWeeks, WhoComesWhenItIsOverHadNoPartInIt) {
  Phone stays(*server, "one"), comes(*server, "two");
  Club& club = NewClub();
  Enter(*server, club, *stays.player, "");
  stays.Owned().userClubData->clubPoints = 1'000'000;
  clock.Sleep(7 * kDay);
  Enter(*server, club, *comes.player, "");
  EXPECT_THAT(comes.Ask(), Pair(-1, -1));
  EXPECT_FALSE(comes.standings.lastResult);
}

TEST_F(ClubLeagueWeeks, APrizeWaitsForTheNextLogin) {
  int64_t coins = 0;
  {
    Phone phone(*server, "one");
    Enter(*server, NewClub(), *phone.player, "");
    phone.Owned().userClubData->clubPoints = 1'000'000;
    coins = phone.Owned().coins;
  }
  Stop();
  clock.Pass(30 * kDay);
  Start();
  for (bool isFirst : {true, false}) {
    Phone phone(*server, "one");
    ASSERT_EQ(bool(phone.user.clubLeagueResult), isFirst);
    EXPECT_EQ(phone.user.coins, isFirst ? coins : coins + 2000) << "what the client adds to";
    EXPECT_EQ(phone.Owned().coins, coins + 2000);
    EXPECT_EQ(isFirst ? phone.user.clubLeagueResult->coins : 0, isFirst ? 2000 : 0);
    EXPECT_THAT(phone.Ask(), Pair(-1, -1));
    EXPECT_EQ(phone.user.userClubData->clubLeague, wire::ClubLeague::Silver1);
  }
}

TEST_F(ClubLeagueWeeks, WhoDidLittleGetsNothingAndWhoDidNothingIsLeftAlone) {
  Phone lazy(*server, "one"), keen(*server, "two"), alone(*server, "three");
  Club& club = NewClub();
  Enter(*server, club, *lazy.player, "");
  Enter(*server, club, *keen.player, "");
  Enter(*server, NewClub(), *alone.player, "");
  lazy.Owned().userClubData->clubPoints = 19;
  keen.Owned().userClubData->clubPoints = 1'000'000;
  clock.Pass(7 * kDay);
  EXPECT_THAT(lazy.Ask(), Pair(0, 0));
  EXPECT_THAT(keen.Ask(), Pair(2000, 10));
  EXPECT_THAT(alone.Ask(), Pair(-1, -1));
  EXPECT_EQ(alone.standings.lastResult->rank, 100);
  EXPECT_EQ(alone.standings.currentLeague, wire::ClubLeague::Bronze);
}

TEST_F(ClubLeagueWeeks, PointsStayUnlessTheStayWasLong) {
  Phone stays(*server, "one"), goes(*server, "two");
  for (int days : {3, 5}) {
    clock.Pass(server->clubLeague.Week().SecondsLeft() + 1);
    Club& old = NewClub();
    Club& next = NewClub();
    Enter(*server, old, *stays.player, "");
    Enter(*server, old, *goes.player, "");
    goes.Owned().userClubData->clubPoints = 300;
    clock.Pass(days * kDay);
    goes.Say("CLR",
             wire::ClubLeaveRequest{.clubCode = old.data.clubCode, .userID = goes.Owned().userId});
    EXPECT_FALSE(goes.Owned().userClubData);
    EXPECT_EQ(Describe(*server, old).weeklyClubPoints, days == 3 ? 300 : 0);
    Enter(*server, next, *goes.player, "");
    EXPECT_EQ(Describe(*server, next).weeklyClubPoints, days == 3 ? 0 : 300);
  }
}

}  // namespace
}  // namespace server
