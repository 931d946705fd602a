/*
 * Turns leaderboard events from the wire into what their screens show: rows for the places, tags,
 * pictures and times. FreePlaces and TakenPlaces build the same kind of row, so a list can take
 * either. Nothing is stored here: listed events come from the ConfigManager, and the joined one,
 * whose games StartLbEventGame sets up, from the current user.
 */
#include "competitions/lb_event/lb_event_data.h"

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "foundation/yr_time.h"
#include "table/game_manager.h"

namespace game {
namespace {

// Nothing beyond the last band.
wire::List<wire::Box<wire::RankReward>> PrizeOf(const wire::LbEvent& event, int rank) {
  // Ranks count from 1, so rank 3 reads entry 2. Without the first test rank 0 would pass the
  // second one and read far outside the list.
  bool hasPrize = rank >= 1 && size_t(rank) <= event.rankReward.size();
  return hasPrize ? event.rankReward[size_t(rank) - 1] : wire::List<wire::Box<wire::RankReward>>();
}

}  // namespace

LbEventScrollData::LbEventScrollData(const std::string& id, const wire::LbEvent& event)
    : eventId(id),
      gameMode(event.gameMode),
      roomType(event.roomType),
      winType(event.winType),
      roomCost(event.roomCost),
      population(event.size),
      rewards(PrizeOf(event, 1)),
      streakPoint(event.streakPoint),
      fees(event.fees) {}

ScrollEntries FreePlaces(const wire::LbEvent& event) {
  // Each place costs an allocation, so the rows are capped: an event of 25,000 places gets 10,000
  // rows, one of size 0 gets none.
  constexpr int kMostPlaces = 10'000;
  ScrollEntries places = {};
  for (int rank = 1; rank <= std::min(event.size, kMostPlaces); ++rank) {
    auto place = std::make_shared<LbEventMemberData>();
    place->member.rank = rank;
    place->rewards = PrizeOf(event, rank);
    places.push_back(place);
  }
  return places;
}

ScrollEntries TakenPlaces(const wire::List<wire::LbEventMember>& members,
                          const wire::LbEvent& event, bool history) {
  ScrollEntries places = {};
  for (const wire::LbEventMember& member : members) {
    auto place = std::make_shared<LbEventMemberData>();
    place->member = member;
    if (!history) place->rewards = PrizeOf(event, member.rank);
    place->winType = event.winType;
    place->history = history;
    places.push_back(place);
  }
  return places;
}

int OwnRank(const ScrollEntries& places) {
  const std::string& own = CurrentUser().id;
  for (const ScrollEntry& place : places) {
    // The cast is unchecked, so `places` must hold rows as the two functions above build them, and
    // no other scroll data.
    const auto& member = static_cast<const LbEventMemberData&>(*place).member;
    // Free places have an empty id. Without this test a player whose id is still empty would be
    // found on the first of them.
    if (!own.empty() && member.userID == own) return member.rank;
  }
  return -1;
}

const wire::LbEvent* FindEvent(const std::string& id) {
  const auto* event = The<ConfigManager>().GetLbEventConfig().Get(id);
  // The id must be listed, its box filled and the time set. Callers rely on the last and read
  // event->time without a test.
  return event && *event && (*event)->time ? event->get() : nullptr;
}

bool IsUpcoming(const wire::LbEvent& event) { return event.time && event.time->startDuration > 0; }

bool IsOpen(const wire::LbEvent& event) {
  // With entryDuration 0 and playDuration 500 the event still runs, yet this is false, because the
  // time to join is up.
  return event.time && event.time->startDuration == 0 && event.time->entryDuration > 0 &&
         event.time->playDuration != 0;
}

const char* KindTag(wire::WinType type) {
  return type == wire::WinType::Kill ? "KILL" : type == wire::WinType::Goal ? "GOAL" : "WIN";
}

const char* PointsTag(wire::WinType type) {
  return type == wire::WinType::Kill   ? "KILL_POINTS"
         : type == wire::WinType::Goal ? "GOAL_POINTS"
                                       : "WIN_POINTS";
}

std::string KindPicture(wire::WinType type) {
  return type == wire::WinType::Kill   ? "Sprites/competitions/kind_kill"
         : type == wire::WinType::Goal ? "Sprites/competitions/kind_goal"
                                       : "Sprites/competitions/kind_win";
}

std::string ShortTime(float seconds) { return YRTime::FormatTime(int32_t(seconds), 2, true); }

// 30 of 120 gives 0.25, and 150 of 120 is held at 1. A whole of 0 gives an empty bar instead of a
// division by zero.
float ShareLeft(float left, float whole) { return whole > 0 ? std::min(left / whole, 1.0f) : 0; }

void StartLbEventGame() {
  const UserData& player = CurrentUser();
  if (!player.lbEventInfo) return;
  rules::GameConfiguration game;
  game.gameType = wire::GameType::Ludo;
  game.gameMode = player.lbEventInfo->gameMode;
  game.roomType = player.lbEventInfo->roomType;
  game.winType = player.lbEventInfo->winType;
  game.roomCost = 0;
  game.isRemoteGame = true;
  game.lbEventId = player.lbEventId;
  The<GameManager>().Init(game);
}

}  // namespace game
