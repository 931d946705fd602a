#pragma once

#include "wire/message.h"
#include "wire/social/club_chat.h"

namespace wire {

// One settled donation. In the donor's own copy the amount or face is 0 or negative.
struct DonationsReceived {
  int32_t type = 0;  // 6 coins, 7 gems, 8 a dice face
  Text donorName;
  Text donorAvatarID;
  Text userID;
  Text DiceId;
  int32_t FaceId = 0;
  int32_t coins = 0;
  int32_t gems = 0;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::type>("TY"),
      Field<&T::donorName>("DN"),
      Field<&T::donorAvatarID>("AV"),
      Field<&T::userID>("ID"),
      Field<&T::DiceId>("DI"),
      Field<&T::FaceId>("FI"),
      Field<&T::coins>("CO"),
      Field<&T::gems>("GM"));
};
using DonationsReceivedAck = Message<DonationsReceived>;

// Claims the gift of a club offer.
struct ClubOfferCollect {
  Text clubCode;
  Text timeStamp;  // text of the offer's line

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::clubCode>("CC"),
      Field<&T::timeStamp>("TP"));
};
using ClaimClubOfferDonation = Message<ClubOfferCollect>;

// The result of a claim.
struct ClubOfferCollectData {
  int32_t gems = 0;
  Text error;  // "1" to "5"; anything else is a success

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::gems>("GM"),
      Field<&T::error>("ER"));
};

// The club's offers. Reads a whole message, without its envelope.
struct GetClubOfferDonationAck {
  List<Box<ClubChatMessage>> Payload;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::Payload>("PY"));
};

// The result of a claim. Reads a whole message, without its envelope.
struct ClaimClubOfferDonationAck {
  Box<ClubOfferCollectData> Payload;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::Payload>("PY"));
};

using GetClubOfferDonation = Message<Text>;  // the club code

using ClubDonationRecords = Records<
    DonationsReceived,
    DonationsReceivedAck,
    ClubOfferCollect,
    ClaimClubOfferDonation,
    ClubOfferCollectData,
    GetClubOfferDonationAck,
    ClaimClubOfferDonationAck,
    GetClubOfferDonation>;

}  // namespace wire
