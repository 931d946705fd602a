#pragma once

#include <string>

#include "engine/binding.h"
#include "engine/label.h"

namespace game {

using namespace engine;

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
//
// Below it lie the buttons themselves, one for each kind of price. While its package is being
// bought, here or on another screen, they rest; but for two seconds at most, whatever becomes of
// it.
class BuyButton : public Component {
 public:
  void SetPackageId(const std::string& id);
  void SetCost(const std::string& text) { cost->SetText(text); }
  // Whether there is something to buy at all.
  void Toggle(bool enable);
  void BuyClicked();
  void NonCurrencyBuy();

  void OnCreated() override;

  // The road of every purchase with money. Says so where the phone has no store.
  static void Buy(const std::string& packageId);
  // Whether the player has a club; if not, the player has now been told.
  static bool HasClub();

  std::string packageId;

 private:
  void AskForGems(int boosters, int gemCost);
  static void RequestBoosters(const std::string& package);
  void OnBuying(const std::string& package);
  void OnSettled(const std::string& package);
  void SetBusy(bool isBusy);
  void UpdateButtons();

  Ref<Label> cost;
  Ref<Object> spinner;
  int itemType = 0;  // an ItemType
  bool isEnabled_ = true, isBusy_ = false;
  int patience_ = 0;

 public:
  static constexpr auto scene =
      Scene(Needs<&BuyButton::cost>, Needs<&BuyButton::spinner>, Setting<&BuyButton::itemType>,
            Tap<&BuyButton::BuyClicked>, Tap<&BuyButton::NonCurrencyBuy>);
};

}  // namespace game
