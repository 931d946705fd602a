/*
 * Hands the game the server's answers about competitions and compares everything that they change.
 * After takes a code and a payload and returns an Outcome: the player's changed values as old>new,
 * the events raised and what was queued. A part left out of the expected Outcome must be empty, so
 * the tests also pin down what has to stay as it is. Values carry over within a test, and later
 * expectations start from what earlier answers left behind.
 */
#include "tests/support/game/answers.h"
#include "account/config_manager.h"
#include "competitions/league_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "wire/competitions/big_bet.h"
#include "wire/competitions/league.h"

namespace game {
namespace {

using enum wire::GameCurrencyType;
using wire::RankReward;

class CompetitionAnswersTest : public AnswersTest {
 protected:
  // Only the list tells what event-2 costs and how long it lasts. The answer to a join does not
  // repeat either.
  const wire::OrderedMap<wire::Text, wire::Box<wire::LbEvent>> events{
      {"event-2", wire::LbEvent{.roomCost = 500, .time = wire::LbTime{.maxDuration = 900}}}};
};

TEST_F(CompetitionAnswersTest, Events) {
  EXPECT_EQ(After("LEA", wire::LbEventConfig{.events = events, .refreshTimer = 60}),
            (Outcome{.player = "lbRefreshTimer ->60", .events = "lb-event-config, event-hud"}));

  wire::LbEventJoinAck join{.lbEventEndTime = 120, .lbEventId = "event-2", .bufferTime = 3};
  // Set to something other than zero, so that the reset by a join shows up in the outcome.
  Me().lbEventStreak = 4;
  Me().newLbEventPts = 6;
  // The cost of 500 and the 900 of maxTime come from the list received before, while the playTime
  // of 120 comes from the answer itself.
  EXPECT_EQ(After("LJA", join),
            (Outcome{.player = "gold 12000>11500, lbEventId event-1>event-2, lbEventStreak 4>0, "
                               "maxTime 3600>900, newLbEventPts 6>0, playTime 1800>120",
                     .events = "hud-update, lb-event-join(0 event-2 none)"}));
  EXPECT_EQ(Me().lbEventInfo->time->bufferTime, 3);

  // A failure is no join, whether or not the list comes with it.
  join.errorCode = 2;
  EXPECT_EQ(After("LJA", join), (Outcome{.events = "lb-event-join(2 event-2 none)"}));
  join.events = {{"event-3", wire::LbEvent()}};
  // The list that comes along is taken over, but the failed join still costs nothing and leaves
  // the current event.
  EXPECT_EQ(After("LJA", join),
            (Outcome{.events = "lb-event-config, lb-event-join(2 event-2 none)"}));
  EXPECT_TRUE(ConfigManager::Instance()->GetLbEventConfig().contains("event-3"));

  // One that nobody can enter any more has left the list. The account tells what it cost.
  EXPECT_EQ(After("LJA", wire::LbEventJoinAck{.lbEventId = "event-2"}), Outcome());
  // The join of an event missing from the list changes nothing at once. Within five seconds the
  // game asks for the account instead, with a single message.
  game.Run(5);
  EXPECT_EQ(SentCodes(), "UG");
}

TEST_F(CompetitionAnswersTest, EventStandings) {
  // The null entry is skipped, so the event reports one member and not two.
  const wire::List<wire::Box<wire::LbEventMember>> members{wire::LbEventMember(), nullptr};
  wire::LbEventGetInfoAck ack{.members = members, .lbEventStreak = 2, .lbEventStreakLost = true};
  EXPECT_EQ(After("LGIA", ack), (Outcome{.player = "lbEventStreak 0>2, lbEventStreakLost off>on",
                                         .events = "lb-event-info(0 event-1 1)"}));
  ack.errorCode = 1;
  // An answer with an error is still announced, but its streak of 0 must not replace the 2 from
  // before.
  ack.lbEventStreak = 0;
  EXPECT_EQ(After("LGIA", ack), (Outcome{.events = "lb-event-info(1 event-1 1)"}));
  EXPECT_EQ(After("LEHA", wire::LbEventHistoryAck{.errorCode = 2}).events, "lb-event-hist(2 none)");
  EXPECT_EQ(Me().lbEventHistory->errorCode, 2);
  // Here an errorCode of 1 goes with success. The 300 gems are the new total and not an amount to
  // take away, and the streak is missing from the outcome because it already was 2.
  EXPECT_EQ(After("LSA", wire::LbEventStreakAck{.errorCode = 1, .lbEventStreak = 2, .gems = 300}),
            (Outcome{.player = "gems 340>300, lbEventStreakLost on>off",
                     .events = "lb-event-streak, hud-update"}));
}

TEST_F(CompetitionAnswersTest, EventResult) {
  const wire::List<wire::Box<RankReward>> rewards{RankReward{.count = 100, .type = Gold}, nullptr,
                                                  RankReward{.count = 5, .type = Gem},
                                                  RankReward{.count = 60, .type = Boost}};
  // It still runs.
  wire::LbEventRewardAck ack{
      .errorCode = 3, .rewards = rewards, .playDuration = 10, .maxDuration = 20};
  // Rewards are in the answer, yet with code 3 only the two times are taken over.
  EXPECT_EQ(After("LRA", ack), (Outcome{.player = "maxTime 3600>20, playTime 1800>10"}));
  ack.errorCode = 1;
  // With code 1 each reward is added to what the player has, such as 12000 + 100 gold. The null
  // entry among them is passed over.
  EXPECT_EQ(After("LRA", ack),
            (Outcome{.player = "gems 340>345, gold 12000>12100, xpBoostTime 0>60, xpMul 0>4",
                     .events = "event-hud, lb-event-reward"}));
  EXPECT_TRUE(Me().lbEventPendingReward);
  // Clears the event with its pending reward, so that the next answer meets a player who has none.
  Me().ResetLbEventData();
  ack.errorCode = 2;
  EXPECT_EQ(After("LRA", ack), Outcome());
  EXPECT_FALSE(gaveUp);
}

TEST_F(CompetitionAnswersTest, Leagues) {
  wire::LeagueMember standings{
      .self = wire::LeagueSelf{.league = wire::League::Gold},
      .result = wire::LeagueResult{.gems = 50, .coins = -1, .titanBadge = 1}};
  // Coins of -1 mean none, so the gold does not appear among the changes.
  EXPECT_EQ(After("LM", standings),
            (Outcome{.player = "gems 340>390", .events = "league-data", .queued = "12"}));
  EXPECT_EQ(Me().titanBadge, 1);
  // Without the player's own row nothing of it counts but the error.
  standings.self = nullptr;
  EXPECT_EQ(After("LM", standings), Outcome());
  standings.error = 1;
  // The error switches the league off even without a row of the player's own. The row from the
  // first answer is kept, as the check below shows.
  EXPECT_EQ(After("LM", standings),
            (Outcome{.player = "leagueEnabled on>off", .events = "league-data"}));
  EXPECT_EQ(LeagueManager::Instance()->GetSelf()->league, wire::League::Gold);

  struct {
    wire::GameCurrencyType type;
    const char* player;
  } gifts[] = {{Gold, "gold 12000>12010"},
               {Gem, "gems 390>400"},
               {Boost, "xpBoostTime 0>10, xpMul 0>4"},
               {KillChestBooster, "newKillBoosterLeft 5>15, oldKillBoosterLeft 5>15"},
               {ItemDice, ""}};
  for (const auto& gift : gifts) {
    wire::LeagueMilestoneAck ack{.leagueMilestone = 2, .count = 10, .currencyType = gift.type};
    std::string type = std::to_string(static_cast<int>(gift.type));
    EXPECT_EQ(After("LMA", ack),
              (Outcome{.player = gift.player, .events = "league-milestone(" + type + " 10)"}));
  }
  EXPECT_EQ(LeagueManager::Instance()->GetSelf()->milestone, 2);
}

TEST_F(CompetitionAnswersTest, BigBets) {
  // Set beforehand, so the check below can tell that the new list has cleared it.
  YRPlayerPrefs::SetBool(Prefs::BigBetGame, true);
  EXPECT_EQ(After("BBIA", wire::List<wire::Box<wire::BigBetInfo>>{wire::BigBetInfo{.id = "b"}}),
            (Outcome{.events = "big-bet-config-update"}));
  EXPECT_FALSE(YRPlayerPrefs::GetBool(Prefs::BigBetGame));
  EXPECT_EQ(ConfigManager::Instance()->GetBigBetConfig()[0]->id, "b");
}

TEST_F(CompetitionAnswersTest, Cannon) {
  wire::SpecialEventHitAck hit{.points = 70, .primaryAmmoCount = 4, .eventID = "cannon-1"};
  // The first of the values is the ammunition left and the third the points: one shot less and 70
  // points. The error that follows leaves both alone.
  EXPECT_EQ(After("SEHA", hit),
            (Outcome{.player = "cannon-1 5/0/0/0/0/off>4/0/70/0/0/off",
                     .events = "special-event-hit-ack, special-event-ammo-update"}));
  hit.errorCode = 1;
  EXPECT_EQ(After("SEHA", hit), Outcome());
  EXPECT_FALSE(gaveUp);

  YRPlayerPrefs::SetBool(Prefs::KTMRewardAnimShown, true);
  wire::SpecialEventRewardAck reward{.eventID = "cannon-1",
                                     .freeReward = wire::SpecialReward{.coins = 10},
                                     .paidReward = wire::SpecialReward{.diceID = "sun"}};
  // The coins come from the free reward and the dice from the paid one, so both are handed out.
  EXPECT_EQ(After("SERA", reward),
            (Outcome{.player = "gold 12000>12010, specialDices special_1>special_1 sun",
                     .events = "special-event-reward-ack"}));
  EXPECT_TRUE(YRPlayerPrefs::GetBool(Prefs::KTMRewardAnimShown));
  // A reward waiting to be collected clears the mark that its animation was shown. In the answer
  // before there was none, and the mark stayed.
  reward.rewardsToCollect = 1;
  reward.freeReward = reward.paidReward = nullptr;
  EXPECT_EQ(After("SERA", reward).player, "cannon-1 4/0/70/0/0/off>4/0/70/1/0/off");
  EXPECT_FALSE(YRPlayerPrefs::GetBool(Prefs::KTMRewardAnimShown));

  reward.errorCode = 1;
  EXPECT_EQ(After("SERA", reward), (Outcome{.events = "special-event-reward-ack"}));
  // Without a known event not even the error is announced.
  EXPECT_EQ(After("SERA", wire::SpecialEventRewardAck{.errorCode = 1}), Outcome());
  EXPECT_EQ(After("SERA", wire::SpecialEventRewardAck{.eventID = "unknown"}), Outcome());
  // After an answer without an event and one for an unknown event the game has given up, which the
  // failed hit above did not bring about.
  EXPECT_TRUE(gaveUp);
}

}  // namespace
}  // namespace game
