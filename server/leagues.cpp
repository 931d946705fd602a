/*
 * Runs weekly seasons player by player: EndLeagueSeason compares the season number kept with the
 * player to the current one and closes the old season when they differ. GroupOf gathers the
 * players of one league and season, adds rivals and ranks them; the table for the client and the
 * final result both come from it. Score and league feed that result, so it has to be worked out
 * before the league changes and StartSeason clears the score.
 */
#include "server/leagues.h"

#include "server/built_in.h"
#include "server/handlers.h"
#include "server/rivals.h"
#include "server/server.h"
#include "server/standings.h"
#include "wire/competitions/league_zones.h"

// The league: a group plays for a week. The players of this server who are in the same league are
// together, and rivals fill their group.
namespace server {
namespace {

using wire::League;

constexpr double kWeek = 7 * 24 * 3600;

const wire::LeagueConfig& Config() {
  static const auto config = BuiltIn<wire::LeagueConfig>("Config/league_config");
  return config;
}

std::string KeyOf(League league) { return std::to_string(static_cast<int>(league)); }

const wire::LeagueMilestone* TrackOf(League league) {
  const auto* track = Config().milestone.Get(KeyOf(league));
  return track ? track->get() : nullptr;
}

wire::LeagueData RowOf(const wire::UserPayload& user, int64_t score) {
  return {.userId = user.userId,
          .name = user.name,
          .avatarId = user.avatarId,
          .score = score,
          .xp = user.xp};
}

using Group = wire::List<wire::Box<wire::LeagueData>>;

// Whoever has already gone on to the next season still counts with what they had.
Group GroupOf(Server& server, const Player& me, const Season& season) {
  League league = me.user.league;
  std::vector<wire::LeagueData> rows{RowOf(me.user, me.league.score)};
  // At least 1, so that the player's own row fits and the number of rivals below cannot fall under
  // 0.
  size_t size = static_cast<size_t>(std::clamp(Config().size, 1, 100));
  for (const auto& other : server.players.All()) {
    if (!other || other.get() == &me || rows.size() == size) continue;
    const LeagueRecord& record = other->league;
    if (record.season == season.number && other->user.league == league) {
      rows.push_back(RowOf(other->user, other->league.score));
    } else if (record.lastSeason == season.number && record.last.league == league) {
      // The league is the one they played in then; the result may have moved them to another
      // since.
      rows.push_back(RowOf(other->user, record.last.score));
    }
  }
  const wire::LeagueMilestone* track = TrackOf(league);
  int64_t best = track && !track->points.empty() ? track->points.back() : 10'000;
  // League and season make up the name, so each request for the same group asks for rivals by the
  // same name.
  std::string name = "league " + KeyOf(league) + " " + std::to_string(season.number);
  for (const Rival& rival : RivalsOf(name, static_cast<int>(size - rows.size()))) {
    rows.push_back({.userId = rival.userId,
                    .name = rival.name,
                    .avatarId = rival.avatarId,
                    .score = rival.Score(season, best),
                    .xp = rival.xp});
  }
  return Ranked(std::move(rows));
}

// 0 when the player is not in the group, as with the empty one that SendLeague has for somebody
// without a league.
int RankIn(const Group& group, const Player& player) {
  for (const auto& row : group) {
    if (row->userId == player.user.userId) return row->rank;
  }
  return 0;
}

void StartSeason(Player& player, int64_t number) {
  player.league.season = number;
  player.league.score = 0;
  player.user.leagueMilestone = 0;
}

// Gives the player the next gift of the track; none before the score has reached it.
const wire::RankReward* GiveNextGift(const Clock& clock, Player& player) {
  const wire::LeagueMilestone* track = TrackOf(player.user.league);
  // The count of gifts taken is also the index of the next. With points at 100 and 300, say, and
  // one gift taken, 300 is needed. Each gift raises the count, so loops over this method come to
  // an end.
  auto next = static_cast<size_t>(player.user.leagueMilestone);
  if (!track || next >= track->points.size()) return nullptr;
  if (player.league.score < track->points[next]) return nullptr;
  const auto* gift = track->reward.Get(std::to_string(track->points[next]));
  if (!gift || gift->empty()) return nullptr;
  Credit(clock, player, {gift->front()});
  ++player.user.leagueMilestone;
  // Points into the static config, so it stays valid after the return.
  return gift->front().get();
}

// Only works the result out; EndLeagueSeason applies it. The player must still have the old score
// and league, from which the group, the zone and the prize follow.
wire::LeagueResult ResultOf(Server& server, Player& player, const Season& season) {
  wire::UserPayload& user = player.user;
  Group group = GroupOf(server, player, season);
  int rank = RankIn(group, player);
  int zone = wire::ZoneOf(rank, static_cast<int>(group.size()), user.league);
  wire::LeagueResult result{.oldLeague = user.league,
                            .league = wire::LeagueOfZone(user.league, zone),
                            .rank = rank,
                            .score = player.league.score,
                            .titanBadge = user.league == League::Ruby && rank == 1};
  if (const auto* bands = Config().leagueRewards.Get(KeyOf(user.league))) {
    auto prize = PrizeOf(*bands, rank);
    for (const auto& item : prize) {
      auto count = static_cast<int32_t>(item->count);
      // The result has room for gold and gems only, so other kinds of prize are not carried over.
      if (item->type == wire::GameCurrencyType::Gold) result.coins += count;
      if (item->type == wire::GameCurrencyType::Gem) result.gems += count;
    }
  }
  return result;
}

// --- Messages ---

// The client adds it by itself. False when there is none.
bool SendNextGift(Session& session) {
  Player& me = session.Me();
  const wire::RankReward* gift = GiveNextGift(session.server.clock, me);
  if (!gift) return false;
  session.Send("us", "LMA",
               wire::LeagueMilestoneAck{.leagueMilestone = me.user.leagueMilestone,
                                        .league = me.user.league,
                                        .count = gift->count,
                                        .currencyType = gift->type});
  return true;
}

void SendLeague(Session& session) {
  Player& me = session.Me();
  wire::UserPayload& user = me.user;
  // The loop below has to run before EndLeagueSeason, which credits leftover gifts without a
  // message for each and then resets the track. Here the client is told of them one by one.
  Season season = SeasonAt(session.server.clock, kWeek);
  // The last season's gifts that were not opened.
  while (me.league.season != season.number && SendNextGift(session)) continue;
  EndLeagueSeason(session.server, me);
  wire::LeagueMember answer{.result = user.leagueResult};
  if (!user.leagueEnabled) answer.error = 1;
  if (user.league != League::None) answer.members = GroupOf(session.server, me, season);
  answer.self = wire::LeagueSelf{.coins = me.league.score,
                                 .rank = RankIn(answer.members, me),
                                 .league = user.league,
                                 .timeLeft = season.SecondsLeft(),
                                 .milestone = user.leagueMilestone};
  // 0 means that no season has ended for this player yet.
  if (me.league.lastSeason != 0) answer.lastResult = me.league.last;
  session.Send("us", "LM", answer);
  session.Forget(user.leagueResult);
}

void GiveMilestone(Session& session) {
  // The client sees how far they are.
  if (!SendNextGift(session)) SendLeague(session);
}

const Handlers leagues = {
    {"us", "LM", Decoded<SendLeague>},
    {"us", "LME", Decoded<GiveMilestone>},
};

}  // namespace

// Does nothing within the same season. Somebody who played in season 10 and returns in 13 gets the
// result of 10 and starts in 13; the weeks between leave no result.
void EndLeagueSeason(Server& server, Player& player) {
  Season now = SeasonAt(server.clock, kWeek);
  LeagueRecord& record = player.league;
  if (record.season == now.number) return;
  if (record.season == 0 || player.user.league == League::None) {
    return StartSeason(player, now.number);
  }
  while (GiveNextGift(server.clock, player)) continue;
  // With now equal to length the season counts as fully played, so the rivals are asked for their
  // final scores.
  Season over{.number = record.season, .length = 1, .now = 1};
  wire::LeagueResult result = ResultOf(server, player, over);
  // Others who close this season later find the player's row by these two fields.
  record.lastSeason = record.season;
  record.last = {.score = result.score, .rank = result.rank, .league = result.oldLeague};
  player.user.coins += result.coins;
  player.user.gems += result.gems;
  player.user.titanBadge += result.titanBadge;
  player.user.league = result.league;
  player.user.leagueResult = result;
  StartSeason(player, now.number);
}

// Belongs after EndLeagueSeason, as in a login; before it, last season's score would be ranked in
// this week's group.
void ShowLeague(Server& server, Player& player) {
  Season season = SeasonAt(server.clock, kWeek);
  player.user.leagueTimeLeft = season.SecondsLeft();
  bool isIn = player.user.league != League::None;
  player.user.leagueRank = isIn ? RankIn(GroupOf(server, player, season), player) : 0;
}

}  // namespace server
