#pragma once

#include "wire/competitions/rank_reward.h"
#include "wire/date_time.h"
#include "wire/message.h"
#include "wire/table/game_enums.h"

namespace wire {

// The clock of an event. The server sends durations, the client sets the times on arrival.
struct LbTime {
  DateTime startTime;
  DateTime playTime;
  DateTime entryTime;
  DateTime maxTime;
  float startDuration = 0;
  float playDuration = 0;
  float entryDuration = 0;
  float maxDuration = 0;
  int32_t bufferTime = 0;  // seconds from the end of play to the first request for the result

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::startTime>(),
      Field<&T::playTime>(),
      Field<&T::entryTime>(),
      Field<&T::maxTime>(),
      Field<&T::startDuration>("ST"),
      Field<&T::playDuration>("PDU"),
      Field<&T::entryDuration>("EDU"),
      Field<&T::maxDuration>("MDU"),
      Field<&T::bufferTime>("BT"));
};

// One leaderboard event.
struct LbEvent {
  GameMode gameMode = GameMode::None;
  RoomType roomType = RoomType::None;
  WinType winType = WinType::Win;
  int32_t roomCost = 0;  // paid once
  int32_t size = 0;      // places on the leaderboard
  Box<LbTime> time;
  List<Box<EventReward>> eventReward;
  List<List<Box<RankReward>>> rankReward;  // by rank - 1; the client expands it from eventReward
  List<int32_t> streakPoint;               // bonus for streaks of 1, 2 and 3 or more
  List<int32_t> fees;                      // gems that keep a broken streak

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::gameMode>("GM"),
      Field<&T::roomType>("RT"),
      Field<&T::winType>("WT"),
      Field<&T::roomCost>("RC"),
      Field<&T::size>("SZ"),
      Field<&T::time>("TI"),
      Field<&T::eventReward>("ER"),
      Field<&T::rankReward>("RR"),
      Field<&T::streakPoint>("SP"),
      Field<&T::fees>("FE"));
};

// The events that run or come up.
struct LbEventConfig {
  OrderedMap<Text, Box<LbEvent>> events;  // by id
  float refreshTimer = 0;                 // seconds that the list stays current

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::events>("EV"),
      Field<&T::refreshTimer>("RT"));
};
using LbEventConfigMessage = Message<LbEventConfig>;

using LbEventRecords = Records<LbTime, LbEvent, LbEventConfig, LbEventConfigMessage>;

}  // namespace wire
