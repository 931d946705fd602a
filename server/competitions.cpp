#include "server/competitions.h"

#include <algorithm>
#include <ctime>

#include "server/handlers.h"
#include "server/server.h"
#include "wire/competitions/lb_event_play.h"
#include "wire/competitions/league.h"

// The league, the leaderboard events and the big bets. Besides the players of this server, some
// rivals who never play take part.
namespace server {
namespace {

using wire::GameCurrencyType;

constexpr int kMinute = 60;
constexpr int kHour = 60 * kMinute;
constexpr int kMilestoneGems = 5;
constexpr const char* kRivals[] = {"Noor", "Mateo", "Aisha", "Lucas", "Putri",
                                   "Omar", "Sofia", "Rafi",  "Emma"};

// Rows with the best score first, and their ranks.
template <class Row>
void Rank(std::vector<Row>& rows) {
  std::ranges::stable_sort(rows, std::greater(), &Row::score);
  for (int i = 0; i < std::ssize(rows); ++i) rows[i].rank = i + 1;
}
template <class Row>
wire::List<wire::Box<Row>> Boxed(const std::vector<Row>& rows) {
  return wire::List<wire::Box<Row>>(std::vector<wire::Box<Row>>(rows.begin(), rows.end()));
}

// --- The league ---

void ShowLeague(Session& session) {
  const wire::UserPayload& me = session.Me().user;
  std::vector<wire::LeagueData> rows;
  int64_t score = 12'000;
  for (const char* name : kRivals) {
    rows.push_back({.userId = name, .name = name, .avatarId = "avatar_1", .score = score});
    score -= 1'300;
  }
  for (const auto& player : session.server.players.All()) {
    const wire::UserPayload& user = player->user;
    rows.push_back({.userId = user.userId,
                    .name = user.name,
                    .avatarId = user.avatarId,
                    .score = user.gameStat ? user.gameStat->winAmount : 0,
                    .xp = user.xp});
  }
  Rank(rows);
  auto own = std::ranges::find(rows, me.userId, &wire::LeagueData::userId);
  session.Send("us", "LM",
               wire::LeagueMember{.members = Boxed(rows),
                                  .self = wire::LeagueSelf{.coins = own->score,
                                                           .rank = own->rank,
                                                           .league = me.league,
                                                           .timeLeft = me.leagueTimeLeft,
                                                           .milestone = me.leagueMilestone}});
}

void GiveMilestone(Session& session) {
  wire::UserPayload& user = session.Me().user;
  ++user.leagueMilestone;
  user.gems += kMilestoneGems;
  session.Send("us", "LMA",
               wire::LeagueMilestoneAck{.leagueMilestone = user.leagueMilestone,
                                        .league = user.league,
                                        .count = kMilestoneGems,
                                        .currencyType = GameCurrencyType::Gem});
}

// --- Leaderboard events ---

using Events = wire::OrderedMap<wire::Text, wire::Box<wire::LbEvent>>;

wire::List<wire::Box<wire::EventReward>> Prizes() {
  auto prize = [](int lastRank, int64_t coins) {
    return wire::EventReward{
        .startRank = lastRank,
        .rewards = {wire::RankReward{.count = coins, .type = GameCurrencyType::Gold}}};
  };
  return {prize(1, 5000), prize(3, 2000), prize(10, 500)};
}

Events AllEvents() {
  wire::LbEvent event{.gameMode = wire::GameMode::OneVsOne,
                      .roomType = wire::RoomType::Classic,
                      .roomCost = 500,
                      .size = 10,
                      .eventReward = Prizes(),
                      .streakPoint = {1, 2, 3},
                      .fees = {5, 10, 20}};
  event.time = wire::LbTime{.playDuration = 2 * kHour,
                            .entryDuration = kHour,
                            .maxDuration = 30 * kMinute,
                            .bufferTime = 3};
  wire::LbEvent next = event;
  next.roomCost = 2000;
  next.time->startDuration = next.time->entryDuration = 3 * kHour;
  return {{"today", event}, {"tonight", next}};
}

void ShowEvents(Session& session) {
  session.Send("us", "LEA", wire::LbEventConfig{.events = AllEvents(), .refreshTimer = kHour});
}

void JoinEvent(Session& session, const wire::Text& id) {
  Player& me = session.Me();
  Events events = AllEvents();
  const auto* event = events.Get(id);
  bool isOpen = event && (*event)->time->startDuration == 0;
  if (!isOpen || me.user.coins < (*event)->roomCost) {
    return session.Send("us", "LJA",
                        wire::LbEventJoinAck{.errorCode = 1, .lbEventId = id, .events = events});
  }
  const wire::LbTime& time = *(*event)->time;
  me.user.coins -= (*event)->roomCost;
  me.user.lbEventId = id;
  me.user.lbEventInfo = *event;
  me.user.lbEventInfo->time->playDuration = time.maxDuration;
  me.user.lbEventStreak = 0;
  me.eventPoints = 0;
  me.eventEnd = std::time(nullptr) + static_cast<int64_t>(time.maxDuration);
  session.Send(
      "us", "LJA",
      wire::LbEventJoinAck{
          .lbEventEndTime = time.maxDuration, .lbEventId = id, .bufferTime = time.bufferTime});
}

wire::List<wire::Box<wire::LbEventMember>> EventStandings(const Player& player) {
  const wire::UserPayload& me = player.user;
  std::vector<wire::LbEventMember> rows;
  for (int i = 0; i < std::ssize(kRivals); ++i) {
    rows.push_back({.userID = kRivals[i], .name = kRivals[i], .avatarID = "avatar_2", .score = i});
  }
  rows.push_back(
      {.userID = me.userId, .name = me.name, .avatarID = me.avatarId, .score = player.eventPoints});
  Rank(rows);
  return Boxed(rows);
}

void ShowStandings(Session& session) {
  const wire::UserPayload& me = session.Me().user;
  session.Send("us", "LGIA",
               wire::LbEventGetInfoAck{.members = EventStandings(session.Me()),
                                       .errorCode = me.lbEventId.empty() ? 1 : 0,
                                       .lbEventStreak = me.lbEventStreak,
                                       .lbEventStreakLost = me.lbEventStreakLost});
}

void ShowHistory(Session& session) {
  constexpr int kNotPlayed = 2;
  session.Send("us", "LEHA", wire::LbEventHistoryAck{.errorCode = kNotPlayed});
}

void DecideStreak(Session& session, bool pay) {
  wire::UserPayload& user = session.Me().user;
  int fee = user.lbEventInfo ? user.lbEventInfo->fees[std::clamp(user.lbEventStreak, 1, 3) - 1] : 0;
  if (pay && user.gems >= fee) {
    user.gems -= fee;
  } else {
    user.lbEventStreak = 0;
  }
  user.lbEventStreakLost = false;
  session.Send("us", "LSA",
               wire::LbEventStreakAck{.lbEventStreak = user.lbEventStreak,
                                      .gems = static_cast<int32_t>(user.gems)});
}

void EndEvent(Session& session) {
  constexpr int kStillRuns = 2;
  Player& me = session.Me();
  float left = me.EventSecondsLeft();
  if (left > 0) {
    return session.Send(
        "us", "LRA",
        wire::LbEventRewardAck{.errorCode = kStillRuns, .playDuration = left, .maxDuration = left});
  }
  wire::LbEventRewardAck result{.rewards = Prizes()[2]->rewards, .rank = 6};
  me.user.coins += result.rewards[0]->count;
  me.user.lbEventId.SetNull();
  me.user.lbEventInfo = nullptr;
  session.Send("us", "LRA", result);
}

// --- Big bets ---

void ShowBigBets(Session& session) { session.Send("us", "BBIA", BigBets()); }

const Handlers competitions = {
    {"us", "LM", Decoded<ShowLeague>},     {"us", "LME", Decoded<GiveMilestone>},
    {"us", "LE", Decoded<ShowEvents>},     {"us", "LJ", Decoded<JoinEvent>},
    {"us", "LGI", Decoded<ShowStandings>}, {"us", "LEH", Decoded<ShowHistory>},
    {"us", "LS", Decoded<DecideStreak>},   {"us", "LR", Decoded<EndEvent>},
    {"us", "BBI", Decoded<ShowBigBets>},
};

}  // namespace

wire::List<wire::Box<wire::BigBetInfo>> BigBets() {
  wire::BigBetInfo room{.id = "high",
                        .gameMode = wire::GameMode::OneVsOne,
                        .roomType = wire::RoomType::Classic,
                        .roomCost = 50'000,
                        .clubPoints = 64,
                        .packageIDs = {"big_bet_1"}};
  room.time = wire::BigBetTime{.playDuration = 2 * kHour, .maxDuration = 2 * kHour};
  return {room};
}

}  // namespace server
