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

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::currency>("curr"),
      Field<&T::cost>(),
      Field<&T::giveaway>("value"),
      Field<&T::seq>(),
      Field<&T::pkgId>("id"),
      Field<&T::grant>(),
      Field<&T::locKey>("loc"));
};

// The packs of a store.
struct StoreConfig {
  int32_t version = 0;
  List<StoreOption> options;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::version>(),
      Field<&T::options>());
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

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::currency>("curr"),
      Field<&T::cost>(),
      Field<&T::giveaway>("value"),
      Field<&T::clubGiveaway>("share"),
      Field<&T::totalShares>("totalshares"),
      Field<&T::seq>(),
      Field<&T::pkgId>("id"),
      Field<&T::grant>());
};

struct ClubOfferStoreConfig {
  int32_t version = 0;
  List<ClubOfferStoreOption> options;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::version>(),
      Field<&T::options>());
};

using StoreRecords = Records<StoreOption, StoreConfig, ClubOfferStoreOption, ClubOfferStoreConfig>;

}  // namespace wire
