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

using ReferralRecords = Records<
    ReferralCode,
    ReferralCodeMessage,
    ReferralReward,
    ReferralRewardMessage>;

}  // namespace wire
