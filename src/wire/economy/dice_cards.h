#pragma once

#include "wire/message.h"

namespace wire {

// Raises the level of a dice card.
struct DiceUpgrade {
  Text diceId;

  static constexpr auto wire = Fields(
      Field<&DiceUpgrade::diceId>("DI"));
};
using DiceUpgradeMessage = Message<DiceUpgrade>;

// The card after the upgrade.
struct DiceUpgradeAck {
  Text diceId;
  int32_t count = 0;
  int32_t level = 0;

  static constexpr auto wire = Fields(
      Field<&DiceUpgradeAck::diceId>("DI"),
      Field<&DiceUpgradeAck::count>("c"),
      Field<&DiceUpgradeAck::level>("l"));
};
using DiceUpgradeAckMessage = Message<DiceUpgradeAck>;

// The dice card of each slot.
struct DiceSetting {
  OrderedMap<Text, Text> diceSettings;  // "GameMode:RoomType" to dice id, or "0"

  static constexpr auto wire = Fields(
      Field<&DiceSetting::diceSettings>("DS"));
};
using DiceSettingMessage = Message<DiceSetting>;

// One dice of the collection.
struct NewDice {
  Text diceName;  // locale tag
  int32_t gems = 0;
  int32_t coins = 0;
  int32_t clubPoints = 0;
  Text baseDice;                 // craft dice only
  int32_t xp = 0;                // order in which basic dice unlock
  int32_t animationEnabled = 0;  // 1: plays its own animation

  static constexpr auto wire = Fields(
      Field<&NewDice::diceName>("nm"),
      Field<&NewDice::gems>("gm"),
      Field<&NewDice::coins>("co"),
      Field<&NewDice::clubPoints>("cp"),
      Field<&NewDice::baseDice>("bd"),
      Field<&NewDice::xp>(),
      Field<&NewDice::animationEnabled>("ae"));
};

// What a basic dice can be crafted into.
struct CraftOptions {
  Text craftDiceId;
  int32_t count = 0;  // full sets that it takes

  static constexpr auto wire = Fields(
      Field<&CraftOptions::craftDiceId>("d"),
      Field<&CraftOptions::count>("c"));
};

// The document of the dice collection.
struct DiceCollectionConfig {
  int32_t version = 0;
  OrderedMap<Text, Box<NewDice>> basicDices;
  OrderedMap<Text, Box<NewDice>> craftDices;
  OrderedMap<Text, Box<NewDice>> specialDices;
  OrderedMap<Text, List<CraftOptions>> craft;  // by basic dice
  List<Text> premiumDices;                     // drawn larger

  static constexpr auto wire = Fields(
      Field<&DiceCollectionConfig::version>(),
      Field<&DiceCollectionConfig::basicDices>("basic"),
      Field<&DiceCollectionConfig::craftDices>("craft"),
      Field<&DiceCollectionConfig::specialDices>("special"),
      Field<&DiceCollectionConfig::craft>("crafting"),
      Field<&DiceCollectionConfig::premiumDices>("premium"));
};
using DiceCollectionConfigMessage = Message<DiceCollectionConfig>;

using DiceCardsRecords = Records<
    DiceUpgrade,
    DiceUpgradeMessage,
    DiceUpgradeAck,
    DiceUpgradeAckMessage,
    DiceSetting,
    DiceSettingMessage,
    NewDice,
    CraftOptions,
    DiceCollectionConfig,
    DiceCollectionConfigMessage>;

}  // namespace wire
