#include <gmock/gmock.h>

#include <map>
#include <optional>

#include "engine/crypto.h"
#include "server/chests.h"
#include "server/leagues.h"
#include "server/server.h"
#include "server/special_events.h"
#include "tests/server/hand_clock.h"
#include "tests/support/temporary_data.h"
#include "wire/competitions/lb_event_play.h"
#include "wire/economy/dice_value.h"
#include "wire/economy/pending_reward.h"

namespace server {
namespace {

constexpr double kWeek = 7 * 24 * 3600;

// A player who asks and reads the answers.
struct Phone : Session {
  Phone(Server& server, std::string device, bool isDeaf = false) : Session(server), isDeaf(isDeaf) {
    join.deviceId = device;
    joined = true;
    server.Add(*this);
    Login();
  }
  ~Phone() override { server.Remove(*this); }
  void SendText(std::string_view json) override {
    wire::YRMessage head;
    wire::FromJson(json, head);
    if (head.RouterHeader != "hb") {
      answers[head.PayloadURI] = json;
    } else if (!isDeaf) {
      head.RouterHeader = "ha";
      server.Receive(*this, engine::crypto::ToBase64(wire::ToJson(head)));
    }
  }
  void Close() override {}

  void Say(const wire::YRMessage& message) { Send(wire::ToJson(message)); }
  void Send(const std::string& json) {
    answers.clear();
    server.Receive(*this, engine::crypto::ToBase64(json));
  }
  template <class Answer, class Payload = std::nullptr_t>
  Answer Ask(const char* code, const char* answer, Payload payload = {}) {
    wire::YRMessage bare;
    bare.RouterHeader = "us";
    bare.PayloadURI = code;
    if constexpr (std::is_same_v<Payload, std::nullptr_t>) {
      Say(bare);
    } else {
      wire::Message<Payload> message;
      message.RouterHeader = "us";
      message.PayloadURI = code;
      message.Payload = payload;
      Send(wire::ToJson(message));
    }
    return Heard<Answer>(answer);
  }
  // Since the last question.
  template <class Answer>
  Answer Heard(const char* code) {
    wire::Message<Answer> read;
    if (!answers.contains(code)) return {};
    EXPECT_TRUE(wire::FromJson(answers[code], read));
    return *read.Payload;
  }
  wire::UserPayload Login() { return Ask<wire::UserPayload>("UG", "UG", wire::UserGet()); }
  wire::LeagueMember League() { return Ask<wire::LeagueMember>("LM", "LM"); }

