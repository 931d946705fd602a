#pragma once

#include "wire/competitions/lb_event.h"
#include "wire/competitions/season_results.h"
#include "wire/message.h"
#include "wire/table/game_enums.h"

namespace wire {

// Answers joining an event.
struct LbEventJoinAck {
  int32_t errorCode = 0;
  float lbEventEndTime = 0;  // seconds of play left
  Text lbEventId;
  int32_t bufferTime = 0;
  OrderedMap<Text, Box<LbEvent>> events;  // a fresh list, when joining failed

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::errorCode>("EC"),
      Field<&T::lbEventEndTime>("ET"),
      Field<&T::lbEventId>("ID"),
      Field<&T::bufferTime>("BT"),
      Field<&T::events>("EV"));
};
using LbEventJoinAckMessage = Message<LbEventJoinAck>;

// One row of an event's leaderboard.
struct LbEventMember {
  Text userID;
  Text name;
  Text avatarID;
  int32_t score = 0;
  int32_t rank = 0;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::userID>("UI"),
      Field<&T::name>("NM"),
      Field<&T::avatarID>("AV"),
      Field<&T::score>("SC"),
      Field<&T::rank>("RK"));
};

// The standings of the joined event.
struct LbEventGetInfoAck {
  List<Box<LbEventMember>> members;
  int32_t errorCode = 0;
  int32_t lbEventStreak = 0;
  bool lbEventStreakLost = false;  // waits for the decision to pay or reset

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::members>("MEM"),
      Field<&T::errorCode>("EC"),
      Field<&T::lbEventStreak>("LES"),
      Field<&T::lbEventStreakLost>("LEL"));
};
using LbEventGetInfoAckMessage = Message<LbEventGetInfoAck>;

// The last finished event of the player.
struct LbEventHistoryAck {
  int32_t errorCode = 0;  // 2: not played
  List<Box<LbEventMember>> lbEventMembers;
  WinType winType = WinType::Win;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::errorCode>("EC"),
      Field<&T::lbEventMembers>("MEM"),
      Field<&T::winType>("WT"));
};
using LbEventHistoryAckMessage = Message<LbEventHistoryAck>;

// Answers what happens to a broken streak.
struct LbEventStreakAck {
  int32_t errorCode = 0;
  int32_t lbEventStreak = 0;
  bool lbEventStreakLost = false;
  int32_t gems = 0;  // balance

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::errorCode>("EC"),
      Field<&T::lbEventStreak>("LES"),
      Field<&T::lbEventStreakLost>("LEL"),
      Field<&T::gems>("GM"));
};
using LbEventStreakAckMessage = Message<LbEventStreakAck>;

using LbEventJoin = Message<Text>;            // the event id
using LbEventGetInfoMessage = Message<Text>;  // the event id
using LbEventStreakMessage = Message<bool>;   // true pays
using LbEventRewardMessage = Message<Text>;   // the event id
using LbEventRewardAckMessage = Message<LbEventRewardAck>;

using LbEventPlayRecords = Records<
    LbEventJoinAck,
    LbEventJoinAckMessage,
    LbEventMember,
    LbEventGetInfoAck,
    LbEventGetInfoAckMessage,
    LbEventHistoryAck,
    LbEventHistoryAckMessage,
    LbEventStreakAck,
    LbEventStreakAckMessage,
    LbEventJoin,
    LbEventGetInfoMessage,
    LbEventStreakMessage,
    LbEventRewardMessage,
    LbEventRewardAckMessage>;

}  // namespace wire
