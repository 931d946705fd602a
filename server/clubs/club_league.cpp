/*
 * Ranks each club every week among a group of others, moves it between leagues and sets aside
 * prizes for its members. Week() is the way in: it notices that a new week has begun and settles
 * the old one first, so callers ask for it before they read leagues, points or prizes. EndWeeks
 * works in two passes, first results and then changes. Prizes wait with the player until PayOut,
 * and members who join or leave go through Admit and Release, which decide where their points
 * count.
 */
#include "server/clubs/club_league.h"

#include <algorithm>

#include "server/built_in.h"
#include "server/handlers.h"
#include "server/server.h"
#include "wire/social/club_prizes.h"

namespace server {
namespace {

constexpr double kWeek = 7 * 24 * 60 * 60;
constexpr double kLongStay = 4.0 / 7;  // of a week
constexpr int kGroup = 15;
constexpr int kMoving = 3;  // clubs that go up, and as many that go down
constexpr int kTiers = static_cast<int>(wire::ClubLeague::Titan);

const wire::ClubLeagueConfig& Rules() {
  static const auto rules = BuiltIn<wire::ClubLeagueConfig>("Config/club_league");
  return rules;
}

// Places count from 0. In a group of 15, places 0 to 2 go up, 12 to 14 go down and the rest stay.
// The way up is tested first, so of four clubs three rise and one falls. The lowest and the
// highest league hold whoever would pass them.
wire::ClubLeague NextLeague(wire::ClubLeague league, int place, int clubs) {
  int step = place < kMoving ? 1 : place >= clubs - kMoving ? -1 : 0;
  return static_cast<wire::ClubLeague>(std::clamp(static_cast<int>(league) + step, 1, kTiers));
}

// How long a client keeps the standings before it asks again.
float RefreshSeconds(const Season& week) {
  // A full week gives 60 seconds, and a season of half that length 30. Very short ones stop at 3.
  return std::max(static_cast<float>(week.length / kWeek) * 60, 3.0f);
}

void ShowLeague(Session& session) {
  Player& me = session.Me();
  const Club* club = ClubOf(session.server, me);
  if (!club) return;
  // Comes before the group and the prize are read, because it may settle a week and change both.
  Season week = session.server.clubLeague.Week();
  auto group = session.server.clubLeague.Group(*club, week);
  // A reference to what still waits; -1 tells the client that there is none. PayOut empties it, so
  // it runs only after the answer is built.
  const auto& prize = me.user.clubLeagueResult;
  wire::ClubLeagueMember answer{.lastResult = me.lastClubLeague,
                                .currentLeague = club->league,
                                .ClubLeagueTimeLeft = week.SecondsLeft(),
                                .gems = prize ? prize->gems : -1,
                                .coins = prize ? prize->coins : -1,
                                .groupCount = static_cast<int32_t>(group.size())};
  for (auto& row : group) answer.members.push_back(row);
  session.Send("us", "CLM", answer);
  ClubLeague::PayOut(session);
}

const Handlers clubLeague = {
    {"us", "CLM", Decoded<ShowLeague>},
};

}  // namespace

// Watch asks for the week at once, which may settle clubs, so the server's clubs and players have
// to be there before.
ClubLeague::ClubLeague(Server& server) : server_(server), timers_(server.clock) { Watch(); }

Season ClubLeague::Week() {
  Season now = SeasonAt(server_.clock, kWeek);
  // week_ is changed before EndWeeks runs, so a call of Week() from in there wouldn't settle
  // again.
  if (std::exchange(week_, now.number) != now.number) EndWeeks(now);
  return now;
}

// Also when nobody asks. The week goes on while the machine sleeps, and a timer doesn't.
void ClubLeague::Watch() {
  constexpr double kLook = 60;
  // Looks again after a minute at the latest, or just past the end of the week if that is sooner.
  // Each look sets the timer for the next.
  timers_.After(std::min(Week().SecondsLeft() + 0.01, kLook), [this] { Watch(); });
}

// The higher the league, the larger the others.
std::vector<wire::ClubLeagueData> ClubLeague::Group(const Club& club, const Season& week) const {
  std::vector<const Club*> clubs;
  for (const auto& other : server_.clubs.All()) {
    if (other.get() != &club) clubs.push_back(other.get());
  }
  std::ranges::stable_sort(clubs, {}, [](const Club* other) { return other->rivals.size(); });
  // Up to 14 others are taken from the sorted list, and the league decides where that window lies.
  // With 39 others 25 are spare: league 1 skips none and takes the smallest 14, the top league
  // skips 25 and takes the largest. With 14 or fewer, all are in.
  int spare = std::max<int>(static_cast<int>(clubs.size()) - (kGroup - 1), 0);
  int first = spare * (static_cast<int>(club.league) - 1) / (kTiers - 1);
  clubs = {clubs.begin() + first, clubs.end() - (spare - first)};
  // The club is added whatever its size, so callers can count on finding it. Each club gets its
  // own selection, and two clubs need not have the same group.
  clubs.push_back(&club);

  std::vector<wire::ClubLeagueData> rows;
  for (const Club* each : clubs) {
    wire::ClubData now = Describe(server_, *each, week);
    rows.push_back({.clubCode = now.clubCode,
                    .clubName = now.name,
                    .badgeID = now.badgeID,
                    .clubPoints = now.weeklyClubPoints});
  }
  // The club itself was added last and the sort is stable, so with equal points it stands behind
  // the others.
  std::ranges::stable_sort(rows, std::greater(), &wire::ClubLeagueData::clubPoints);
  return rows;
}

// --- The end of a week ---

struct ClubLeague::Result {
  Club& club;
  wire::ClubLeagueLastResult last;
  wire::ClubLeague next;
};

// All results come first: they depend on the points of the others.
void ClubLeague::EndWeeks(const Season& now) {
  std::vector<Result> results;
  for (const auto& club : server_.clubs.All()) {
    // A club that was just founded has no week behind it.
    if (club->week != 0 && club->week != now.number) results.push_back(ResultOf(*club));
  }
  for (const Result& result : results) {
    Settle(result);
    // A club that missed several weeks is settled once, for the one it was last in, and goes
    // straight to the current one.
    result.club.week = now.number;
  }
}

ClubLeague::Result ClubLeague::ResultOf(Club& club) const {
  Result result{club, {.rank = wire::kTookNoPart, .league = club.league}, club.league};
  bool hasPlayers = std::ranges::any_of(server_.players.All(), [&](const auto& player) {
    return player->Club() == club.data.clubCode;
  });
  if (!hasPlayers) return result;
  // The number is that of the week which the club was in, not of the current one, so the points of
  // that week are ranked.
  Season last{.number = club.week, .length = 1, .now = 1};
  auto group = Group(club, last);
  auto own = std::ranges::find(group, club.data.clubCode, &wire::ClubLeagueData::clubCode);
  result.last.clubPoints = own->clubPoints;
  // Without points a club took no part: it keeps its league, and nobody gets a prize.
  if (own->clubPoints == 0) return result;
  result.last.rank = static_cast<int32_t>(own - group.begin());
  result.next = NextLeague(club.league, result.last.rank, static_cast<int>(group.size()));
  return result;
}

void ClubLeague::Settle(const Result& result) const {
  for (const auto& player : server_.players.All()) {
    if (player->Club() != result.club.data.clubCode) continue;
    wire::UserClubData& membership = *player->user.userClubData;
    wire::ClubLeagueLastResult last = result.last;
    // Each member's own points are copied here before they are set to 0 for the new week.
    last.selfClubPoints = static_cast<int32_t>(membership.clubPoints);
    player->lastClubLeague = last;
    membership.clubPoints = 0;
    if (last.rank == wire::kTookNoPart) continue;
    wire::ClubReward prize;
    // A member with too few points gets no prize of their own, but the club's result is still
    // noted, and what waits from before is kept.
    if (last.selfClubPoints >= MinClubPoints(Rules(), last.league)) {
      prize = ClubPrize(Rules(), last.league, last.rank);
    }
    // Whoever was away for a week gets the prizes of both.
    const auto& waiting = player->user.clubLeagueResult;
    // With 5 gems waiting and 3 won now, 8 wait. League and rank are those of the latest week. The
    // new value is complete before it replaces the one that waiting refers to.
    player->user.clubLeagueResult =
        wire::ClubLeagueResult{.oldLeague = last.league,
                               .league = result.next,
                               .gems = prize.gems + (waiting ? waiting->gems : 0),
                               .rank = last.rank,
                               .coins = prize.coins + (waiting ? waiting->coins : 0)};
  }
  result.club.league = result.next;
  result.club.data.weeklyClubPoints = 0;
}

// --- Members ---

void ClubLeague::Admit(Club& club, Player& player) {
  Season week = Week();
  // The first member starts the club's count of weeks; until then EndWeeks passes it over.
  if (club.week == 0) club.week = week.number;
  wire::UserClubData& membership = *player.user.userClubData;
  membership.ClubJoinTime = static_cast<float>(week.now);
  // Points that the player took from another club count only in the week they were made, and only
  // once, as they are cleared next.
  membership.clubPoints = player.takenWeek == week.number ? player.takenPoints : 0;
  player.takenPoints = 0;
  Refresh(player);
}

void ClubLeague::Release(Club& club, const wire::MemberData& member) {
  Season week = Week();
  Player* player = server_.players.FindById(member.userID);
  // Reads the membership, so it must still be there when this is called. In a season of seven
  // days, a member takes the points along from four days after joining; before that they stay with
  // the club. Donations stay either way.
  bool staysLong =
      player && week.now - player->user.userClubData->ClubJoinTime >= kLongStay * week.length;
  club.data.donation += member.Donations;
  if (!staysLong) {
    club.data.weeklyClubPoints += member.ClubPoints;
    return;
  }
  player->takenPoints = member.ClubPoints;
  player->takenWeek = week.number;
}

void ClubLeague::Refresh(Player& player) {
  Season week = Week();
  player.user.ClubLeagueDuration = static_cast<int32_t>(week.length);
  const Club* club = ClubOf(server_, player);
  if (!club) return;
  wire::UserClubData& membership = *player.user.userClubData;
  auto group = Group(*club, week);
  auto own = std::ranges::find(group, club->data.clubCode, &wire::ClubLeagueData::clubCode);
  membership.leagueWeek = static_cast<int32_t>(week.number);
  membership.LeagueTimeLeft = week.SecondsLeft();
  membership.clubLeague = club->league;
  membership.LBRefreshTime = RefreshSeconds(week);
  // Members see places from 1, while the rank in a week's result counts from 0.
  membership.rank = static_cast<int32_t>(own - group.begin()) + 1;
}

void ClubLeague::PayOut(Session& session) {
  wire::UserPayload& user = session.Me().user;
  // Taken out before it is paid, so a second call finds nothing.
  auto prize = std::exchange(user.clubLeagueResult, nullptr);
  if (!prize) return;
  user.coins += prize->coins;
  user.gems += prize->gems;
  session.IfLost([&user, prize] {
    // The payment is undone only if no newer prize waits and the player still has that many coins
    // and gems. Otherwise it stands, so that no balance falls below zero and no newer prize is
    // overwritten.
    if (user.clubLeagueResult || user.coins < prize->coins || user.gems < prize->gems) return;
    user.coins -= prize->coins;
    user.gems -= prize->gems;
    user.clubLeagueResult = prize;
  });
}

}  // namespace server
