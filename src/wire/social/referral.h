#pragma once

#include "wire/message.h"

namespace wire {

// Claims the reward for being invited.
struct ReferralCode {
  Text referralCode;  // the inviter's game code

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::referralCode>("RC"));
};
using ReferralCodeMessage = Message<ReferralCode>;

// Answers the claim.
struct ReferralReward {
  int32_t referralBonus = 0;  // gems
  int32_t errorCode = 0;
  Text errorMessage;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::referralBonus>("RB"),
      Field<&T::errorCode>("EC"),
      Field<&T::errorMessage>("EM"));
};
using ReferralRewardMessage = Message<ReferralReward>;

// Reports a chat line.
struct Report {
  Text gameCode;  // of the reported player
  Text message;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::gameCode>("GC"),
      Field<&T::message>("MSG"));
};
using ReportMessage = Message<Report>;

using ReferralRecords = Records<
    ReferralCode,
    ReferralCodeMessage,
    ReferralReward,
    ReferralRewardMessage,
    Report,
    ReportMessage>;

}  // namespace wire
