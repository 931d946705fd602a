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

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::chestId>("CI"),
      Field<&T::type>("CT"),
      Field<&T::level>("LVL"),
      Base<YRMessage>());
};
using OpenChestMessage = Message<OpenChest>;

// What a chest held.
struct OpenChestReward : YRMessage {
  List<Box<ChestRewardData>> chestRewardData;
  Box<ChestData> chestData;  // also valid on an error
  int32_t errorCode = 0;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::chestRewardData>("R"),
      Field<&T::chestData>("CD"),
      Field<&T::errorCode>("ER"),
      Base<YRMessage>());
};
using OpenChestRewardMessage = Message<OpenChestReward>;

// What all full kill chests held together.
struct OpenAllKillChests : YRMessage {
  List<Box<ChestRewardData>> chestRewardData;
  Box<ChestData> chestData;
  int32_t errorCode = 0;
  float killChestAutoTimeLeft = 0;  // seconds

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::chestRewardData>("R"),
      Field<&T::chestData>("CD"),
      Field<&T::errorCode>("ER"),
      Field<&T::killChestAutoTimeLeft>("KCAA"),
      Base<YRMessage>());
};
using OpenAllKillChestsMessage = Message<OpenAllKillChests>;

// What a watched ad added to the opened chest.
struct ChestAdRewardAck {
  int32_t errorCode = 0;
  List<Box<ChestRewardData>> rewardData;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::errorCode>("EC"),
      Field<&T::rewardData>("R"));
};
using ChestAdRewardAckMessage = Message<ChestAdRewardAck>;

// What the magic chest held.
struct DailyBonus {
  int32_t coins = 0;
  int32_t magicChest = 0;  // chests left
  int32_t dbTimeLeft = 0;  // seconds until the next bonus

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::coins>("CO"),
      Field<&T::magicChest>("MC"),
      Field<&T::dbTimeLeft>("DB"));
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
