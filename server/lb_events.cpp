/*
 * Derives timed events from the clock and a fixed table of kinds: the number of a round names the
 * event, and the place in the round says whether it can be joined. A player's part lives in their
 * account, from JoinEvent, which takes the cost, to EndLbEvent, which turns points into a rank and
 * a prize in lbRankReward. PayLbEvent moves that prize into the balances and has to follow the
 * message that shows it. Standings are built anew for each request.
 */
#include "server/lb_events.h"

#include <cmath>

#include "server/handlers.h"
#include "server/rivals.h"
#include "server/server.h"
#include "server/standings.h"

// Leaderboard events: each kind comes round every few hours. Whoever joins plays as often as they
// like until it ends, against the others who have joined and some rivals.
namespace server {
namespace {

using wire::GameCurrencyType;

constexpr double kHour = 3600;
constexpr double kRound = 3 * kHour;
constexpr double kPlay = 2 * kHour;     // the rest of a round is a pause
constexpr double kEntry = 1.5 * kHour;  // from the start of play
constexpr int kSecondsToResult = 3;

struct Kind {
  std::string_view name;
  wire::WinType winType;
  wire::GameMode gameMode;
  wire::RoomType roomType;
  int cost;
  int places;
  int64_t best;  // the points that win it
};
constexpr Kind kKinds[] = {
    {"wins", wire::WinType::Win, wire::GameMode::OneVsOne, wire::RoomType::Classic, 500, 20, 40},
    {"captures", wire::WinType::Kill, wire::GameMode::FourPlayer, wire::RoomType::Classic, 2000, 30,
     90},
    {"goals", wire::WinType::Goal, wire::GameMode::OneVsOne, wire::RoomType::Quick, 1000, 20, 60}};

// The kinds start one after the other.
Season RoundOf(Server& server, const Kind& kind) {
  // The offset is the place in the table, 0, 1 or 2 hours, so the reference has to be to an
  // element of kKinds itself, not to a copy.
  return SeasonAt(server.clock, kRound, kHour * static_cast<double>(&kind - kKinds));
}

// Its place in the round, in real seconds.
double Real(const Season& round, double seconds) { return seconds * round.length / kRound; }

wire::Text IdOf(const Kind& kind, int64_t round) {
  return std::string(kind.name) + "_" + std::to_string(round);
}
// Compares just the beginning, so no name in the table may be the beginning of another. Null for
// an empty or unknown id.
const Kind* KindOf(std::string_view id) {
  for (const Kind& kind : kKinds) {
    if (id.starts_with(kind.name)) return &kind;
  }
  return nullptr;
}

// Gold grows with the cost of joining. For wins, which costs 500, rank 1 brings 20 * 500 = 10000
// gold and 100 gems, rank 5 brings 2000 gold and 20 gems, and rank 10 brings 1000 gold without
// gems.
wire::List<wire::Box<wire::EventReward>> PrizesOf(const Kind& kind) {
  auto band = [&](int lastRank, int64_t factor, int64_t gems) {
    wire::EventReward prize{.startRank = lastRank};
    prize.rewards.push_back(
        wire::RankReward{.count = factor * kind.cost, .type = GameCurrencyType::Gold});
    if (gems > 0) {
      prize.rewards.push_back(wire::RankReward{.count = gems, .type = GameCurrencyType::Gem});
    }
    return prize;
  };
  return {band(1, 20, 100), band(2, 12, 60), band(3, 8, 40), band(5, 4, 20), band(10, 2, 0)};
}

// What is left stops at 0, while maxDuration stays whole. In a round of 10800 seconds, 6000 after
// its start, entry is over (5400 - 6000) and 1200 seconds of play are left (7200 - 6000).
wire::LbEvent Describe(const Kind& kind, const Season& round) {
  wire::LbEvent event{.gameMode = kind.gameMode,
                      .roomType = kind.roomType,
                      .winType = kind.winType,
                      .roomCost = kind.cost,
                      .size = kind.places,
                      .eventReward = PrizesOf(kind),
                      .streakPoint = {1, 2, 3},
                      .fees = {5, 10, 20}};
  double passed = round.now - round.start;
  auto left = [&](double end) { return static_cast<float>(std::max(end - passed, 0.0)); };
  event.time = wire::LbTime{.playDuration = left(Real(round, kPlay)),
                            .entryDuration = left(Real(round, kEntry)),
                            .maxDuration = static_cast<float>(Real(round, kPlay)),
                            .bufferTime = kSecondsToResult};
  return event;
}

// --- Standings ---

using Members = wire::List<wire::Box<wire::LbEventMember>>;

wire::LbEventMember RowOf(const wire::UserPayload& user, int points) {
  return {.userID = user.userId, .name = user.name, .avatarID = user.avatarId, .score = points};
}

// What somebody had when they left a finished event.
int LastPoints(const Player& player) {
  for (const auto& row : player.lastStandings ? player.lastStandings->lbEventMembers : Members()) {
    if (row->userID == player.user.userId) return row->score;
  }
  return 0;
}

// The player's own row goes in first, so a full table cannot leave them out. Others who have
// already ended this event are found by lastEvent, with the points they left with.
Members StandingsOf(Server& server, const Player& me) {
  const wire::Text& id = me.user.lbEventId;
  const Kind* kind = KindOf(id);
  if (!kind) return {};
  auto places = static_cast<size_t>(kind->places);
  std::vector<wire::LbEventMember> rows{RowOf(me.user, me.eventPoints)};
  for (const auto& other : server.players.All()) {
    if (!other || other.get() == &me || rows.size() == places) continue;
    if (other->user.lbEventId == id) rows.push_back(RowOf(other->user, other->eventPoints));
    if (other->lastEvent == id) rows.push_back(RowOf(other->user, LastPoints(*other)));
  }
  // Tells the rivals how far the event has come: with a length of 7200 and 1800 seconds left, now
  // is 5400. The length is at least 1, so it can be divided by.
  Season play{.length = std::max(me.EventLength(), 1.0f)};
  play.now = play.length - me.EventSecondsLeft(server.clock);
  for (const Rival& rival : RivalsOf(id, static_cast<int>(places - rows.size()))) {
    rows.push_back({.userID = rival.userId,
                    .name = rival.name,
                    .avatarID = rival.avatarId,
                    .score = static_cast<int32_t>(rival.Score(play, kind->best))});
  }
  return Ranked(std::move(rows));
}

// --- Messages ---

void SendEvents(Session& session) {
  session.Send("us", "LEA", LbEventsFor(session.server, session.Me()));
}

void JoinEvent(Session& session, const wire::Text& id) {
  Player& me = session.Me();
  wire::LbEventConfig config = LbEventsFor(session.server, me);
  const auto* event = config.events.Get(id);
  // The list also holds rounds to come, with a startDuration above 0, and the player's own event
  // after entry has closed, with an entryDuration of 0. Neither can be joined.
  bool isOpen = event && (*event)->time->startDuration == 0 && (*event)->time->entryDuration > 0;
  if (!isOpen || !me.user.lbEventId.empty() || me.user.coins < (*event)->roomCost) {
    return session.Send(
        "us", "LJA",
        wire::LbEventJoinAck{.errorCode = 1, .lbEventId = id, .events = config.events});
  }
  const wire::LbTime& time = *(*event)->time;
  me.user.coins -= (*event)->roomCost;
  me.user.lbEventId = id;
  me.user.lbEventInfo = *event;
  me.user.lbEventStreak = 0;
  me.user.lbEventStreakLost = false;
  me.eventPoints = 0;
  me.eventEnd =
      session.server.clock.UnixSeconds() + static_cast<int64_t>(std::ceil(time.playDuration));
  session.Send("us", "LJA",
               wire::LbEventJoinAck{.lbEventEndTime = me.EventSecondsLeft(session.server.clock),
                                    .lbEventId = id,
                                    .bufferTime = time.bufferTime});
}

void SendStandings(Session& session) {
  const wire::UserPayload& me = session.Me().user;
  session.Send("us", "LGIA",
               wire::LbEventGetInfoAck{.members = StandingsOf(session.server, session.Me()),
                                       .errorCode = me.lbEventId.empty() ? 1 : 0,
                                       .lbEventStreak = me.lbEventStreak,
                                       .lbEventStreakLost = me.lbEventStreakLost});
}

void SendHistory(Session& session) {
  constexpr int kNotPlayed = 2;
  const auto& last = session.Me().lastStandings;
  session.Send("us", "LEHA", last ? *last : wire::LbEventHistoryAck{.errorCode = kNotPlayed});
}

// A broken streak is kept for gems, or given up.
void DecideStreak(Session& session, bool pay) {
  // Changes only a streak that is marked lost. Paying takes the fee and keeps the streak; with too
  // few gems it stays lost and the answer has error 1; declining sets it to 0 and clears the mark.
  wire::UserPayload& user = session.Me().user;
  wire::LbEventStreakAck answer;
  if (user.lbEventStreakLost && user.lbEventInfo) {
    const auto& fees = user.lbEventInfo->fees;
    // Fees rise up to a streak of 3: with fees of 5, 10 and 20, a streak of 2 costs 10 and one of
    // 7 costs 20. A fee missing from the list counts as 0.
    size_t step = static_cast<size_t>(std::clamp(user.lbEventStreak, 1, 3));
    int fee = step <= fees.size() ? fees[step - 1] : 0;
    bool canPay = user.gems >= fee;
    if (pay && canPay) user.gems -= fee;
    if (!pay) user.lbEventStreak = 0;
    user.lbEventStreakLost = pay && !canPay;
    answer.errorCode = user.lbEventStreakLost;
  }
  answer.lbEventStreak = user.lbEventStreak;
  answer.lbEventStreakLost = user.lbEventStreakLost;
  answer.gems = static_cast<int32_t>(user.gems);
  session.Send("us", "LSA", answer);
}

void SendResult(Session& session) {
  constexpr int kStillRuns = 2;
  Player& me = session.Me();
  if (me.user.lbEventId.empty()) return;
  EndLbEvent(session.server, me);
  if (!me.user.lbRankReward) {
    return session.Send(
        "us", "LRA",
        wire::LbEventRewardAck{.errorCode = kStillRuns,
                               .playDuration = me.EventSecondsLeft(session.server.clock),
                               .maxDuration = me.EventLength()});
  }
  // Sent before it is paid, because PayLbEvent empties lbRankReward.
  session.Send("us", "LRA", *me.user.lbRankReward);
  PayLbEvent(session);
}

const Handlers events = {
    {"us", "LE", Decoded<SendEvents>},     {"us", "LJ", Decoded<JoinEvent>},
    {"us", "LGI", Decoded<SendStandings>}, {"us", "LEH", Decoded<SendHistory>},
    {"us", "LS", Decoded<DecideStreak>},   {"us", "LR", Decoded<SendResult>},
};

}  // namespace

// Gives one entry for each kind: this round while it can be joined or the player still plays in
// it, otherwise the next.
wire::LbEventConfig LbEventsFor(Server& server, const Player& player) {
  wire::LbEventConfig config{.refreshTimer = kHour};
  for (const Kind& kind : kKinds) {
    Season round = RoundOf(server, kind);
    wire::LbEvent event = Describe(kind, round);
    wire::Text id = IdOf(kind, round.number);
    bool isOpen = event.time->entryDuration > 0;
    bool isMine = player.user.lbEventId == id && event.time->playDuration > 0;
    float change = isOpen ? event.time->entryDuration : round.SecondsLeft();
    // The nearest change among the kinds decides, an hour at most. Rounding up keeps the refresh
    // from coming before the change.
    config.refreshTimer = std::min(config.refreshTimer, std::ceil(change));
    if (isOpen || isMine) {
      config.events[id] = event;
      continue;
    }
    // From here the times are those of the next round, counted from now. At 9000 seconds into a
    // round of 10800, it starts in 1800, entry closes in 7200 and play ends in 9000.
    event.time->startDuration = round.SecondsLeft();
    event.time->playDuration = event.time->startDuration + event.time->maxDuration;
    event.time->entryDuration = event.time->startDuration + static_cast<float>(Real(round, kEntry));
    config.events[IdOf(kind, round.number + 1)] = event;
  }
  return config;
}

void EndLbEvent(Server& server, Player& player) {
  wire::UserPayload& user = player.user;
  if (user.lbEventId.empty() || player.EventSecondsLeft(server.clock) > 0) return;
  const Kind* kind = KindOf(user.lbEventId);
  // Has to come before the id is cleared, since StandingsOf looks the event up by it. An unknown
  // kind gives no rows and no prize.
  Members standings = StandingsOf(server, player);
  wire::LbEventRewardAck result;
  for (const auto& row : standings) {
    if (row->userID == user.userId) result.rank = row->rank;
  }
  if (kind) result.rewards = PrizeOf(PrizesOf(*kind), result.rank);
  player.lastStandings = wire::LbEventHistoryAck{
      .lbEventMembers = standings, .winType = kind ? kind->winType : wire::WinType::Win};
  // Keeps the player in the standings of those who have not ended this event yet.
  player.lastEvent = user.lbEventId;
  user.lbEventId.SetNull();
  user.lbEventInfo = nullptr;
  user.lbEventStreak = 0;
  user.lbEventStreakLost = false;
  user.lbRankReward = result;
}

void PayLbEvent(Session& session) {
  const Clock& clock = session.server.clock;
  Player& player = session.Me();
  auto result = std::exchange(player.user.lbRankReward, nullptr);
  if (!result) return;
  Credit(clock, player, result->rewards);
  // Undoes the payment and lets the result wait again, unless another one waits already. With
  // 10000 gold won and 5200 left, taking it back would give -4800: part of it is spent, so it is
  // credited again and stays paid. The player is captured by reference and has to outlive this
  // step.
  session.IfLost([&clock, &player, result] {
    if (player.user.lbRankReward) return;
    Credit(clock, player, result->rewards, -1);
    bool isUsed = std::min(player.user.coins, player.user.gems) < 0;
    if (isUsed) return Credit(clock, player, result->rewards);
    player.user.lbRankReward = result;
  });
}

}  // namespace server
