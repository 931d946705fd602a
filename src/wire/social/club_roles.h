#pragma once

#include "wire/message.h"
#include "wire/social/club.h"

namespace wire {

// Leaves a club, or removes the member whose id is given.
struct ClubLeaveRequest {
  Text clubCode;
  Text userID;

  static constexpr auto wire = Fields(
      Field<&ClubLeaveRequest::clubCode>("CLC"),
      Field<&ClubLeaveRequest::userID>("ID"));
};

// Tells who left or was removed.
struct ClubLeaveRequestAck {
  Text userID;
  int32_t errorCode = 0;   // 1: has earned the minimum points
  int32_t clubPoints = 0;  // the club's, after the change

  static constexpr auto wire = Fields(
      Field<&ClubLeaveRequestAck::userID>("ID"),
      Field<&ClubLeaveRequestAck::errorCode>("ER"),
      Field<&ClubLeaveRequestAck::clubPoints>("CP"));
};

// Changes the role of a member.
struct ClubPromoteDemote {
  Text clubCode;
  Text userID;
  bool isPromoted = false;

  static constexpr auto wire = Fields(
      Field<&ClubPromoteDemote::clubCode>("CLC"),
      Field<&ClubPromoteDemote::userID>("ID"),
      Field<&ClubPromoteDemote::isPromoted>("PR"));
};

// The result of inviting a friend into the club.
struct ClubInviteError {
  Text errorCode;

  static constexpr auto wire = Fields(Field<&ClubInviteError::errorCode>("ERC"));
};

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

  static constexpr auto wire = Fields(
      Field<&ClubInvite::id>("ID"),
      Field<&ClubInvite::expiry>("EX"),
      Field<&ClubInvite::name>("NM"),
      Field<&ClubInvite::senderID>("SID"),
      Field<&ClubInvite::avatarId>("AV"),
      Field<&ClubInvite::userId>("UI"),
      Field<&ClubInvite::clubCode>("CLC"),
      Field<&ClubInvite::badgeId>("BID"));
};

using ClubLeaveRequestMessage = Message<ClubLeaveRequest>;        // out us/CLR
using ClubLeaveRequestAckMessage = Message<ClubLeaveRequestAck>;  // in us/CLRA
using ClubPromoteDemoteMessage = Message<ClubPromoteDemote>;      // out us/CPDR
using ClubPromoteDemoteAckMessage =
    Message<ClubMemDesignation>;                       // in us/CPDRA, the player's own new role
using SendClubInviteMessage = Message<Text>;           // out us/CI, the fbid
using ClubInviteAck = Message<ClubInviteError>;        // in us/CIA
using ReceiveClubInviteMessage = Message<ClubInvite>;  // in civ

using ClubRolesRecords =
    Records<ClubLeaveRequest, ClubLeaveRequestAck, ClubPromoteDemote, ClubInviteError, ClubInvite,
            ClubLeaveRequestMessage, ClubLeaveRequestAckMessage, ClubPromoteDemoteMessage,
            ClubPromoteDemoteAckMessage, SendClubInviteMessage, ClubInviteAck,
            ReceiveClubInviteMessage>;

}  // namespace wire
