#pragma once

#include "wire/message.h"

namespace wire {

// Raises the level of a dice card.
struct DiceUpgrade {
  Text diceId;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::diceId>("DI"));
};
using DiceUpgradeMessage = Message<DiceUpgrade>;

// The card after the upgrade.
struct DiceUpgradeAck {
  Text diceId;
  int32_t count = 0;
  int32_t level = 0;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::diceId>("DI"),
      Field<&T::count>("c"),
      Field<&T::level>("l"));
};
using DiceUpgradeAckMessage = Message<DiceUpgradeAck>;

// The dice card of each slot.
struct DiceSetting {
  OrderedMap<Text, Text> diceSettings;  // "GameMode:RoomType" to dice id, or "0"

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::diceSettings>("DS"));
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

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::diceName>("nm"),
      Field<&T::gems>("gm"),
      Field<&T::coins>("co"),
      Field<&T::clubPoints>("cp"),
      Field<&T::baseDice>("bd"),
      Field<&T::xp>(),
      Field<&T::animationEnabled>("ae"));
};

// What a basic dice can be crafted into.
struct CraftOptions {
  Text craftDiceId;
  int32_t count = 0;  // full sets that it takes

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::craftDiceId>("d"),
      Field<&T::count>("c"));
};

// The document of the dice collection.
struct DiceCollectionConfig {
  int32_t version = 0;
  OrderedMap<Text, Box<NewDice>> basicDices;
  OrderedMap<Text, Box<NewDice>> craftDices;
  OrderedMap<Text, Box<NewDice>> specialDices;
  OrderedMap<Text, List<CraftOptions>> craft;  // by basic dice
  List<Text> premiumDices;                     // drawn larger

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::version>(),
      Field<&T::basicDices>("basic"),
      Field<&T::craftDices>("craft"),
      Field<&T::specialDices>("special"),
      Field<&T::craft>("crafting"),
      Field<&T::premiumDices>("premium"));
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
