/*
 * Describes the purchase messages as plain structs, each with a `wire` list that ties its members
 * to short keys. wire/formatter.h turns that list into the tables that write and read the JSON
 * text. CompletePurchase and InGamePurchase are the two requests, and each has an Ack record; what
 * a store purchase gave is nested in CompletePurchaseAck. A key counts only within its own record,
 * so PK may mean different things in two of them. A new record must also join PurchaseRecords, or
 * its ToJson and FromJson are not compiled.
 */
#pragma once

#include "wire/common.h"
#include "wire/economy/offers.h"
#include "wire/message.h"

namespace wire {

// Reports a purchase of the platform's store to the server.
struct CompletePurchase {
  Text pkgId;
  Text transactionID;
  Text googleToken;
  Text receipt;

  // The other side sees the keys, not the member names: a member can be renamed freely, a key
  // cannot. Members are written in this order. Reading takes them in any order, but is quickest in
  // this one.
  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::pkgId>("PK"),
      Field<&T::transactionID>("TX"),
      Field<&T::googleToken>("TK"),
      Field<&T::receipt>("RC"));
};
using CompletePurchaseMessage = Message<CompletePurchase>;

// What emptying the vault gave.
struct VaultRewardAck {
  int64_t vaultCoins = 0;
  int64_t vaultGems = 0;
  // Null and empty stay apart on the wire: a null list is written as null, an empty one as [].
  List<Box<ChestRewardData>> chestRewardData;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::vaultCoins>("VC"),
      Field<&T::vaultGems>("VG"),
      Field<&T::chestRewardData>("CR"));
};

// What a seasonal sale gave.
struct SaleRewardAck {
  // Shares the key PK with the package ids of other records, but is a number here.
  int32_t packIndex = 0;
  int64_t coins = 0;
  int64_t gems = 0;
  Text diceId;
  // Travels as its number. A number without an enumerator is read without an error, so code that
  // switches on it needs a default.
  SaleType saleType = SaleType::None;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::packIndex>("PK"),
      Field<&T::coins>("CO"),
      Field<&T::gems>("GM"),
      Field<&T::diceId>("DI"),
      Field<&T::saleType>("TY"));
};

// What the festival sale gave.
struct RamadanSaleRewardAck {
  int64_t coins = 0;
  int64_t gems = 0;
  Text diceId;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::coins>("CO"),
      Field<&T::gems>("GM"),
      Field<&T::diceId>("DI"));
};

// What the reward pass of a special event gave.
struct SpecialEventRPPurchaseAck {
  bool rpPurchased = false;
  int32_t primaryAmmoGrant = 0;
  int32_t secondaryAmmoGrant = 0;
  Text eventID;

  // PAG, SAG and ID mean the same as in SpecialEventAmmoPurchaseAck; only RPP is added here.
  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::rpPurchased>("RPP"),
      Field<&T::primaryAmmoGrant>("PAG"),
      Field<&T::secondaryAmmoGrant>("SAG"),
      Field<&T::eventID>("ID"));
};

// What an ammunition pack gave.
struct SpecialEventAmmoPurchaseAck {
  int32_t primaryAmmoGrant = 0;
  int32_t secondaryAmmoGrant = 0;
  Text eventID;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::primaryAmmoGrant>("PAG"),
      Field<&T::secondaryAmmoGrant>("SAG"),
      Field<&T::eventID>("ID"));
};

// What the first-purchase offer gave: a chest or a dice.
struct NewbiePurchaseReward {
  // Coins and gems have 32 bits here and 64 in the other nested rewards. A number beyond
  // 2147483647 makes the whole message fail to read.
  int32_t coins = 0;
  int32_t gems = 0;
  // The key is XP, which does not follow from the member's name.
  int64_t booster = 0;
  List<Box<ChestRewardData>> chestRewardData;
  Text diceId;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::coins>("CO"),
      Field<&T::gems>("GM"),
      Field<&T::booster>("XP"),
      Field<&T::chestRewardData>("CR"),
      Field<&T::diceId>("DI"));
};

