#pragma once

#include "wire/account/season_results.h"
#include "wire/competitions/lb_event.h"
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

  static constexpr auto wire = Fields(
      Field<&LbEventJoinAck::errorCode>("EC"),
      Field<&LbEventJoinAck::lbEventEndTime>("ET"),
      Field<&LbEventJoinAck::lbEventId>("ID"),
      Field<&LbEventJoinAck::bufferTime>("BT"),
      Field<&LbEventJoinAck::events>("EV"));
};
using LbEventJoinAckMessage = Message<LbEventJoinAck>;

// One row of an event's leaderboard.
struct LbEventMember {
  Text userID;
  Text name;
  Text avatarID;
  int32_t score = 0;
  int32_t rank = 0;

  static constexpr auto wire = Fields(
      Field<&LbEventMember::userID>("UI"),
      Field<&LbEventMember::name>("NM"),
      Field<&LbEventMember::avatarID>("AV"),
      Field<&LbEventMember::score>("SC"),
      Field<&LbEventMember::rank>("RK"));
};

// The standings of the joined event.
struct LbEventGetInfoAck {
  List<Box<LbEventMember>> members;
  int32_t errorCode = 0;
  int32_t lbEventStreak = 0;
  bool lbEventStreakLost = false;  // waits for the decision to pay or reset

  static constexpr auto wire = Fields(
      Field<&LbEventGetInfoAck::members>("MEM"),
      Field<&LbEventGetInfoAck::errorCode>("EC"),
      Field<&LbEventGetInfoAck::lbEventStreak>("LES"),
      Field<&LbEventGetInfoAck::lbEventStreakLost>("LEL"));
};
using LbEventGetInfoAckMessage = Message<LbEventGetInfoAck>;

// The last finished event of the player.
struct LbEventHistoryAck {
  int32_t errorCode = 0;  // 2: not played
  List<Box<LbEventMember>> lbEventMembers;
  WinType winType = WinType::Win;

  static constexpr auto wire = Fields(
      Field<&LbEventHistoryAck::errorCode>("EC"),
      Field<&LbEventHistoryAck::lbEventMembers>("MEM"),
      Field<&LbEventHistoryAck::winType>("WT"));
};
using LbEventHistoryAckMessage = Message<LbEventHistoryAck>;

// Answers what happens to a broken streak.
struct LbEventStreakAck {
  int32_t errorCode = 0;
  int32_t lbEventStreak = 0;
  bool lbEventStreakLost = false;
  int32_t gems = 0;  // balance

  static constexpr auto wire = Fields(
      Field<&LbEventStreakAck::errorCode>("EC"),
      Field<&LbEventStreakAck::lbEventStreak>("LES"),
      Field<&LbEventStreakAck::lbEventStreakLost>("LEL"),
      Field<&LbEventStreakAck::gems>("GM"));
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
