#pragma once

#include "wire/message.h"

namespace wire {

// Names a dice to play with or to collect. Empty is the default dice.
struct UseDice {
  Text diceId;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::diceId>("DI"));
};
using UseDiceMessage = Message<UseDice>;

// Answers the choice of a dice.
struct ActiveDice {
  OrderedMap<Text, int64_t> diceData;  // DiceValue by dice, on an error
  int32_t errorCode = 0;
  Text diceId;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::diceData>("DD"),
      Field<&T::errorCode>("EC"),
      Field<&T::diceId>("AD"));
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

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::diceData>("DD"),
      Field<&T::errorCode>("EC"),
      Field<&T::diceId>("DI"),
      Field<&T::gemsReward>("GR"),
      Field<&T::clubPoints>("CP"),
      Field<&T::coins>("CO"),
      Field<&T::diceValue>("DV"));
};
using CollectDiceRewardMessage = Message<CollectDiceReward>;

// Collects the rewards of completed dice. An envelope itself, whose own fields stay empty.
struct CollectMultipleDiceReward : YRMessage {
  List<Text> DiceIds;
  int32_t Type = 0;  // where the faces came from: 1 chest, 2 club, 3 login

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::DiceIds>("DI"),
      Field<&T::Type>("TY"),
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

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::diceData>("DD"),
      Field<&T::errorCode>("EC"),
      Field<&T::diceIds>("DI"),
      Field<&T::newDiceIds>("NDI"),
      Field<&T::clubPoints>("CP"),
      Field<&T::type>("TY"));
};
using MultipleDiceRewardMessage = Message<MultipleDiceReward>;

// Crafts a dice from spare sets of another.
struct CraftDice {
  Text baseDice;
  Text craftedDice;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::baseDice>("BD"),
      Field<&T::craftedDice>("CD"));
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

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::errorCode>("EC"),
      Field<&T::userCraftDices>("UCD"),
      Field<&T::gems>("GE"),
      Field<&T::coins>("GO"),
      Field<&T::diceData>("DD"),
      Field<&T::baseDice>("BD"),
      Field<&T::baseDiceValue>("BDV"),
      Field<&T::craftDiceId>("CD"),
      Field<&T::count>("CO"),
      Field<&T::clubPoints>("CP"));
};
using CraftDiceRewardMessage = Message<CraftDiceReward>;

// Gives a spare face to a friend. An envelope itself, whose own fields stay empty.
struct SendDice : YRMessage {
  Text diceId;
  int32_t faceId = 0;
  Text snuId;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::diceId>("DI"),
      Field<&T::faceId>("FI"),
      Field<&T::snuId>("snuid"),
      Base<YRMessage>());
};
using SendDiceMessage = Message<SendDice>;

// Answers the gift of a face.
struct SendDiceAck : YRMessage {
  int32_t errorCode = 0;  // 3: old client, 4: the friend lacks the dice
  Text diceID;
  int64_t diceValue = 0;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::errorCode>("EC"),
      Field<&T::diceID>("DI"),
      Field<&T::diceValue>("DV"),
      Base<YRMessage>());
};
using SendDiceAckMessage = Message<SendDiceAck>;

// A face of a dice.
struct DiceFaceData {
  Text DiceID;
  int32_t FaceID = 0;  // 1 to 6

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::DiceID>("DID"),
      Field<&T::FaceID>("FID"));
};

// A face granted by the server. Reads a whole message, without its envelope.
struct LudoDiceFaceReward {
  Box<DiceFaceData> Payload;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::Payload>("PY"));
};

// A face that a friend has given.
struct DiceReceived {
  Text senderFbId;
  Text DiceId;
  int32_t FaceId = 0;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::senderFbId>("SN"),
      Field<&T::DiceId>("DI"),
      Field<&T::FaceId>("FI"));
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
