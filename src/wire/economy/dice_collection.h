#pragma once

#include "wire/message.h"

namespace wire {

// Names a dice to play with or to collect. Empty is the default dice.
struct UseDice {
  Text diceId;

  static constexpr auto wire = Fields(
      Field<&UseDice::diceId>("DI"));
};
using UseDiceMessage = Message<UseDice>;

// Answers the choice of a dice.
struct ActiveDice {
  OrderedMap<Text, int64_t> diceData;  // DiceValue by dice, on an error
  int32_t errorCode = 0;
  Text diceId;

  static constexpr auto wire = Fields(
      Field<&ActiveDice::diceData>("DD"),
      Field<&ActiveDice::errorCode>("EC"),
      Field<&ActiveDice::diceId>("AD"));
};
using ActiveDiceMessage = Message<ActiveDice>;

// The reward of one completed dice.
struct CollectDiceReward {
  OrderedMap<Text, int64_t> diceData;  // DiceValue by dice, on an error
  int32_t errorCode = 0;
  Text diceId;
  int32_t gemsReward = 0;
  int32_t clubPoints = 0;
  int32_t coins = 0;
  int64_t diceValue = 0;

  static constexpr auto wire = Fields(
      Field<&CollectDiceReward::diceData>("DD"),
      Field<&CollectDiceReward::errorCode>("EC"),
      Field<&CollectDiceReward::diceId>("DI"),
      Field<&CollectDiceReward::gemsReward>("GR"),
      Field<&CollectDiceReward::clubPoints>("CP"),
      Field<&CollectDiceReward::coins>("CO"),
      Field<&CollectDiceReward::diceValue>("DV"));
};
using CollectDiceRewardMessage = Message<CollectDiceReward>;

// Collects the rewards of completed dice. An envelope itself, whose own fields stay empty.
struct CollectMultipleDiceReward : YRMessage {
  List<Text> DiceIds;
  int32_t Type = 0;  // where the faces came from: 1 chest, 2 club, 3 login

  static constexpr auto wire = Fields(
      Field<&CollectMultipleDiceReward::DiceIds>("DI"),
      Field<&CollectMultipleDiceReward::Type>("TY"),
      Base<YRMessage>());
};
using CollectMultipleDiceRewardMessage = Message<CollectMultipleDiceReward>;

// Answers the collection. Gems and coins follow from the dice document.
struct MultipleDiceReward {
  OrderedMap<Text, int64_t> diceData;  // DiceValue by dice
  int32_t errorCode = 0;
  List<Text> diceIds;
  List<Text> newDiceIds;  // unlocked by it
  int32_t clubPoints = 0;
  int32_t type = 0;  // as asked

  static constexpr auto wire = Fields(
      Field<&MultipleDiceReward::diceData>("DD"),
      Field<&MultipleDiceReward::errorCode>("EC"),
      Field<&MultipleDiceReward::diceIds>("DI"),
      Field<&MultipleDiceReward::newDiceIds>("NDI"),
      Field<&MultipleDiceReward::clubPoints>("CP"),
      Field<&MultipleDiceReward::type>("TY"));
};
using MultipleDiceRewardMessage = Message<MultipleDiceReward>;

// Crafts a dice from spare sets of another.
struct CraftDice {
  Text baseDice;
  Text craftedDice;

  static constexpr auto wire = Fields(
      Field<&CraftDice::baseDice>("BD"),
      Field<&CraftDice::craftedDice>("CD"));
};
using CraftDiceMessage = Message<CraftDice>;

// Answers the crafting.
struct CraftDiceReward {
  int32_t errorCode = 0;
  List<Text> userCraftDices;  // on an error: the craft dice that the player has
  int32_t gems = 0;
  int32_t coins = 0;
  OrderedMap<Text, int64_t> diceData;  // DiceValue by dice, on an error
  Text baseDice;
  int64_t baseDiceValue = 0;
  Text craftDiceId;
  int32_t count = 0;  // sets spent
  int32_t clubPoints = 0;

  static constexpr auto wire = Fields(
      Field<&CraftDiceReward::errorCode>("EC"),
      Field<&CraftDiceReward::userCraftDices>("UCD"),
      Field<&CraftDiceReward::gems>("GE"),
      Field<&CraftDiceReward::coins>("GO"),
      Field<&CraftDiceReward::diceData>("DD"),
      Field<&CraftDiceReward::baseDice>("BD"),
      Field<&CraftDiceReward::baseDiceValue>("BDV"),
      Field<&CraftDiceReward::craftDiceId>("CD"),
      Field<&CraftDiceReward::count>("CO"),
      Field<&CraftDiceReward::clubPoints>("CP"));
};
using CraftDiceRewardMessage = Message<CraftDiceReward>;

// Gives a spare face to a friend. An envelope itself, whose own fields stay empty.
struct SendDice : YRMessage {
  Text diceId;
  int32_t faceId = 0;
  Text snuId;

  static constexpr auto wire = Fields(
      Field<&SendDice::diceId>("DI"),
      Field<&SendDice::faceId>("FI"),
      Field<&SendDice::snuId>("snuid"),
      Base<YRMessage>());
};
using SendDiceMessage = Message<SendDice>;

// Answers the gift of a face.
struct SendDiceAck : YRMessage {
  int32_t errorCode = 0;  // 3: old client, 4: the friend lacks the dice
  Text diceID;
  int64_t diceValue = 0;

  static constexpr auto wire = Fields(
      Field<&SendDiceAck::errorCode>("EC"),
      Field<&SendDiceAck::diceID>("DI"),
      Field<&SendDiceAck::diceValue>("DV"),
      Base<YRMessage>());
};
using SendDiceAckMessage = Message<SendDiceAck>;

// A face of a dice.
struct DiceFaceData {
  Text DiceID;
  int32_t FaceID = 0;  // 1 to 6

  static constexpr auto wire = Fields(
      Field<&DiceFaceData::DiceID>("DID"),
      Field<&DiceFaceData::FaceID>("FID"));
};

// A face granted by the server. Reads a whole message, without its envelope.
struct LudoDiceFaceReward {
  Box<DiceFaceData> Payload;

  static constexpr auto wire = Fields(
      Field<&LudoDiceFaceReward::Payload>("PY"));
};

// A face that a friend has given.
struct DiceReceived {
  Text senderFbId;
  Text DiceId;
  int32_t FaceId = 0;

  static constexpr auto wire = Fields(
      Field<&DiceReceived::senderFbId>("SN"),
      Field<&DiceReceived::DiceId>("DI"),
      Field<&DiceReceived::FaceId>("FI"));
};
using DiceReceivedMessage = Message<List<DiceReceived>>;

using DiceCollectionRecords = Records<
    UseDice,
    UseDiceMessage,
    ActiveDice,
    ActiveDiceMessage,
    CollectDiceReward,
    CollectDiceRewardMessage,
    CollectMultipleDiceReward,
    CollectMultipleDiceRewardMessage,
    MultipleDiceReward,
    MultipleDiceRewardMessage,
    CraftDice,
    CraftDiceMessage,
    CraftDiceReward,
    CraftDiceRewardMessage,
    SendDice,
    SendDiceMessage,
    SendDiceAck,
    SendDiceAckMessage,
    DiceFaceData,
    LudoDiceFaceReward,
    DiceReceived,
    DiceReceivedMessage>;

}  // namespace wire
