#pragma once

#include "wire/record.h"

namespace wire {

// Entries of the coin and gem stores.
struct StoreItemList {
  List<Text> coins;
  List<Text> gems;

  static constexpr auto wire = Fields(
      Field<&StoreItemList::coins>("CO"),
      Field<&StoreItemList::gems>("GM"));
};

// The Ramadan sale.
struct RamadanSale {
  int32_t coins = 0;
  int32_t gems = 0;
  Text diceID;
  float duration = 0;  // seconds left

  static constexpr auto wire = Fields(
      Field<&RamadanSale::coins>("CO"),
      Field<&RamadanSale::gems>("GM"),
      Field<&RamadanSale::diceID>("DI"),
      Field<&RamadanSale::duration>("DR"));
};

enum class SaleType : int32_t {
  None = 0,
  XmasSale = 1,
  NewYearSale = 2,
};

// The Christmas or New Year sale.
struct Sale {
  int32_t packIndex = 0;  // among the options of the sale's store
  int32_t coins = 0;
  int32_t gems = 0;
  Text diceID;
  int64_t duration = 0;  // seconds left
  SaleType saleType = SaleType::None;

  static constexpr auto wire = Fields(
      Field<&Sale::packIndex>("PK"),
      Field<&Sale::coins>("CO"),
      Field<&Sale::gems>("GM"),
      Field<&Sale::diceID>("DI"),
      Field<&Sale::duration>("DR"),
      Field<&Sale::saleType>("TY"));
};

// The offer for new players.
struct NewbieOffer {
  int32_t coins = 0;
  int32_t gems = 0;
  int32_t chestType = 0;  // from 1; 0 shows the dice instead
  Text diceId;
  Text packageId;
  float duration = 0;      // seconds left
  bool showOffer = false;  // at every entry to the lobby, not just once

  static constexpr auto wire = Fields(
      Field<&NewbieOffer::coins>("CO"),
      Field<&NewbieOffer::gems>("GM"),
      Field<&NewbieOffer::chestType>("CT"),
      Field<&NewbieOffer::diceId>("DI"),
      Field<&NewbieOffer::packageId>("PKG"),
      Field<&NewbieOffer::duration>("DR"),
      Field<&NewbieOffer::showOffer>("SO"));
};

// One choice of the offer for new players.
struct Newbie {
  int32_t coins = 0;
  int32_t gems = 0;
  int32_t chestType = 0;
  Text diceId;
  Text packageId;

  static constexpr auto wire = Fields(
      Field<&Newbie::coins>(),
      Field<&Newbie::gems>(),
      Field<&Newbie::chestType>(),
      Field<&Newbie::diceId>(),
      Field<&Newbie::packageId>());
};

// The document of the offers for new players.
struct NewbieConfig {
  int32_t version = 0;
  int32_t discountPercent = 0;
  List<Newbie> options;
  List<Text> pkgIDs;
  int32_t durationInDays = 0;
  int32_t cohortDurationDeltaInDays = 0;

  static constexpr auto wire = Fields(
      Field<&NewbieConfig::version>(),
      Field<&NewbieConfig::discountPercent>(),
      Field<&NewbieConfig::options>(),
      Field<&NewbieConfig::pkgIDs>(),
      Field<&NewbieConfig::durationInDays>(),
      Field<&NewbieConfig::cohortDurationDeltaInDays>());
};

using OfferRecords = Records<StoreItemList, RamadanSale, Sale, NewbieOffer, Newbie, NewbieConfig>;

}  // namespace wire
