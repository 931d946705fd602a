/*
 * Checks that leagues, events, quests and gifts pay each prize exactly once, whether the player is
 * connected, away or loses the connection. Test phones ask the server by message, while the tests
 * set scores, points and end times directly on the player and pass time on the clock. A prize can
 * be seen in two places, the balance that the server keeps and the one that a login reports, and
 * much of the checking is about which of them already includes it. Many tests therefore note the
 * coins first and ask twice, since the second answer must bring nothing.
 */
#include <gmock/gmock.h>

#include <optional>

#include "server/chests.h"
#include "server/leagues.h"
#include "server/special_events.h"
#include "server/standings.h"
#include "server/table/results.h"
#include "tests/server/test_phone.h"
#include "wire/competitions/lb_event_play.h"
#include "wire/economy/dice_value.h"
#include "wire/economy/pending_reward.h"

namespace server {
namespace {

constexpr double kWeek = 7 * 24 * 3600;

// Gives each test a fresh server and clock. League asks for the standings, whose request and
// answer share the code LM.
struct Competitions : testing::Test, TestServer {
  static wire::LeagueMember League(TestPhone& phone) {
    return phone.Ask<wire::LeagueMember>("LM", "LM");
  }
};

// A band reaches from the rank after the previous band down to its own startRank. With bands at 1
// and 3, rank 1 wins 50, ranks 2 and 3 win 20, and ranks 0 and 4 win nothing.
TEST(Standings, EachPlaceOfABandHasItsPrize) {
  wire::EventReward first{.startRank = 1}, others{.startRank = 3};
  first.rewards = {wire::RankReward{.count = 50}};
  others.rewards = {wire::RankReward{.count = 20}};
  auto prize = [&](int rank) {
    auto rewards = PrizeOf({first, others}, rank);
    return rewards.empty() ? 0 : rewards[0]->count;
  };
  EXPECT_EQ((std::vector{prize(0), prize(1), prize(2), prize(3), prize(4)}),
            (std::vector<int64_t>{0, 50, 20, 20, 0}));
}

TEST_F(Competitions, ASeasonEndsOnceForEachPlayer) {
  TestPhone online(server, "online");
  TestPhone away(server, "away");
  for (TestPhone* phone : {&online, &away}) phone->Fetch();
  Player& winner = online.Me();
  // Far enough ahead to take first place among the 30, while the other player's 2,500 leaves them
  // below.
  winner.league.score = 10'000'000;
  away.Me().league.score = 2'500;
  wire::LeagueMember before = League(online);
  EXPECT_EQ(before.members.size(), 30u);
  EXPECT_EQ(before.self->rank, 1);
  EXPECT_FALSE(before.result);
  EXPECT_FALSE(before.lastResult);

  // One second past the end, so that the next request finds the season over.
  clock.Pass(before.self->timeLeft + 1);
  constexpr int kGift = 500;  // that waits to be opened
  // The gift still waiting from the old season is paid together with the prize, so it belongs to
  // the starting balance: the total gain is 500 + 10,000.
  int64_t coins = winner.user.coins + kGift;
  wire::LeagueMember after = League(online);
  EXPECT_EQ(online.Codes(), "LMA LMA LMA LMA LMA LM") << "the client adds the gifts by itself";
  ASSERT_TRUE(after.result);
  EXPECT_EQ(after.result->oldLeague, wire::League::Bronze);
  EXPECT_EQ(after.self->league, wire::League::Silver);
  EXPECT_EQ(after.result->coins, 10'000);
  EXPECT_EQ(winner.user.coins, coins + 10'000);
  // The standings already show the new season, with its coins and milestone back at zero.
  EXPECT_EQ(after.self->coins, 0);
  EXPECT_EQ(after.self->milestone, 0);
  EXPECT_EQ(after.lastResult->rank, 1);
  // The result is told a single time, whether by LM or by a login, and the balance must not move
  // again.
  EXPECT_FALSE(League(online).result);
  EXPECT_FALSE(online.Fetch().leagueResult);
  EXPECT_EQ(winner.user.coins, coins + 10'000);

  // Who was away reads it at the next login, with the prize in the balance. The winner has gone on
  // to another league, and still stands above.
  int64_t awayCoins = away.Me().user.coins;
  wire::UserPayload login = away.Fetch();
  ASSERT_TRUE(login.leagueResult);
  EXPECT_GT(login.leagueResult->rank, 1);
  // The balance in the login already includes the league prize and the waiting gift, unlike the
  // prize of an event, which the client adds by itself.
  EXPECT_EQ(login.coins, awayCoins + login.leagueResult->coins + kGift);
  EXPECT_FALSE(away.Fetch().leagueResult);
  EXPECT_FALSE(League(away).result);
  for (const auto& row : League(online).members) {
    EXPECT_NE(row->userId, away.Me().user.userId) << "who is in another league";
  }
}

TEST_F(Competitions, GiftsComeOnlyWhenTheyAreReached) {
  TestPhone phone(server, "a");
  phone.Me().league.score = 6'000;
  int given = 0;
  // Asks more often than there are gifts. A score of 6,000 has reached two of them, so only two of
  // the five requests are answered with LMA.
  for (int i = 0; i < 5; ++i) {
    phone.Say("us", "LME", wire::Text());
    given += phone.Codes() == "LMA";
  }
  EXPECT_EQ(given, 2);
}

TEST_F(Competitions, AnEventFromTheListToItsPrize) {
  TestPhone phone(server, "a");
  Player& me = phone.Me();
  auto list = phone.Ask<wire::LbEventConfig>("LE", "LEA");
  ASSERT_EQ(list.events.size(), 3u);
  wire::Text open, later;
  // A startDuration of 0 marks an event that is already open; the others are still to come and
  // cannot be joined.
  for (const auto& [id, event] : list.events) {
    (event->time->startDuration == 0 ? open : later) = id;
  }
  ASSERT_FALSE(open.empty());
  ASSERT_FALSE(later.empty());
  EXPECT_EQ(phone.Ask<wire::LbEventJoinAck>("LJ", "LJA", later).errorCode, 1);
  int64_t coins = me.user.coins;
  me.eventPoints = 7;  // of the last one
  auto joined = phone.Ask<wire::LbEventJoinAck>("LJ", "LJA", open);
  EXPECT_EQ(joined.errorCode, 0);
  // Joining clears the points left from an earlier event, which would otherwise count in this one.
  EXPECT_EQ(me.eventPoints, 0);
  EXPECT_EQ(me.user.coins, coins - (*list.events.Get(open))->roomCost);
  // A second attempt to join is refused with the same error as an event that is not open, so the
  // cost is not taken twice.
  EXPECT_EQ(phone.Ask<wire::LbEventJoinAck>("LJ", "LJA", open).errorCode, 1);

  me.eventPoints = 1'000;
  auto standings = phone.Ask<wire::LbEventGetInfoAck>("LGI", "LGIA", open);
  EXPECT_EQ(int(standings.members.size()), (*list.events.Get(open))->size);
  EXPECT_EQ(standings.members[0]->userID, me.user.userId);
  // While the event runs there is neither a prize nor a history, and both requests answer with
  // error 2.
  EXPECT_EQ(phone.Ask<wire::LbEventRewardAck>("LR", "LRA", open).errorCode, 2);
  EXPECT_EQ(phone.Ask<wire::LbEventHistoryAck>("LEH", "LEHA").errorCode, 2);

  // It ends while the player is there: the prize comes with the answer, once.
  me.eventEnd = 1;
  coins = me.user.coins;
  auto result = phone.Ask<wire::LbEventRewardAck>("LR", "LRA", open);
  EXPECT_EQ(result.rank, 1);
  ASSERT_FALSE(result.rewards.empty());
  EXPECT_EQ(me.user.coins, coins + result.rewards[0]->count);
  // The prize has been handed out, so asking again gets no answer, and the login below does not
  // bring it either.
  phone.Say("us", "LR", open);
  EXPECT_EQ(phone.Codes(), "");
  EXPECT_FALSE(phone.Fetch().lbRankReward);
  EXPECT_EQ(me.user.coins, coins + result.rewards[0]->count);
  EXPECT_FALSE(phone.Ask<wire::LbEventHistoryAck>("LEH", "LEHA").lbEventMembers.empty());
}

TEST_F(Competitions, AnEventThatEndsWhileThePlayerIsAway) {
  TestPhone phone(server, "a");
  Player& me = phone.Me();
  wire::Text open;
  for (const auto& [id, event] : phone.Ask<wire::LbEventConfig>("LE", "LEA").events) {
    if (event->time->startDuration == 0) open = id;
  }
  phone.Ask<wire::LbEventJoinAck>("LJ", "LJA", open);
  me.eventPoints = 1'000;
  me.eventEnd = 1;
  int64_t coins = me.user.coins;
  // The client adds the prize to the balances that it reads.
  wire::UserPayload login = phone.Fetch();
  ASSERT_TRUE(login.lbRankReward);
  // The login reports the balance without the prize while the server's own already holds it. Were
  // both to include it, the client would show it twice.
  EXPECT_EQ(login.coins, coins);
  EXPECT_TRUE(login.lbEventId.empty());
  EXPECT_EQ(me.user.coins, coins + login.lbRankReward->rewards[0]->count);
  EXPECT_FALSE(phone.Fetch().lbRankReward);
}

// Whichever message was lost with its connection.
TEST_F(Competitions, LostNewsAreToldAgainAndPaidOnce) {
  // Each pass uses the code as the device name too, so it starts with a new player and loses a
  // different message.
  for (const char* lost : {"UG", "LM", "LR", "PR"}) {
    SCOPED_TRACE(lost);
    // Held in an optional so that the connection can be ended in the middle of a pass.
    std::optional<TestPhone> deaf(std::in_place, server, lost);
    deaf->isDeaf = true;
    deaf->Fetch();
    Player& me = deaf->Me();
    me.user.clubLeagueResult = wire::ClubLeagueResult{.gems = 1, .coins = 100};
    me.user.lbEventId = "wins_1";
    me.eventPoints = 1'000;
    me.eventEnd = 1;
    // Puts the player one season behind, so that a league result is due along with the other news.
    --me.league.season;
    me.user.referralCount = 1;
    me.user.questData->quest1 = wire::QuestItem{.id = "win_3", .progress = 3};
    me.faces.push_back({.DiceId = "1", .FaceId = 6});
    me.donations.push_back({.type = 6, .coins = 5});
    int64_t coins = me.user.coins;
    deaf->Say("us", lost, wire::UserGet());
    // The server may still wait for it when the player comes back.
    if (lost != std::string("UG")) deaf.reset();

    // The same device name leads back to the same player. In the UG pass the deaf phone is still
    // connected at this point.
    TestPhone phone(server, lost);
    auto news = phone.Fetch();
    ASSERT_TRUE(news.leagueResult && news.lbRankReward && news.clubLeagueResult);
    EXPECT_EQ(news.referralCount, 1);
    EXPECT_EQ(*news.experimentData.Get("FTUE"), 1) << "the lesson for beginners";
    ASSERT_EQ(phone.Codes(), "UG SD PRA QR");
    EXPECT_EQ(phone.Heard<wire::PendingRewardAck>("PRA")[0].donationReceived.size(), 1u);
    int64_t event = news.lbRankReward->rewards[0]->count;
    // The login includes the league prize only. The server's balance is also ahead by the event
    // prize, the 100 of the club league and another 200, which the client adds from the news.
    EXPECT_EQ(news.coins, coins + news.leagueResult->coins);
    EXPECT_EQ(me.user.coins, news.coins + event + 100 + 200) << "the client adds the rest";
    EXPECT_EQ(wire::DiceValue(*me.user.diceData.Get("1")).Copies(6), 1);

    // After the news has been heard, a further login brings none of it and leaves the balance
    // alone.
    coins = me.user.coins;
    news = phone.Fetch();
    EXPECT_FALSE(news.leagueResult || news.lbRankReward || news.clubLeagueResult);
    EXPECT_EQ(news.referralCount + *news.experimentData.Get("FTUE"), 0);
    EXPECT_EQ(phone.Codes(), "UG");
    EXPECT_EQ(phone.Ask<wire::PendingRewardAck>("PR", "PRA").donationReceived.size(), 0u);
    EXPECT_EQ(me.user.coins, coins);
  }
}

TEST_F(Competitions, NobodyOwesWhatTheyHaveSpent) {
  // Runs once for coins and once for gems. The prizes below hold some of each, so either balance
  // has received something before it is emptied.
  for (auto spent : {&wire::UserPayload::coins, &wire::UserPayload::gems}) {
    TestPhone deaf(server, "a");
    deaf.isDeaf = true;
    wire::UserPayload& user = deaf.Me().user;
    user.clubLeagueResult = wire::ClubLeagueResult{.gems = 1, .coins = 100};
    user.lbRankReward = wire::LbEventRewardAck{
        .rewards = {wire::RankReward{.count = 100, .type = wire::GameCurrencyType::Gold},
                    wire::RankReward{.count = 1, .type = wire::GameCurrencyType::Gem}}};
    user.questData->quest1 = wire::QuestItem{.id = "win_3", .progress = 3};
    deaf.Fetch();
    user.*spent = 0;
    // The connection ends before the phone has heard of its prizes. They were already spent, so
    // the balance must stay at 0 and not fall below it.
    deaf.OnEnd();
    EXPECT_EQ(user.*spent, 0);
    deaf.Fetch();
    EXPECT_EQ(user.*spent, 0) << "nor is it paid again";
  }
}

TEST_F(Competitions, ASpecialEventLeavesNothingBehind) {
  TestPhone phone(server, "a");
  phone.Fetch();
  Player& me = phone.Me();
  me.user.specialEventData.begin()->second =
      wire::SpecialEventUserData{.points = 100'000, .rpPurchased = true};
  int64_t coins = me.user.coins;
  // The next event takes the place of this one. They win a tournament before they hear of it.
  clock.Pass(96 * 3600);
  // The ammunition is credited to the new event before the player has logged in to it, so the
  // entry for that event may exist before the old one is settled.
  Give(me.user, {.type = wire::GameCurrencyType::SpecialEventPrimaryAmmo,
                 .count = 3,
                 .specialEventId = OpenSpecialEvent(clock)});
  phone.Fetch();
  EXPECT_GT(me.user.coins, coins + 40'000);
  EXPECT_EQ(std::ranges::count(me.user.specialDices, "73"), 1);
  // The old event is paid out and its entry removed. The new one starts without points but keeps
  // the 3 that were won early on top of its 20.
  ASSERT_EQ(me.user.specialEventData.size(), 1u);
  EXPECT_EQ(me.user.specialEventData.begin()->second->points, 0);
  EXPECT_EQ(me.user.specialEventData.begin()->second->primaryAmmo, 20 + 3);
  coins = me.user.coins;
  phone.Fetch();
  EXPECT_EQ(me.user.coins, coins);
  // The dice that they have won already comes no second time.
  me.user.specialEventData.begin()->second =
      wire::SpecialEventUserData{.points = 100'000, .rpPurchased = true};
  clock.Pass(96 * 3600);
  phone.Fetch();
  // The second event pays its coins like the first, and only the dice are held back.
  EXPECT_GT(me.user.coins, coins + 40'000);
  EXPECT_EQ(std::ranges::count(me.user.specialDices, "73"), 1);
}

TEST_F(Competitions, AnEventCountsItsOwnGames) {
  TestPhone phone(server, "a");
  Player& me = phone.Me();
  me.user.lbEventId = "wins_2";
  me.user.lbEventInfo = wire::LbEvent{.streakPoint = {1, 2}};
  // Plays one game to the given rank and returns the points afterwards, which add up from call to
  // call.
  auto play = [&](const char* event, int rank) {
    rules::GameConfiguration game;
    game.lbEventId = event;
    Reward(clock, me, game, {.rank = rank});
    return me.eventPoints;
  };
  // The player has joined wins_2, so a game that carries the id of another event earns nothing,
  // even when won.
  EXPECT_EQ(play("wins_1", 1), 0) << "it began before";
  EXPECT_EQ(play("wins_2", 2), 0);
  EXPECT_FALSE(me.user.lbEventStreakLost) << "there was none to pay for";
  // A win is worth 1 point plus the bonus for the streak: 1 + 1 = 2 for the first, then 2 + 1 + 2
  // = 5 for the second.
  EXPECT_EQ(play("wins_2", 1), 1 + 1);
  EXPECT_EQ(play("wins_2", 1), 2 + 1 + 2);
}

TEST_F(Competitions, ABrokenStreakIsKeptForGemsOrGivenUp) {
  TestPhone phone(server, "a");
  wire::UserPayload& me = phone.Me().user;
  // The fee depends on the length of the streak. A streak of 2 costs the second fee, 10, which is
  // why 15 gems become 5.
  me.lbEventInfo = wire::LbEvent{.fees = {5, 10, 20}};
  struct {
    int64_t gems;
    bool pay;
    int streak, gemsAfter;
    bool isLost;
  } cases[] = {{15, true, 2, 5, false}, {5, true, 2, 5, true}, {5, false, 0, 5, false}};
  // With too few gems nothing changes and the offer stays open. Declining costs nothing, but it
  // sets the streak to 0 and closes the offer.
  for (const auto& c : cases) {
    me.gems = c.gems;
    me.lbEventStreak = 2;
    me.lbEventStreakLost = true;
    auto answer = phone.Ask<wire::LbEventStreakAck>("LS", "LSA", c.pay);
    EXPECT_EQ(answer.lbEventStreak, c.streak);
    EXPECT_EQ(answer.gems, c.gemsAfter);
    EXPECT_EQ(answer.lbEventStreakLost, c.isLost);
  }
}

}  // namespace
}  // namespace server
