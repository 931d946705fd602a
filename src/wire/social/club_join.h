#pragma once

#include "wire/message.h"
#include "wire/social/membership.h"

namespace wire {

// Asks to join a club, directly or through an invitation.
struct ClubInviteAccept {
  Text clubCode;
  Text senderUserID;  // the inviter, or empty
  bool throughInvite = false;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::clubCode>("CLC"),
      Field<&T::senderUserID>("SID"),
      Field<&T::throughInvite>("INV"));
};
using ClubJoinRequestMessage = Message<ClubInviteAccept>;

// The result of joining.
struct ClubJoinRequestAck {
  Box<UserClubData> usercClubData;  // the new membership, or just the code of the club asked for
  Text Error;                       // "5" and unknown codes are successes

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::usercClubData>("UCD"),
      Field<&T::Error>("ER"));
};
using ClubJoinRequestAckMessage = Message<ClubJoinRequestAck>;

// The result of a request that a leader has to approve.
struct ClubRequestAck {
  Text JoinResponse;  // "1" deleted, "2" waiting, "3" failed
  Text ClubCode;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::JoinResponse>("JR"),
      Field<&T::ClubCode>("CLC"));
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

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::UserID>("UI"),
      Field<&T::GameCode>("GC"),
      Field<&T::PersonName>("PN"),
      Field<&T::MinimumLevel>("MLL"),
      Field<&T::Country>("CY"),
      Field<&T::AvatarID>("AV"));
};
using ClubJoinRequestsAck = Message<List<Box<ClubJoinRequests>>>;

// A leader's decision on a request.
struct ClubAcceptRejectRequest {
  Text userId;
  Text userGameCode;
  Text clubCode;
  Text leaderName;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::userId>("UI"),
      Field<&T::userGameCode>("UGC"),
      Field<&T::clubCode>("CLC"),
      Field<&T::leaderName>("LN"));
};
using ClubAcceptRejectMessage = Message<ClubAcceptRejectRequest>;

// The result of a decision.
struct ClubRequestStatus {
  Text userGameCode;
  int32_t requestStatus = 0;  // 1 accepted, 2 rejected, 3 accept failed, 4 reject failed

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::userGameCode>("UGC"),
      Field<&T::requestStatus>("RS"));
};
using ClubRequestStatusAck = Message<ClubRequestStatus>;

// Tells the applicant that a club has taken them in.
struct ClubRequestAccept {
  Text clubName;
  bool throughInvite = false;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::clubName>("CN"),
      Field<&T::throughInvite>("INV"));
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
