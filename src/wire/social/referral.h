#pragma once

#include "wire/message.h"

namespace wire {

// Claims the reward for being invited.
struct ReferralCode {
  Text referralCode;  // the inviter's game code

  static constexpr auto wire = Fields(
      Field<&ReferralCode::referralCode>("RC"));
};
using ReferralCodeMessage = Message<ReferralCode>;

// Answers the claim.
struct ReferralReward {
  int32_t referralBonus = 0;  // gems
  int32_t errorCode = 0;
  Text errorMessage;

  static constexpr auto wire = Fields(
      Field<&ReferralReward::referralBonus>("RB"),
      Field<&ReferralReward::errorCode>("EC"),
      Field<&ReferralReward::errorMessage>("EM"));
};
using ReferralRewardMessage = Message<ReferralReward>;

// Reports a chat line.
struct Report {
  Text gameCode;  // of the reported player
  Text message;

  static constexpr auto wire = Fields(
      Field<&Report::gameCode>("GC"),
      Field<&Report::message>("MSG"));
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
