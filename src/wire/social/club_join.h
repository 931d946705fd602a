#pragma once

#include "wire/message.h"
#include "wire/social/club.h"

namespace wire {

// Asks to join a club, directly or through an invitation.
struct ClubInviteAccept {
  Text clubCode;
  Text senderUserID;  // the inviter, or empty
  bool throughInvite = false;

  static constexpr auto wire = Fields(
      Field<&ClubInviteAccept::clubCode>("CLC"),
      Field<&ClubInviteAccept::senderUserID>("SID"),
      Field<&ClubInviteAccept::throughInvite>("INV"));
};
using ClubJoinRequestMessage = Message<ClubInviteAccept>;

// The result of joining.
struct ClubJoinRequestAck {
  Box<UserClubData> usercClubData;  // the new membership, or just the code of the club asked for
  Text Error;                       // "5" and unknown codes are successes

  static constexpr auto wire = Fields(
      Field<&ClubJoinRequestAck::usercClubData>("UCD"),
      Field<&ClubJoinRequestAck::Error>("ER"));
};
using ClubJoinRequestAckMessage = Message<ClubJoinRequestAck>;

// The result of a request that a leader has to approve.
struct ClubRequestAck {
  Text JoinResponse;  // "1" deleted, "2" waiting, "3" failed
  Text ClubCode;

  static constexpr auto wire = Fields(
      Field<&ClubRequestAck::JoinResponse>("JR"),
      Field<&ClubRequestAck::ClubCode>("CLC"));
};
using ClubRequestAckMessage = Message<ClubRequestAck>;

// One pending request as the leader sees it.
struct ClubJoinRequests {
  Text UserID;
  Text GameCode;
  Text PersonName;
  int32_t MinimumLevel = 0;
  Text Country;
  Text AvatarID;

  static constexpr auto wire = Fields(
      Field<&ClubJoinRequests::UserID>("UI"),
      Field<&ClubJoinRequests::GameCode>("GC"),
      Field<&ClubJoinRequests::PersonName>("PN"),
      Field<&ClubJoinRequests::MinimumLevel>("MLL"),
      Field<&ClubJoinRequests::Country>("CY"),
      Field<&ClubJoinRequests::AvatarID>("AV"));
};
using ClubJoinRequestsAck = Message<List<Box<ClubJoinRequests>>>;

// A leader's decision on a request.
struct ClubAcceptRejectRequest {
  Text userId;
  Text userGameCode;
  Text clubCode;
  Text leaderName;

  static constexpr auto wire = Fields(
      Field<&ClubAcceptRejectRequest::userId>("UI"),
      Field<&ClubAcceptRejectRequest::userGameCode>("UGC"),
      Field<&ClubAcceptRejectRequest::clubCode>("CLC"),
      Field<&ClubAcceptRejectRequest::leaderName>("LN"));
};
using ClubAcceptRejectMessage = Message<ClubAcceptRejectRequest>;

// The result of a decision.
struct ClubRequestStatus {
  Text userGameCode;
  int32_t requestStatus = 0;  // 1 accepted, 2 rejected, 3 accept failed, 4 reject failed

  static constexpr auto wire = Fields(
      Field<&ClubRequestStatus::userGameCode>("UGC"),
      Field<&ClubRequestStatus::requestStatus>("RS"));
};
using ClubRequestStatusAck = Message<ClubRequestStatus>;

// Tells the applicant that a club has taken them in.
struct ClubRequestAccept {
  Text clubName;
  bool throughInvite = false;

  static constexpr auto wire = Fields(
      Field<&ClubRequestAccept::clubName>("CN"),
      Field<&ClubRequestAccept::throughInvite>("INV"));
};
using ClubRequestAcceptAck = Message<ClubRequestAccept>;

using ClubRequestAccepted = Message<Text>;

using ClubJoinRecords = Records<
    ClubInviteAccept,
    ClubJoinRequestMessage,
    ClubJoinRequestAck,
    ClubJoinRequestAckMessage,
    ClubRequestAck,
    ClubRequestAckMessage,
    ClubJoinRequests,
    ClubJoinRequestsAck,
    ClubAcceptRejectRequest,
    ClubAcceptRejectMessage,
    ClubRequestStatus,
    ClubRequestStatusAck,
    ClubRequestAccept,
    ClubRequestAcceptAck,
    ClubRequestAccepted>;

}  // namespace wire
