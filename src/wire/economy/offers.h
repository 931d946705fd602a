#pragma once

#include "wire/record.h"

namespace wire {

// Entries of the coin and gem stores.
struct StoreItemList {
  List<Text> coins;
  List<Text> gems;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::coins>("CO"),
      Field<&T::gems>("GM"));
};

// The Ramadan sale.
struct RamadanSale {
  int32_t coins = 0;
  int32_t gems = 0;
  Text diceID;
  float duration = 0;  // seconds left

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::coins>("CO"),
      Field<&T::gems>("GM"),
      Field<&T::diceID>("DI"),
      Field<&T::duration>("DR"));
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

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::packIndex>("PK"),
      Field<&T::coins>("CO"),
      Field<&T::gems>("GM"),
      Field<&T::diceID>("DI"),
      Field<&T::duration>("DR"),
      Field<&T::saleType>("TY"));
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

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::coins>("CO"),
      Field<&T::gems>("GM"),
      Field<&T::chestType>("CT"),
      Field<&T::diceId>("DI"),
      Field<&T::packageId>("PKG"),
      Field<&T::duration>("DR"),
      Field<&T::showOffer>("SO"));
};

// One choice of the offer for new players.
struct Newbie {
  int32_t coins = 0;
  int32_t gems = 0;
  int32_t chestType = 0;
  Text diceId;
  Text packageId;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::coins>(),
      Field<&T::gems>(),
      Field<&T::chestType>(),
      Field<&T::diceId>(),
      Field<&T::packageId>());
};

// The document of the offers for new players.
struct NewbieConfig {
  int32_t version = 0;
  int32_t discountPercent = 0;
  List<Newbie> options;
  List<Text> pkgIDs;
  int32_t durationInDays = 0;
  int32_t cohortDurationDeltaInDays = 0;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::version>(),
      Field<&T::discountPercent>(),
      Field<&T::options>(),
      Field<&T::pkgIDs>(),
      Field<&T::durationInDays>(),
      Field<&T::cohortDurationDeltaInDays>());
};

using OfferRecords = Records<StoreItemList, RamadanSale, Sale, NewbieOffer, Newbie, NewbieConfig>;

}  // namespace wire
