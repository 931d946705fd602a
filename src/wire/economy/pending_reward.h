#pragma once

#include "wire/common.h"
#include "wire/message.h"
#include "wire/social/club_donation.h"

namespace wire {

// The reward of a finished quest.
struct QuestReward {
  Text questId;          // or "lvl"
  int32_t xpReward = 0;  // for "lvl": where the next level quest starts
  int32_t xp = 0;        // for "lvl"
  List<Box<ChestRewardData>> chestRewards;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::questId>("QI"),
      Field<&T::xpReward>("XPR"),
      Field<&T::xp>("XP"),
      Field<&T::chestRewards>("CR"));
};
using QuestRewardMessage = Message<QuestReward>;

// Claims the reward of a quest. Nothing sends it.
struct GetQuestReward {
  Text questId;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::questId>("QI"));
};
using GetQuestRewardMessage = Message<GetQuestReward>;

// Donations that arrived during a game, and the balances with them.
struct PendingRewardAck {
  List<Box<DonationsReceived>> donationReceived;
  int64_t coins = 0;
  int64_t gems = 0;
  OrderedMap<Text, int64_t> myDices;  // DiceValue by dice

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::donationReceived>("DR"),
      Field<&T::coins>("CO"),
      Field<&T::gems>("GM"),
      Field<&T::myDices>("DD"));
};
using PendingRewardAckMessage = Message<PendingRewardAck>;

using PendingRewardMessage = Message<Text>;       // always null
using ClearPendingRewardMessage = Message<Text>;  // always null

using PendingRewardRecords = Records<
    QuestReward,
    QuestRewardMessage,
    GetQuestReward,
    GetQuestRewardMessage,
    PendingRewardAck,
    PendingRewardAckMessage,
    PendingRewardMessage,
    ClearPendingRewardMessage>;

}  // namespace wire
