/*
 * Looks names up by the enum's number, so the table must keep the enum's order.
 */
#include "foundation/special_event_prefab_type.h"

#include <array>

namespace game {

std::string_view NameOf(SpecialEventPrefabType type) {
  constexpr auto kNames = std::to_array<std::string_view>(
      {"KTMTeaserModal", "KTMGameModal", "KTMRewardModal", "KTMRulesModal", "KTMLobbyTile",
       "KTMLobbyIcon", "KTMEventTile", "KTMAmmoSale", "KTMRPPurchase", "KTMAmmoPurchase",
       "KTMRPPurchaseSuccess", "KTMAmmoSaleIcon", "KTMProgressBarTop"});
  // A negative value turns into a huge size_t, so one comparison rejects it too.
  auto index = size_t(type);
  return index < kNames.size() ? kNames[index] : std::string_view();
}

}  // namespace game
