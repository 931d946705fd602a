#pragma once

#include "wire/account/player_progress.h"
#include "wire/common.h"
#include "wire/message.h"

namespace wire {

// What is being opened.
enum class ChestType : int32_t {
  None = 0,
  KillChest = 1,
  TournamentChest = 2,
  AdRewardChest = 3,
  GoalChest = 4,
  VaultChest = 5,
  NewbieRedChest = 6,
  NewbieBlueChest = 7,
  NewbiePurpleChest = 8,
  SpecialEventChest = 9,
};

// Opens a chest. The record is an envelope itself, whose own fields stay empty.
struct OpenChest : YRMessage {
  int32_t chestId = 0;
  ChestType type = ChestType::None;
  int32_t level = 0;

  static constexpr auto wire = Fields(
      Field<&OpenChest::chestId>("CI"),
      Field<&OpenChest::type>("CT"),
      Field<&OpenChest::level>("LVL"),
      Base<YRMessage>());
};
using OpenChestMessage = Message<OpenChest>;

// What a chest held.
struct OpenChestReward : YRMessage {
  List<Box<ChestRewardData>> chestRewardData;
  Box<ChestData> chestData;  // also valid on an error
  int32_t errorCode = 0;

  static constexpr auto wire = Fields(
      Field<&OpenChestReward::chestRewardData>("R"),
      Field<&OpenChestReward::chestData>("CD"),
      Field<&OpenChestReward::errorCode>("ER"),
      Base<YRMessage>());
};
using OpenChestRewardMessage = Message<OpenChestReward>;

// What all full kill chests held together.
struct OpenAllKillChests : YRMessage {
  List<Box<ChestRewardData>> chestRewardData;
  Box<ChestData> chestData;
  int32_t errorCode = 0;
  float killChestAutoTimeLeft = 0;  // seconds

  static constexpr auto wire = Fields(
      Field<&OpenAllKillChests::chestRewardData>("R"),
      Field<&OpenAllKillChests::chestData>("CD"),
      Field<&OpenAllKillChests::errorCode>("ER"),
      Field<&OpenAllKillChests::killChestAutoTimeLeft>("KCAA"),
      Base<YRMessage>());
};
using OpenAllKillChestsMessage = Message<OpenAllKillChests>;

// What a watched ad added to the opened chest.
struct ChestAdRewardAck {
  int32_t errorCode = 0;
  List<Box<ChestRewardData>> rewardData;

  static constexpr auto wire = Fields(
      Field<&ChestAdRewardAck::errorCode>("EC"),
      Field<&ChestAdRewardAck::rewardData>("R"));
};
using ChestAdRewardAckMessage = Message<ChestAdRewardAck>;

// What the magic chest held.
struct DailyBonus {
  int32_t coins = 0;
  int32_t magicChest = 0;  // chests left
  int32_t dbTimeLeft = 0;  // seconds until the next bonus

  static constexpr auto wire = Fields(
      Field<&DailyBonus::coins>("CO"),
      Field<&DailyBonus::magicChest>("MC"),
      Field<&DailyBonus::dbTimeLeft>("DB"));
};
using DailyBonusMessage = Message<DailyBonus>;

using ChestAdRewardMessage = Message<ChestType>;

using ChestRecords = Records<
    OpenChest,
    OpenChestMessage,
    OpenChestReward,
    OpenChestRewardMessage,
    OpenAllKillChests,
    OpenAllKillChestsMessage,
    ChestAdRewardAck,
    ChestAdRewardAckMessage,
    DailyBonus,
    DailyBonusMessage,
    ChestAdRewardMessage>;

}  // namespace wire
