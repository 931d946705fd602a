#pragma once

#include <string>

#include "engine/label.h"
#include "foundation/widgets/button_toggler.h"

namespace game {

enum class ItemType : int32_t {
  NONE = 0,
  CLUB_OFFER_PACK = 1,
  GEM_PACK = 2,
  GOLD_PACK = 3,
  BOOSTER_PACK = 4,
  SALE_PACK = 5,
};

// Buys one package: with money through the phone's store, or boosters with gems. It tells the
// screens around it on the bus: "buy-clicked" for money and "shop-buy-clicked" for both.
class BuyButton : public ButtonToggler {
 public:
  void SetPackageId(const std::string& id) { packageId = id; }
  const std::string& GetPackageId() const { return packageId; }
  void SetCost(const std::string& text) { cost->SetText(text); }
  void BuyClicked();
  void NonCurrencyBuy();

  // The road of every purchase with money. Says so where the phone has no store.
  static void Buy(const std::string& packageId);
  // Whether the player has a club; if not, the player has now been told.
  static bool HasClub();

  std::string packageId;

 private:
  void AskForGems(int boosters, int gemCost);
  void RequestBoosters();

  Ref<Label> cost;
  int itemType = 0;  // an ItemType

 public:
  static constexpr auto scene =
      Scene(Extends<ButtonToggler>, Needs<&BuyButton::cost>, Setting<&BuyButton::itemType>,
            Tap<&BuyButton::BuyClicked>, Tap<&BuyButton::NonCurrencyBuy>);
};

}  // namespace game
