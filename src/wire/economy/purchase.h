#pragma once

#include "wire/account/offers.h"
#include "wire/common.h"
#include "wire/message.h"

namespace wire {

// Reports a purchase of the platform's store to the server.
struct CompletePurchase {
  Text pkgId;
  Text transactionID;
  Text googleToken;
  Text receipt;

  static constexpr auto wire = Fields(
      Field<&CompletePurchase::pkgId>("PK"),
      Field<&CompletePurchase::transactionID>("TX"),
      Field<&CompletePurchase::googleToken>("TK"),
      Field<&CompletePurchase::receipt>("RC"));
};
using CompletePurchaseMessage = Message<CompletePurchase>;

// What emptying the vault gave.
struct VaultRewardAck {
  int64_t vaultCoins = 0;
  int64_t vaultGems = 0;
  List<Box<ChestRewardData>> chestRewardData;

  static constexpr auto wire = Fields(
      Field<&VaultRewardAck::vaultCoins>("VC"),
      Field<&VaultRewardAck::vaultGems>("VG"),
      Field<&VaultRewardAck::chestRewardData>("CR"));
};

// What a seasonal sale gave.
struct SaleRewardAck {
  int32_t packIndex = 0;
  int64_t coins = 0;
  int64_t gems = 0;
  Text diceId;
  SaleType saleType = SaleType::None;

  static constexpr auto wire = Fields(
      Field<&SaleRewardAck::packIndex>("PK"),
      Field<&SaleRewardAck::coins>("CO"),
      Field<&SaleRewardAck::gems>("GM"),
      Field<&SaleRewardAck::diceId>("DI"),
      Field<&SaleRewardAck::saleType>("TY"));
};

// What the festival sale gave.
struct RamadanSaleRewardAck {
  int64_t coins = 0;
  int64_t gems = 0;
  Text diceId;

  static constexpr auto wire = Fields(
      Field<&RamadanSaleRewardAck::coins>("CO"),
      Field<&RamadanSaleRewardAck::gems>("GM"),
      Field<&RamadanSaleRewardAck::diceId>("DI"));
};

// What the reward pass of a special event gave.
struct SpecialEventRPPurchaseAck {
  bool rpPurchased = false;
  int32_t primaryAmmoGrant = 0;
  int32_t secondaryAmmoGrant = 0;
  Text eventID;

  static constexpr auto wire = Fields(
      Field<&SpecialEventRPPurchaseAck::rpPurchased>("RPP"),
      Field<&SpecialEventRPPurchaseAck::primaryAmmoGrant>("PAG"),
      Field<&SpecialEventRPPurchaseAck::secondaryAmmoGrant>("SAG"),
      Field<&SpecialEventRPPurchaseAck::eventID>("ID"));
};

// What an ammunition pack gave.
struct SpecialEventAmmoPurchaseAck {
  int32_t primaryAmmoGrant = 0;
  int32_t secondaryAmmoGrant = 0;
  Text eventID;

  static constexpr auto wire = Fields(
      Field<&SpecialEventAmmoPurchaseAck::primaryAmmoGrant>("PAG"),
      Field<&SpecialEventAmmoPurchaseAck::secondaryAmmoGrant>("SAG"),
      Field<&SpecialEventAmmoPurchaseAck::eventID>("ID"));
};

// What the first-purchase offer gave: a chest or a dice.
struct NewbiePurchaseReward {
  int32_t coins = 0;
  int32_t gems = 0;
  int64_t booster = 0;
  List<Box<ChestRewardData>> chestRewardData;
  Text diceId;

  static constexpr auto wire = Fields(
      Field<&NewbiePurchaseReward::coins>("CO"),
      Field<&NewbiePurchaseReward::gems>("GM"),
      Field<&NewbiePurchaseReward::booster>("XP"),
      Field<&NewbiePurchaseReward::chestRewardData>("CR"),
      Field<&NewbiePurchaseReward::diceId>("DI"));
};

// What a purchase granted. At most one of the nested rewards is present.
struct CompletePurchaseAck {
  int64_t coins = 0;
  int32_t magicChest = 0;
  int32_t cardBonus = 0;
  int64_t gems = 0;
  bool success = false;
  Text pkgId;
  int32_t xpMul = 0;
  float xpMulExp = 0;  // seconds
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

  static constexpr auto wire = Fields(
      Field<&CompletePurchaseAck::coins>("CO"),
      Field<&CompletePurchaseAck::magicChest>("MC"),
      Field<&CompletePurchaseAck::cardBonus>("CB"),
      Field<&CompletePurchaseAck::gems>("GM"),
      Field<&CompletePurchaseAck::success>("SU"),
      Field<&CompletePurchaseAck::pkgId>("PK"),
      Field<&CompletePurchaseAck::xpMul>("XPM"),
      Field<&CompletePurchaseAck::xpMulExp>("XPMEX"),
      Field<&CompletePurchaseAck::vaultRewardAck>("VRA"),
      Field<&CompletePurchaseAck::clubOfferGems>("CBO"),
      Field<&CompletePurchaseAck::saleRewardAck>("SALE"),
      Field<&CompletePurchaseAck::ramadanSaleRewardAck>("RRA"),
      Field<&CompletePurchaseAck::specialEventRPPurchaseAck>("SERA"),
      Field<&CompletePurchaseAck::specialEventAmmoPurchaseAck>("SEAP"),
      Field<&CompletePurchaseAck::errorCode>("EC"),
      Field<&CompletePurchaseAck::errorMessage>("EM"),
      Field<&CompletePurchaseAck::transactionID>("TX"),
      Field<&CompletePurchaseAck::purchaseType>("TY"),
      Field<&CompletePurchaseAck::newbiePurchaseReward>("NBR"));
};
using CompletePurchaseAckMessage = Message<CompletePurchaseAck>;

// Buys a package with gems.
struct InGamePurchase {
  Text pkgID;

  static constexpr auto wire = Fields(
      Field<&InGamePurchase::pkgID>("PK"));
};
using InGamePurchaseMessage = Message<InGamePurchase>;

// The balances after buying with gems.
struct InGamePurchaseAck {
  int32_t gems = 0;
  Text pkgID;
  int32_t errorCode = 0;  // only 1 is a failure
  int32_t goalBoosterLeft = 0;
  int32_t killBoosterLeft = 0;
  bool showWeeklyBooster = false;

  static constexpr auto wire = Fields(
      Field<&InGamePurchaseAck::gems>("GE"),
      Field<&InGamePurchaseAck::pkgID>("PK"),
      Field<&InGamePurchaseAck::errorCode>("ER"),
      Field<&InGamePurchaseAck::goalBoosterLeft>("GBL"),
      Field<&InGamePurchaseAck::killBoosterLeft>("KBL"),
      Field<&InGamePurchaseAck::showWeeklyBooster>("SWB"));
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
