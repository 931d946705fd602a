#pragma once

#include "wire/message.h"

namespace wire {

// A bonus of breaking the vault.
struct BonusItem {
  int32_t value = 0;
  int32_t type = 0;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::value>("VL"),
      Field<&T::type>("TY"));
};

// One level of the vault.
struct Vault {
  Text currency;
  Text cost;
  int32_t capacity = 0;
  int32_t gain = 0;  // coins that the level's price stands for
  List<Box<BonusItem>> bonusItems;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::currency>("CUR"),
      Field<&T::cost>("CO"),
      Field<&T::capacity>("CAP"),
      Field<&T::gain>("GA"),
      Field<&T::bonusItems>("BI"));
};

// The document of the vault.
struct VaultConfig {
  int32_t version = 0;
  int32_t rewardPercent = 0;            // share of the capacity that a win adds
  OrderedMap<Text, Box<Vault>> levels;  // by level, written as text

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::version>("VS"),
      Field<&T::rewardPercent>("RP"),
      Field<&T::levels>("LV"));
};
using VaultConfigMessage = Message<VaultConfig>;

// A package of chest boosters.
struct TokenBoostOption {
  Text packageID;
  int32_t killBoosterCount = 0;
  int32_t goalBoosterCount = 0;
  int32_t gemCost = 0;  // 0 or less: free

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::packageID>("ID"),
      Field<&T::killBoosterCount>("KBC"),
      Field<&T::goalBoosterCount>("GBC"),
      Field<&T::gemCost>("GE"));
};

// The document of the booster shop.
struct TokenBoostConfig {
  int32_t version = 0;
  int32_t killBoosterMul = 0;
  int32_t goalBoosterMul = 0;
  List<Box<TokenBoostOption>> elements;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::version>("VS"),
      Field<&T::killBoosterMul>("KBM"),
      Field<&T::goalBoosterMul>("GBM"),
      Field<&T::elements>("EL"));
};
using ChestBoosterConfigMessage = Message<TokenBoostConfig>;

// The table of currency symbols.
struct CurrencySymbol {
  int32_t version = 0;
  OrderedMap<Text, Text> currSymbol;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::version>(),
      Field<&T::currSymbol>("curr_symbol"));
};

using VaultConfigRecords = Records<
    BonusItem,
    Vault,
    VaultConfig,
    VaultConfigMessage,
    TokenBoostOption,
    TokenBoostConfig,
    ChestBoosterConfigMessage,
    CurrencySymbol>;

}  // namespace wire
