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

  static constexpr auto wire = Fields(
      Field<&QuestReward::questId>("QI"),
      Field<&QuestReward::xpReward>("XPR"),
      Field<&QuestReward::xp>("XP"),
      Field<&QuestReward::chestRewards>("CR"));
};
using QuestRewardMessage = Message<QuestReward>;

// Claims the reward of a quest. Nothing sends it.
struct GetQuestReward {
  Text questId;

  static constexpr auto wire = Fields(
      Field<&GetQuestReward::questId>("QI"));
};
using GetQuestRewardMessage = Message<GetQuestReward>;

// Donations that arrived during a game, and the balances with them.
struct PendingRewardAck {
  List<Box<DonationsReceived>> donationReceived;
  int64_t coins = 0;
  int64_t gems = 0;
  OrderedMap<Text, int64_t> myDices;  // DiceValue by dice

  static constexpr auto wire = Fields(
      Field<&PendingRewardAck::donationReceived>("DR"),
      Field<&PendingRewardAck::coins>("CO"),
      Field<&PendingRewardAck::gems>("GM"),
      Field<&PendingRewardAck::myDices>("DD"));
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
