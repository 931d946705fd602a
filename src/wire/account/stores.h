#pragma once

#include "wire/record.h"

namespace wire {

// One pack that can be bought.
struct StoreOption {
  Text currency;
  Text cost;          // decimal text
  Text giveaway;      // quantity as display text
  int32_t seq = 0;    // from 1; picks the picture
  Text pkgId;         // product id of the purchase service
  int64_t grant = 0;  // what the purchase gives
  Text locKey;        // locale tag of the description

  static constexpr auto wire = Fields(
      Field<&StoreOption::currency>("curr"),
      Field<&StoreOption::cost>(),
      Field<&StoreOption::giveaway>("value"),
      Field<&StoreOption::seq>(),
      Field<&StoreOption::pkgId>("id"),
      Field<&StoreOption::grant>(),
      Field<&StoreOption::locKey>("loc"));
};

// The packs of a store.
struct StoreConfig {
  int32_t version = 0;
  List<StoreOption> options;

  static constexpr auto wire = Fields(
      Field<&StoreConfig::version>(),
      Field<&StoreConfig::options>());
};

// A pack that also gives gems to the club mates of the buyer.
struct ClubOfferStoreOption {
  Text currency;
  Text cost;
  Text giveaway;            // gems for the buyer, as display text
  Text clubGiveaway;        // gems for each club mate, as display text
  int32_t totalShares = 0;  // club mates who get some
  int32_t seq = 0;
  Text pkgId;
  int64_t grant = 0;

  static constexpr auto wire = Fields(
      Field<&ClubOfferStoreOption::currency>("curr"),
      Field<&ClubOfferStoreOption::cost>(),
      Field<&ClubOfferStoreOption::giveaway>("value"),
      Field<&ClubOfferStoreOption::clubGiveaway>("share"),
      Field<&ClubOfferStoreOption::totalShares>("totalshares"),
      Field<&ClubOfferStoreOption::seq>(),
      Field<&ClubOfferStoreOption::pkgId>("id"),
      Field<&ClubOfferStoreOption::grant>());
};

struct ClubOfferStoreConfig {
  int32_t version = 0;
  List<ClubOfferStoreOption> options;

  static constexpr auto wire = Fields(
      Field<&ClubOfferStoreConfig::version>(),
      Field<&ClubOfferStoreConfig::options>());
};

using StoreRecords = Records<StoreOption, StoreConfig, ClubOfferStoreOption, ClubOfferStoreConfig>;

}  // namespace wire
