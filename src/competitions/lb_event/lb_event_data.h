#pragma once

#include <string>

#include "foundation/base_scroll_data.h"
#include "wire/competitions/lb_event_play.h"

namespace game {

// A leaderboard event as its screens show it.
struct LbEventScrollData {
  std::string eventId;
  wire::GameMode gameMode{};
  wire::RoomType roomType{};
  wire::WinType winType{};
  int roomCost = 0;
  int population = 0;                               // places
  wire::List<wire::Box<wire::RankReward>> rewards;  // of the first place
  wire::List<int32_t> streakPoint, fees;

  LbEventScrollData() = default;
  LbEventScrollData(const std::string& id, const wire::LbEvent& event);
};

// A place of its leaderboard.
struct LbEventMemberData : BaseScrollData {
  wire::LbEventMember member;  // without an id while the place is free
  wire::List<wire::Box<wire::RankReward>> rewards;
  wire::WinType winType{};
  bool history = false;  // of the last event

  bool IsFree() const { return member.userID.empty(); }
};

// The places before anybody is known.
ScrollEntries FreePlaces(const wire::LbEvent& event);
// An event that is over shows no prizes.
ScrollEntries TakenPlaces(const wire::List<wire::LbEventMember>& members,
                          const wire::LbEvent& event, bool history = false);
// -1 when the player is not among them.
int OwnRank(const ScrollEntries& places);

// A listed event; none without a clock.
const wire::LbEvent* FindEvent(const std::string& id);
// Newcomers see an event coming, then may join it for a while.
bool IsUpcoming(const wire::LbEvent& event);
bool IsOpen(const wire::LbEvent& event);

// What depends on how points are won.
const char* KindTag(wire::WinType type);
const char* PointsTag(wire::WinType type);
std::string KindPicture(wire::WinType type);
std::string ShortTime(float seconds);
// How much of a bar a time fills.
float ShareLeft(float left, float whole);

// The next game of the joined event.
void StartLbEventGame();

}  // namespace game