  std::map<std::string, std::string> answers;
  const bool isDeaf;  // nothing reaches it any more
};

class Competitions : public testing::Test {
 protected:
  tests::TemporaryData data;
  tests::HandClock clock;
  Server server{clock, data.Folder()};
};

TEST_F(Competitions, ASeasonEndsOnceForEachPlayer) {
  Phone online(server, "online");
  Phone away(server, "away");
  Player& winner = online.Me();
  winner.league.score = 10'000'000;
  wire::LeagueMember before = online.League();
  EXPECT_EQ(before.members.size(), 30u);
  EXPECT_EQ(before.self->rank, 1);
  EXPECT_FALSE(before.result);
  EXPECT_FALSE(before.lastResult);

  clock.Pass(before.self->timeLeft + 1);
  int64_t coins = winner.user.coins;
  wire::LeagueMember after = online.League();
  ASSERT_TRUE(after.result);
  EXPECT_EQ(after.result->oldLeague, wire::League::Bronze);
  EXPECT_EQ(after.self->league, wire::League::Silver);
  EXPECT_EQ(after.result->coins, 10'000);
  EXPECT_EQ(winner.user.coins, coins + 10'000);
  EXPECT_EQ(after.self->coins, 0);
  EXPECT_EQ(after.lastResult->rank, 1);
  EXPECT_FALSE(online.League().result);
  EXPECT_FALSE(online.Login().leagueResult);
  EXPECT_EQ(winner.user.coins, coins + 10'000);

  // Who was away reads it at the next login, with the prize in the balance. The winner has gone on
  // to another league, and still stands above.
  int64_t awayCoins = away.Me().user.coins;
  wire::UserPayload login = away.Login();
  ASSERT_TRUE(login.leagueResult);
  EXPECT_GT(login.leagueResult->rank, 1);
  EXPECT_EQ(login.coins, awayCoins + login.leagueResult->coins);
  EXPECT_FALSE(away.Login().leagueResult);
  EXPECT_FALSE(away.League().result);
}

TEST_F(Competitions, GiftsComeOnlyWhenTheyAreReached) {
  Phone phone(server, "a");
  phone.Me().league.score = 6'500;
  int given = 0;
  for (int i = 0; i < 5; ++i) {
    phone.Ask<wire::LeagueMilestoneAck>("LME", "LMA");
    given += phone.answers.contains("LMA");
  }
  EXPECT_EQ(given, 2);
}

TEST_F(Competitions, AnEventFromTheListToItsPrize) {
  Phone phone(server, "a");
  Player& me = phone.Me();
  auto list = phone.Ask<wire::LbEventConfig>("LE", "LEA");
  ASSERT_EQ(list.events.size(), 3u);
  wire::Text open, later;
  for (const auto& [id, event] : list.events) {
    (event->time->startDuration == 0 ? open : later) = id;
  }
  ASSERT_FALSE(open.empty());
  ASSERT_FALSE(later.empty());
  EXPECT_EQ(phone.Ask<wire::LbEventJoinAck>("LJ", "LJA", later).errorCode, 1);
  int64_t coins = me.user.coins;
  auto joined = phone.Ask<wire::LbEventJoinAck>("LJ", "LJA", open);
  EXPECT_EQ(joined.errorCode, 0);
  EXPECT_EQ(me.user.coins, coins - (*list.events.Get(open))->roomCost);
  EXPECT_EQ(phone.Ask<wire::LbEventJoinAck>("LJ", "LJA", open).errorCode, 1);

  me.eventPoints = 1'000;
  auto standings = phone.Ask<wire::LbEventGetInfoAck>("LGI", "LGIA", open);
  EXPECT_EQ(int(standings.members.size()), (*list.events.Get(open))->size);
  EXPECT_EQ(standings.members[0]->userID, me.user.userId);
  EXPECT_EQ(phone.Ask<wire::LbEventRewardAck>("LR", "LRA", open).errorCode, 2);
  EXPECT_EQ(phone.Ask<wire::LbEventHistoryAck>("LEH", "LEHA").errorCode, 2);

  // It ends while the player is there: the prize comes with the answer, once.
  me.eventEnd = 1;
  coins = me.user.coins;
  auto result = phone.Ask<wire::LbEventRewardAck>("LR", "LRA", open);
  EXPECT_EQ(result.rank, 1);
  ASSERT_FALSE(result.rewards.empty());
  EXPECT_EQ(me.user.coins, coins + result.rewards[0]->count);
  phone.Ask<wire::LbEventRewardAck>("LR", "LRA", open);
  EXPECT_TRUE(phone.answers.empty());
  EXPECT_FALSE(phone.Login().lbRankReward);
  EXPECT_EQ(me.user.coins, coins + result.rewards[0]->count);
  EXPECT_FALSE(phone.Ask<wire::LbEventHistoryAck>("LEH", "LEHA").lbEventMembers.empty());
}

TEST_F(Competitions, AnEventThatEndsWhileThePlayerIsAway) {
  Phone phone(server, "a");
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
  wire::UserPayload login = phone.Login();
  ASSERT_TRUE(login.lbRankReward);
  EXPECT_EQ(login.coins, coins);
  EXPECT_TRUE(login.lbEventId.empty());
  EXPECT_EQ(me.user.coins, coins + login.lbRankReward->rewards[0]->count);
  EXPECT_FALSE(phone.Login().lbRankReward);
}

// Whichever message was lost with its connection.
TEST_F(Competitions, LostNewsAreToldAgainAndPaidOnce) {
  for (const char* lost : {"UG", "LM", "LR", "PR"}) {
    SCOPED_TRACE(lost);
    std::optional<Phone> deaf(std::in_place, server, lost, true);
    Player& me = deaf->Me();
    me.user.clubLeagueResult = wire::ClubLeagueResult{.gems = 1, .coins = 100};
    me.user.lbEventId = "wins_1";
    me.eventPoints = 1'000;
    me.eventEnd = 1;
    --me.league.season;
    me.user.referralCount = 1;
    me.user.questData->quest1 = wire::QuestItem{.id = "win_3", .progress = 3};
    me.faces.push_back({.DiceId = "1", .FaceId = 6});
    me.donations.push_back({.type = 6, .coins = 5});
    int64_t coins = me.user.coins;
    deaf->Ask<wire::UserPayload>(lost, "", wire::UserGet());
    // The server may still wait for it when the player comes back.
    if (lost != std::string("UG")) deaf.reset();

    Phone phone(server, lost);
    auto news = phone.Heard<wire::UserPayload>("UG");
    ASSERT_TRUE(news.leagueResult && news.lbRankReward && news.clubLeagueResult);
    EXPECT_EQ(news.referralCount, 1);
    EXPECT_EQ(*news.experimentData.Get("FTUE"), 1) << "the lesson for beginners";
    EXPECT_TRUE(phone.answers.contains("QR") && phone.answers.contains("SD"));
    int64_t event = news.lbRankReward->rewards[0]->count;
    EXPECT_EQ(news.coins, coins + news.leagueResult->coins);
    EXPECT_EQ(me.user.coins, news.coins + event + 100 + 200) << "the client adds the rest";
    EXPECT_EQ(wire::DiceValue(*me.user.diceData.Get("1")).Copies(6), 1);
    EXPECT_EQ(phone.Ask<wire::PendingRewardAck>("PR", "PRA").donationReceived.size(), 1u);

    coins = me.user.coins;
    news = phone.Login();
    EXPECT_FALSE(news.leagueResult || news.lbRankReward || news.clubLeagueResult);
    EXPECT_EQ(news.referralCount + *news.experimentData.Get("FTUE"), 0);
    EXPECT_FALSE(phone.answers.contains("QR") || phone.answers.contains("SD"));
    EXPECT_EQ(phone.Ask<wire::PendingRewardAck>("PR", "PRA").donationReceived.size(), 0u);
    EXPECT_EQ(me.user.coins, coins);
  }
}

TEST_F(Competitions, ASpecialEventLeavesNothingBehind) {
  Phone phone(server, "a");
  Player& me = phone.Me();
  me.user.specialEventData.begin()->second =
      wire::SpecialEventUserData{.points = 100'000, .rpPurchased = true};
  int64_t coins = me.user.coins;
  // The next event takes the place of this one. They win a tournament before they hear of it.
  clock.Pass(96 * 3600);
  Give(me.user, {.type = wire::GameCurrencyType::SpecialEventPrimaryAmmo,
                 .count = 3,
                 .specialEventId = OpenSpecialEvent(clock)});
  phone.Login();
  EXPECT_GT(me.user.coins, coins + 40'000);
  EXPECT_EQ(std::ranges::count(me.user.specialDices, "73"), 1);
  ASSERT_EQ(me.user.specialEventData.size(), 1u);
  EXPECT_EQ(me.user.specialEventData.begin()->second->points, 0);
  EXPECT_EQ(me.user.specialEventData.begin()->second->primaryAmmo, 20 + 3);
  coins = me.user.coins;
  phone.Login();
  EXPECT_EQ(me.user.coins, coins);
}

TEST_F(Competitions, ABrokenStreakIsKeptForGemsOrGivenUp) {
  Phone phone(server, "a");
  wire::UserPayload& me = phone.Me().user;
  me.lbEventInfo = wire::LbEvent{.fees = {5, 10, 20}};
  struct {
    int64_t gems;
    bool pay;
    int streak, gemsAfter;
    bool isLost;
  } cases[] = {{15, true, 2, 5, false}, {5, true, 2, 5, true}, {5, false, 0, 5, false}};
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
