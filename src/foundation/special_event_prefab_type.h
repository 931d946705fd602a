#pragma once

#include <cstdint>
#include <string_view>

namespace game {

// The templates that the bundle of a special event brings along, each named like its value here.
enum class SpecialEventPrefabType : int32_t {
  KTMTeaserModal = 0,
  KTMGameModal = 1,
  KTMRewardModal = 2,
  KTMRulesModal = 3,
  KTMLobbyTile = 4,
  KTMLobbyIcon = 5,
  KTMEventTile = 6,
  KTMAmmoSale = 7,
  KTMRPPurchase = 8,
  KTMAmmoPurchase = 9,
  KTMRPPurchaseSuccess = 10,
  KTMAmmoSaleIcon = 11,
  KTMProgressBarTop = 12,
};

// Empty for a value without a name.
std::string_view NameOf(SpecialEventPrefabType type);

}  // namespace game
