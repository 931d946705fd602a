#include "server/competitions.h"

#include <algorithm>
#include <cmath>

#include "server/built_in.h"
#include "server/handlers.h"
#include "server/season.h"
#include "server/server.h"
#include "wire/social/club_config.h"

// The big bets. Each stake comes round every few hours, one after the other.
namespace server {
namespace {

using wire::GameMode;
using wire::RoomType;

constexpr double kHour = 60 * 60;
constexpr double kRound = 3 * kHour;
constexpr double kOpen = 2 * kHour;

struct Stake {
  const char* id;
  GameMode gameMode;
  RoomType roomType;
  int cost;
  const char* package;
};
constexpr Stake kStakes[] = {{"duel", GameMode::OneVsOne, RoomType::Classic, 25'000, "big_bet_1"},
                             {"four", GameMode::FourPlayer, RoomType::Classic, 50'000, "big_bet_1"},
                             {"quick", GameMode::OneVsOne, RoomType::Quick, 100'000, "big_bet_2"}};

int ClubPointsFor(const Stake& stake) {
  static const auto config = BuiltIn<wire::ClubLeagueConfig>("Config/club_league");
  const auto* points = config.clubPoints.Get(std::to_string(stake.cost));
  size_t column = stake.gameMode == GameMode::FourPlayer;
  return points && column < points->size() ? (*points)[column] : 0;
}

wire::BigBetTime TimeOf(const Season& round) {
  double open = round.length * kOpen / kRound;
  double left = round.start + open - round.now;
  double start = left > 0 ? 0 : round.End() - round.now;
  return {.startDuration = static_cast<float>(start),
          .playDuration = static_cast<float>(left > 0 ? left : start + open),
          .maxDuration = static_cast<float>(open)};
}

void ShowBigBets(Session& session) { session.Send("us", "BBIA", BigBets(session.server.clock)); }

const Handlers competitions = {
    {"us", "BBI", Decoded<ShowBigBets>},
};

}  // namespace

BigBetRooms BigBets() {
  BigBetRooms rooms = {};
  for (const Stake& stake : kStakes) {
    rooms.push_back(wire::BigBetInfo{.id = stake.id,
                                     .gameMode = stake.gameMode,
                                     .roomType = stake.roomType,
                                     .roomCost = stake.cost,
                                     .clubPoints = ClubPointsFor(stake),
                                     .packageIDs = {stake.package}});
  }
  return rooms;
}

void SetTimes(const Clock& clock, BigBetRooms& rooms) {
  double shift = 0;
  for (auto& room : rooms) {
    room->time = TimeOf(SeasonAt(clock, kRound, shift));
    shift += kHour;
  }
}

BigBetRooms BigBets(const Clock& clock) {
  BigBetRooms rooms = BigBets();
  SetTimes(clock, rooms);
  return rooms;
}

void SetTournamentTimes(const Clock& clock, wire::UserPayload& user) {
  Season day = SeasonAt(clock, 24 * kHour);
  double pause = day.length / 24;
  user.tournInterval = static_cast<int32_t>(pause);
  user.tournStartTimeLeft = static_cast<int32_t>(std::max(day.start + pause - day.now, 0.0));
  user.tournEndTimeLeft = static_cast<int32_t>(std::ceil(day.End() - day.now));
}

}  // namespace server
