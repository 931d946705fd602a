#pragma once

namespace game {

// Settings that keep an offer hidden after it was bought. The offers and their lobby icons read
// them.
struct HiddenOffers {
  static constexpr const char* Newbie = "newbieOfferHide";
  static constexpr const char* FestivalSale = "diwali_sale_hide";
};

}  // namespace game
