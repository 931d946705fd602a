#pragma once

#include "wire/message.h"

namespace wire {

// A bonus of breaking the vault.
struct BonusItem {
  int32_t value = 0;
  int32_t type = 0;

  static constexpr auto wire = Fields(
      Field<&BonusItem::value>("VL"),
      Field<&BonusItem::type>("TY"));
};

// One level of the vault.
struct Vault {
  Text currency;
  Text cost;
  int32_t capacity = 0;
  int32_t gain = 0;  // coins that the level's price stands for
  List<Box<BonusItem>> bonusItems;

  static constexpr auto wire = Fields(
      Field<&Vault::currency>("CUR"),
      Field<&Vault::cost>("CO"),
      Field<&Vault::capacity>("CAP"),
      Field<&Vault::gain>("GA"),
      Field<&Vault::bonusItems>("BI"));
};

// The document of the vault.
struct VaultConfig {
  int32_t version = 0;
  int32_t rewardPercent = 0;            // share of the capacity that a win adds
  OrderedMap<Text, Box<Vault>> levels;  // by level, written as text

  static constexpr auto wire = Fields(
      Field<&VaultConfig::version>("VS"),
      Field<&VaultConfig::rewardPercent>("RP"),
      Field<&VaultConfig::levels>("LV"));
};
using VaultConfigMessage = Message<VaultConfig>;

// A package of chest boosters.
struct TokenBoostOption {
  Text packageID;
  int32_t killBoosterCount = 0;
  int32_t goalBoosterCount = 0;
  int32_t gemCost = 0;  // 0 or less: free

  static constexpr auto wire = Fields(
      Field<&TokenBoostOption::packageID>("ID"),
      Field<&TokenBoostOption::killBoosterCount>("KBC"),
      Field<&TokenBoostOption::goalBoosterCount>("GBC"),
      Field<&TokenBoostOption::gemCost>("GE"));
};

// The document of the booster shop.
struct TokenBoostConfig {
  int32_t version = 0;
  int32_t killBoosterMul = 0;
  int32_t goalBoosterMul = 0;
  List<Box<TokenBoostOption>> elements;

  static constexpr auto wire = Fields(
      Field<&TokenBoostConfig::version>("VS"),
      Field<&TokenBoostConfig::killBoosterMul>("KBM"),
      Field<&TokenBoostConfig::goalBoosterMul>("GBM"),
      Field<&TokenBoostConfig::elements>("EL"));
};
using ChestBoosterConfigMessage = Message<TokenBoostConfig>;

// The table of currency symbols.
struct CurrencySymbol {
  int32_t version = 0;
  OrderedMap<Text, Text> currSymbol;

  static constexpr auto wire = Fields(
      Field<&CurrencySymbol::version>(),
      Field<&CurrencySymbol::currSymbol>("curr_symbol"));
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
