#pragma once

#include "wire/message.h"

namespace wire {

// Claims the reward for being invited.
struct ReferralCode {
  Text referralCode;  // the inviter's game code

  static constexpr auto wire = Fields(Field<&ReferralCode::referralCode>("RC"));
};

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

// Reports a chat line.
struct Report {
  Text gameCode;  // of the reported player
  Text message;

  static constexpr auto wire = Fields(
      Field<&Report::gameCode>("GC"),
      Field<&Report::message>("MSG"));
};

using ReferralCodeMessage = Message<ReferralCode>;      // out us/RC
using ReferralRewardMessage = Message<ReferralReward>;  // in us/RC
using ReportMessage = Message<Report>;                  // out us/RM

using ReferralRecords = Records<ReferralCode, ReferralReward, Report, ReferralCodeMessage,
                                ReferralRewardMessage, ReportMessage>;

}  // namespace wire
