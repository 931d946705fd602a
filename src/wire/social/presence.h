#pragma once

#include "wire/message.h"
#include "wire/social/club.h"

namespace wire {

// Asks who of the friends, buddies and club members is online.
struct StatusGet {
  Text fbToken;
  Text fbid;
  bool gameBuddy = false;  // has at least one
  Text clubid;
  Text friends;  // ids joined by "|"; null unless the client knows the friends itself

  static constexpr auto wire = Fields(
      Field<&StatusGet::fbToken>("fbt"),
      Field<&StatusGet::fbid>(),
      Field<&StatusGet::gameBuddy>("gb"),
      Field<&StatusGet::clubid>("cid"),
      Field<&StatusGet::friends>("fr"));
};
using StatusGetMessage = Message<StatusGet>;

// The player's own announcement.
struct StatusSet {
  Text fbid;
  Text clubid;
  bool status = false;  // true only when the player has just hidden their presence

  static constexpr auto wire = Fields(
      Field<&StatusSet::fbid>(),
      Field<&StatusSet::clubid>("cid"),
      Field<&StatusSet::status>("sts"));
};
using StatusSetMessage = Message<StatusSet>;

// Who is online.
struct StatusUpdate {
  bool refresh = false;         // people missing from the list are offline
  OrderedMap<Text, Text> list;  // by fbid: "online:GameMode:MatchType"
  int32_t clubActiveCount = 0;

  static constexpr auto wire = Fields(
      Field<&StatusUpdate::refresh>("RF"),
      Field<&StatusUpdate::list>("LS"),
      Field<&StatusUpdate::clubActiveCount>("CAC"));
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

  static constexpr auto wire = Fields(
      Field<&ClubStatus::fbID>("ID"),
      Field<&ClubStatus::badgeID>("BID"),
      Field<&ClubStatus::designation>("DSG"),
      Field<&ClubStatus::clubName>("CN"),
      Field<&ClubStatus::clubCode>("CLC"),
      Field<&ClubStatus::userLevel>("LVL"));
};

// The club standings as the cache file keeps them.
struct ClubStatusList {
  List<Box<ClubStatus>> list;

  static constexpr auto wire = Fields(
      Field<&ClubStatusList::list>("LI"));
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