// What a purchase granted. At most one of the nested rewards is present.
struct CompletePurchaseAck {
  int64_t coins = 0;
  int32_t magicChest = 0;
  int32_t cardBonus = 0;
  int64_t gems = 0;
  // Stays false when the key is missing from the answer.
  bool success = false;
  Text pkgId;
  int32_t xpMul = 0;
  // A float keeps whole seconds exact up to 16777216, which is about 194 days.
  float xpMulExp = 0;  // seconds
  // The nested rewards are boxed so that a missing one is null: test the box before using it. Null
  // boxes are still written, as null under their key.
  Box<VaultRewardAck> vaultRewardAck;
  int64_t clubOfferGems = 0;
  Box<SaleRewardAck> saleRewardAck;
  Box<RamadanSaleRewardAck> ramadanSaleRewardAck;
  Box<SpecialEventRPPurchaseAck> specialEventRPPurchaseAck;
  Box<SpecialEventAmmoPurchaseAck> specialEventAmmoPurchaseAck;
  int32_t errorCode = 0;  // counts only without success
  Text errorMessage;      // locale tag or plain text
  Text transactionID;
  int64_t purchaseType = 0;
  Box<NewbiePurchaseReward> newbiePurchaseReward;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::coins>("CO"),
      Field<&T::magicChest>("MC"),
      Field<&T::cardBonus>("CB"),
      Field<&T::gems>("GM"),
      Field<&T::success>("SU"),
      Field<&T::pkgId>("PK"),
      Field<&T::xpMul>("XPM"),
      Field<&T::xpMulExp>("XPMEX"),
      Field<&T::vaultRewardAck>("VRA"),
      Field<&T::clubOfferGems>("CBO"),
      Field<&T::saleRewardAck>("SALE"),
      Field<&T::ramadanSaleRewardAck>("RRA"),
      Field<&T::specialEventRPPurchaseAck>("SERA"),
      Field<&T::specialEventAmmoPurchaseAck>("SEAP"),
      Field<&T::errorCode>("EC"),
      Field<&T::errorMessage>("EM"),
      Field<&T::transactionID>("TX"),
      Field<&T::purchaseType>("TY"),
      Field<&T::newbiePurchaseReward>("NBR"));
};
using CompletePurchaseAckMessage = Message<CompletePurchaseAck>;

// Buys a package with gems.
struct InGamePurchase {
  Text pkgID;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::pkgID>("PK"));
};
using InGamePurchaseMessage = Message<InGamePurchase>;

// The balances after buying with gems.
struct InGamePurchaseAck {
  // Stands under GE, not under GM as in CompletePurchaseAck; the error code likewise has ER
  // instead of EC.
  int32_t gems = 0;
  Text pkgID;
  // A missing code reads as 0 and so counts as success.
  int32_t errorCode = 0;  // only 1 is a failure
  int32_t goalBoosterLeft = 0;
  int32_t killBoosterLeft = 0;
  bool showWeeklyBooster = false;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::gems>("GE"),
      Field<&T::pkgID>("PK"),
      Field<&T::errorCode>("ER"),
      Field<&T::goalBoosterLeft>("GBL"),
      Field<&T::killBoosterLeft>("KBL"),
      Field<&T::showWeeklyBooster>("SWB"));
};
using InGamePurchaseAckMessage = Message<InGamePurchaseAck>;

using PurchaseRecords = Records<
    CompletePurchase,
    CompletePurchaseMessage,
    VaultRewardAck,
    SaleRewardAck,
    RamadanSaleRewardAck,
    SpecialEventRPPurchaseAck,
    SpecialEventAmmoPurchaseAck,
    NewbiePurchaseReward,
    CompletePurchaseAck,
    CompletePurchaseAckMessage,
    InGamePurchase,
    InGamePurchaseMessage,
    InGamePurchaseAck,
    InGamePurchaseAckMessage>;

}  // namespace wire
