/*
 * Takes the server's answers about leaderboard events, leagues, big bets and special events and
 * carries them into the player's data and the config. The table at the end ties each message code
 * to its handler. A handler first stores what came and then raises an event, so that listeners
 * find the new state. Times arrive as durations and are turned into points in time on receipt,
 * which is why a handler should not put that off.
 */
#include "account/answer_dispatch.h"
#include "account/config_manager.h"
#include "account/user_manager.h"
#include "competitions/league_manager.h"
#include "competitions/modals.h"
#include "foundation/event_manager.h"
#include "foundation/event_payloads.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "foundation/yr_time.h"
#include "net/network.h"
#include "wire/competitions/big_bet.h"
#include "wire/competitions/lb_event_play.h"
#include "wire/competitions/league.h"
#include "wire/competitions/special_event.h"

// Leaderboard events, leagues, big bets and the cannon.
namespace game {
namespace {

using wire::GameCurrencyType;

// --- Leaderboard events ---

// The next ones are asked for as soon as these change, wherever the player is.
void RenewEvents() {
  constexpr const char* kRenewal = "lb-events";
  constexpr float kLook = 5;
  auto& users = The<UserManager>();
  // Looks every few seconds until the refresh time has passed, then stops itself and asks once.
  // The answer runs OnEvents, which starts the next watch. Without a player it stops and sends
  // nothing.
  users.Repeat(kRenewal, kLook, kLook, [&users] {
    const UserData* player = users.GetUser();
    if (player && YRTime::SecondsUntil(player->lbRefreshTimer) > 0) return;
    // Returns without cancelling, so the request is made up for at the first look after the
    // connection is back.
    if (player && !Network::IsConnected()) return;
    users.CancelRepeat(kRenewal);
    if (player) Network::Send("us", "LE");
  });
}

void OnEvents(const wire::LbEventConfig& config) {
  // The watch started next compares the clock with this moment.
  CurrentUser().lbRefreshTimer = YRTime::UtcAfter(config.refreshTimer);
  RenewEvents();
  The<ConfigManager>().UpdateLbEventConfig(config.events);
  Raise("lb-event-config");
  Raise("event-hud");
  The<UserManager>().CheckLocalNotifications();
}

// The joined event has a clock of its own.
wire::LbEvent StartPlaying(const wire::LbEvent& event, const wire::LbEventJoinAck& ack) {
  // A copy, so the clock of the joined event doesn't alter the entry in the config.
  wire::LbEvent joined = event;
  // lbEventEndTime is a length of time despite its name: it gives both the moment at which play
  // ends and the full duration.
  joined.time = wire::LbTime{.playTime = YRTime::UtcAfter(ack.lbEventEndTime),
                             .playDuration = ack.lbEventEndTime,
                             .bufferTime = ack.bufferTime};
  // The outer limits come from the event as listed; if it has no time, they keep their defaults.
  if (event.time) {
    joined.time->maxTime = event.time->maxTime;
    joined.time->maxDuration = event.time->maxDuration;
  }
  return joined;
}

void Join(UserData& player, const wire::LbEvent& event, const wire::LbEventJoinAck& ack) {
  // The answer doesn't bring the new balance here, so the cost known from the config is taken off
  // locally.
  player.gold -= event.roomCost;
  Raise("hud-update");
  player.lbEventInfo = StartPlaying(event, ack);
  player.lbEventStreak = 0;
  player.lbEventStreakLost = false;
  player.newLbEventPts = 0;  // a game may have ended after the last event
  player.lbEventHistory = nullptr;
  player.lbEventId = ack.lbEventId;
  The<UserManager>().CheckLocalNotifications();
}

void OnEventJoined(const wire::LbEventJoinAck& ack) {
  if (ack.errorCode == 0) {
    const auto* event = The<ConfigManager>().GetLbEventConfig().Get(ack.lbEventId);
    // It has left the list since, for nobody else can enter. The account has it, and what it cost.
    if (!event || !*event) return The<UserManager>().Renew();
    Join(CurrentUser(), **event, ack);
  } else if (!ack.events.IsNull()) {
    // A refusal may bring a newer list of events, which replaces the old one before the join event
    // is raised. That event follows a refusal as well, so listeners have to look at errorCode.
    The<ConfigManager>().UpdateLbEventConfig(ack.events);
    Raise("lb-event-config");
  }
  EventDataLbJoin data;
  data.errorCode = ack.errorCode;
  data.eventId = ack.lbEventId;
  Raise("lb-event-join", data);
}

void OnEventStandings(const wire::LbEventGetInfoAck& ack) {
  UserData& player = CurrentUser();
  // A failed answer leaves the streak as it was, but is still passed on with its error code.
  if (ack.errorCode == 0) {
    player.lbEventStreak = ack.lbEventStreak;
    player.lbEventStreakLost = ack.lbEventStreakLost;
  }
  auto members = Filled(ack.members);
  EventDataLbJoin data;
  data.errorCode = ack.errorCode;
  // Points to a local variable, so a listener must copy what it wants to keep. Without a list the
  // pointer stays unset.
  if (!members.IsNull()) data.members = &members;
  data.eventId = player.lbEventId;
  Raise("lb-event-info", data);
}

void OnEventHistory(const wire::LbEventHistoryAck& ack) {
  CurrentUser().lbEventHistory = ack;
  auto members = Filled(ack.lbEventMembers);
  EventDataLbHistory data;
  data.errorCode = ack.errorCode;
  data.winType = ack.winType;
  if (!members.IsNull()) data.members = &members;
  Raise("lb-event-hist", data);
}

void OnStreak(const wire::LbEventStreakAck& ack) {
  UserData& player = CurrentUser();
  player.SetGem(ack.gems);
  player.lbEventStreak = ack.lbEventStreak;
  player.lbEventStreakLost = ack.lbEventStreakLost;
  Raise("lb-event-streak");
  Raise("hud-update");
}

void PlayOn(UserData& player, const wire::LbEventRewardAck& ack) {
  if (!player.lbEventInfo) return;  // left meanwhile
  wire::LbTime& time = player.lbEventInfo->time.Make();
  time.maxTime = YRTime::UtcAfter(ack.maxDuration);
  time.maxDuration = ack.maxDuration;
  time.playTime = YRTime::UtcAfter(ack.playDuration);
  time.playDuration = ack.playDuration;
}

void OnEventResult(const wire::LbEventRewardAck& ack) {
  UserData& player = CurrentUser();
  // With these two codes the event goes on: PlayOn sets its clock anew, and no reward is recorded
  // or announced.
  bool stillRuns = ack.errorCode == 2 || ack.errorCode == 3;
  if (stillRuns) return PlayOn(player, ack);
  player.lbRefreshTimer = {};
  player.lbEventPendingReward = ack;
  NoteNews(ack);
  player.newLbEventPts = 0;
  player.lbEventHistory = nullptr;
  player.UpdateRankRewards(ack.rewards);
  Raise("event-hud");
  EventDataLbReward data;
  // Valid only while the event is being raised; the lasting copy is lbEventPendingReward.
  data.rewardAck = &ack;
  Raise("lb-event-reward", data);
}

// --- Leagues ---

void OnLeague(const wire::LeagueMember& standings) {
  UserData& player = CurrentUser();
  if (standings.error == 1) player.leagueEnabled = false;
  const wire::Box<wire::LeagueResult>& result = standings.result;
  // Standings can come without a result, or not for the player's own sake; then nothing is
  // credited, yet the league manager still gets them.
  if (standings.self && result) {
    // Negative amounts count as 0, so a result can't take anything away.
    player.gems += std::max<int64_t>(result->gems, 0);
    player.gold += std::max<int64_t>(result->coins, 0);
    // Adds the outcome of the comparison, so a titanBadge of 3 still raises the count by one.
    player.titanBadge += result->titanBadge > 0;
    NoteNews(*result);
  }
  The<LeagueManager>().OnLeagueMember(standings);
}

void OnMilestone(const wire::LeagueMilestoneAck& ack) {
  UserData& player = CurrentUser();
  // Both counters grow by the same count, so the difference between them stays: 4 and 6 with a
  // count of 2 become 6 and 8.
  if (ack.currencyType == GameCurrencyType::KillChestBooster) {
    player.oldKillBoosterLeft += static_cast<int32_t>(ack.count);
    player.newKillBoosterLeft += static_cast<int32_t>(ack.count);
  } else {
    player.UpdateRankRewards({wire::RankReward{.count = ack.count, .type = ack.currencyType}});
  }
  The<LeagueManager>().SetMilestone(ack.leagueMilestone);
  EventDataCurrency data;
  data.type = ack.currencyType;
  data.count = ack.count;
  Raise("league-milestone", data);
}

// --- Big bets ---

void OnBigBets(wire::List<wire::Box<wire::BigBetInfo>> tiers) {
  The<ConfigManager>().UpdateBigBetConfig(std::move(tiers));
  // Cleared before the event is raised, because BigBetModal answers it by reading this flag to
  // decide whether to open the store.
  YRPlayerPrefs::SetBool(Prefs::BigBetGame, false);
  Raise("big-bet-config-update");
}

// --- The cannon ---

wire::SpecialEventUserData& Progress(const wire::Text& event) {
  // Gives a reference into the player's data, so what the handlers write through it is kept.
  return Need(CurrentUser().specialEventData.Get(event)).Make();
}

void OnHit(const wire::SpecialEventHitAck& ack) {
  if (ack.errorCode != 0) return;
  wire::SpecialEventUserData& progress = Progress(ack.eventID);
  // These are new totals from the server and replace the old values instead of being added to
  // them.
  progress.points = ack.points;
  progress.primaryAmmo = ack.primaryAmmoCount;
  progress.secondaryAmmo = ack.secondaryAmmoCount;
  Raise("special-event-hit-ack");
  Raise("special-event-ammo-update");
}

void OnTrackReward(const wire::SpecialEventRewardAck& ack) {
  if (ack.errorCode != 0) {
    // A refusal that names its event is raised without data, so listeners can't count on a
    // rewardAck.
    if (!ack.eventID.empty()) Raise("special-event-reward-ack");
    return;
  }
  wire::SpecialEventUserData& progress = Progress(ack.eventID);
  // Compared before the new values are stored, or no change could be seen. The flag is reset only
  // if one of the two has changed.
  if (progress.rewardsToCollect != ack.rewardsToCollect ||
      progress.paidRewardsToCollect != ack.paidRewardsToCollect) {
    YRPlayerPrefs::SetBool(Prefs::KTMRewardAnimShown, false);
  }
  progress.rewardsToCollect = ack.rewardsToCollect;
  progress.paidRewardsToCollect = ack.paidRewardsToCollect;
  progress.rpPurchased = ack.rpPurchased;
  CurrentUser().UpdateSpecialReward(ack.freeReward);
  CurrentUser().UpdateSpecialReward(ack.paidReward);
  EventDataSpecialEventReward data;
  data.rewardAck = &ack;
  Raise("special-event-reward-ack", data);
}

// Nothing here refers to the table by name; constructing it at startup is what puts it to use. A
// new answer needs its handler above and an entry here.
const AnswerHandlers competitionAnswers = {
    {"LEA", Decoded<OnEvents>},          {"LJA", Decoded<OnEventJoined>},
    {"LGIA", Decoded<OnEventStandings>}, {"LEHA", Decoded<OnEventHistory>},
    {"LSA", Decoded<OnStreak>},          {"LRA", Decoded<OnEventResult>},
    {"LM", Decoded<OnLeague>},           {"LMA", Decoded<OnMilestone>},
    {"BBIA", Decoded<OnBigBets>},        {"SEHA", Decoded<OnHit>},
    {"SERA", Decoded<OnTrackReward>},
};

}  // namespace
}  // namespace game
