#pragma once

#include "wire/message.h"
#include "wire/social/membership.h"

namespace wire {

// Leaves a club, or removes the member whose id is given.
struct ClubLeaveRequest {
  Text clubCode;
  Text userID;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::clubCode>("CLC"),
      Field<&T::userID>("ID"));
};
using ClubLeaveRequestMessage = Message<ClubLeaveRequest>;

// Tells who left or was removed.
struct ClubLeaveRequestAck {
  Text userID;
  int32_t errorCode = 0;   // 1: has earned the minimum points
  int32_t clubPoints = 0;  // the club's, after the change

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::userID>("ID"),
      Field<&T::errorCode>("ER"),
      Field<&T::clubPoints>("CP"));
};
using ClubLeaveRequestAckMessage = Message<ClubLeaveRequestAck>;

// Changes the role of a member.
struct ClubPromoteDemote {
  Text clubCode;
  Text userID;
  bool isPromoted = false;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::clubCode>("CLC"),
      Field<&T::userID>("ID"),
      Field<&T::isPromoted>("PR"));
};
using ClubPromoteDemoteMessage = Message<ClubPromoteDemote>;

// The result of inviting a friend into the club.
struct ClubInviteError {
  Text errorCode;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::errorCode>("ERC"));
};
using ClubInviteAck = Message<ClubInviteError>;

// An invitation into a club, as the invited player receives it.
struct ClubInvite {
  int64_t id = 0;
  int64_t expiry = 0;  // Unix time
  Text name;
  Text senderID;  // the inviter
  Text avatarId;
  Text userId;
  Text clubCode;
  int32_t badgeId = 0;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::id>("ID"),
      Field<&T::expiry>("EX"),
      Field<&T::name>("NM"),
      Field<&T::senderID>("SID"),
      Field<&T::avatarId>("AV"),
      Field<&T::userId>("UI"),
      Field<&T::clubCode>("CLC"),
      Field<&T::badgeId>("BID"));
};
using ReceiveClubInviteMessage = Message<ClubInvite>;

using ClubPromoteDemoteAckMessage = Message<ClubMemDesignation>;  // the player's own new role
using SendClubInviteMessage = Message<Text>;                      // the fbid

using ClubRolesRecords = Records<
    ClubLeaveRequest,
    ClubLeaveRequestMessage,
    ClubLeaveRequestAck,
    ClubLeaveRequestAckMessage,
    ClubPromoteDemote,
    ClubPromoteDemoteMessage,
    ClubInviteError,
    ClubInviteAck,
    ClubInvite,
    ReceiveClubInviteMessage,
    ClubPromoteDemoteAckMessage,
    SendClubInviteMessage>;

}  // namespace wire
