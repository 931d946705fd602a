#pragma once

#include "wire/message.h"
#include "wire/social/membership.h"

namespace wire {

// Asks who of the friends, buddies and club members is online.
struct StatusGet {
  Text fbToken;
  Text fbid;
  bool gameBuddy = false;  // has at least one
  Text clubid;
  Text friends;  // ids joined by "|"; null unless the client knows the friends itself

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::fbToken>("fbt"),
      Field<&T::fbid>(),
      Field<&T::gameBuddy>("gb"),
      Field<&T::clubid>("cid"),
      Field<&T::friends>("fr"));
};
using StatusGetMessage = Message<StatusGet>;

// The player's own announcement.
struct StatusSet {
  Text fbid;
  Text clubid;
  bool status = false;  // true only when the player has just hidden their presence

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::fbid>(),
      Field<&T::clubid>("cid"),
      Field<&T::status>("sts"));
};
using StatusSetMessage = Message<StatusSet>;

// Who is online.
struct StatusUpdate {
  bool refresh = false;         // people missing from the list are offline
  OrderedMap<Text, Text> list;  // by fbid: "online:GameMode:MatchType"
  int32_t clubActiveCount = 0;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::refresh>("RF"),
      Field<&T::list>("LS"),
      Field<&T::clubActiveCount>("CAC"));
};
using StatusUpdateMessage = Message<StatusUpdate>;

// The club standing of one person.
struct ClubStatus {
  Text fbID;
  int32_t badgeID = 0;
  ClubMemDesignation designation = ClubMemDesignation::LEADER;
  Text clubName;
  Text clubCode;
  int32_t userLevel = 0;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::fbID>("ID"),
      Field<&T::badgeID>("BID"),
      Field<&T::designation>("DSG"),
      Field<&T::clubName>("CN"),
      Field<&T::clubCode>("CLC"),
      Field<&T::userLevel>("LVL"));
};

// The club standings as the cache file keeps them.
struct ClubStatusList {
  List<Box<ClubStatus>> list;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::list>("LI"));
};

using BuddyStatusGetMessage = Message<List<Text>>;
using ClubStatusAckMessage = Message<OrderedMap<Text, Box<ClubStatus>>>;  // by fbid

using PresenceRecords = Records<
    StatusGet,
    StatusGetMessage,
    StatusSet,
    StatusSetMessage,
    StatusUpdate,
    StatusUpdateMessage,
    ClubStatus,
    ClubStatusList,
    BuddyStatusGetMessage,
    ClubStatusAckMessage>;

}  // namespace wire
