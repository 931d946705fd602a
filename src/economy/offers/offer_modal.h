#pragma once

#include <string>

#include "economy/store/buy_button.h"
#include "foundation/base_modal.h"
#include "foundation/event_payloads.h"
#include "wire/economy/offers.h"
#include "wire/economy/stores.h"

namespace game {

// The base of the offers that end some day: coins, gems and a third thing for one price. After the
// purchase they fly to the player, and the offer closes itself.
class OfferModal : public BaseModal {
 public:
  void OnCreated() override;
  void OnUpdate() override;

 protected:
  // Without a product the offer closes.
  void Present(int coins, int gems, const wire::StoreOption* product, bool pendingPurchase);
  // Nothing more to buy: it runs once for each opening, however many notices come.
  void OnPurchaseSuccess();
  // Seconds left; none for an offer that is not held any more.
  virtual std::optional<int64_t> TimeLeft() const = 0;
  virtual void OnExpired() { CloseModal(); }
  // The third thing, after gems and coins: a dice, which goes to the others.
  virtual void GiveRest();

  Ref<Image> hero;

 private:
  void OnPricesFetched();
  Routine ShowPaid();
  Routine GiveAll();
  void ShowRewardAnim(wire::GameCurrencyType type);

  Ref<Label> coins, gems, timeLeft;
  Ref<Object> endsIn;
  Ref<BuyButton> buyBtn;
  Ref<Object> coinAnimStart, gemAnimStart, goldHUDPos, gemHUDPos;
  bool coinsFirst = false;  // before the gems

  Vec2 heroPlace_;
  bool isSold_ = false;
  RoutineId delivery_ = 0;

 public:
  static constexpr auto scene =
      Scene(Extends<BaseModal>, Needs<&OfferModal::hero>, Needs<&OfferModal::coins>,
            Needs<&OfferModal::gems>, Needs<&OfferModal::timeLeft>, Needs<&OfferModal::endsIn>,
            Needs<&OfferModal::buyBtn>, Needs<&OfferModal::coinAnimStart>,
            Needs<&OfferModal::gemAnimStart>, Needs<&OfferModal::goldHUDPos>,
            Needs<&OfferModal::gemHUDPos>, Setting<&OfferModal::coinsFirst>);
};

// The winter and the New Year's sale.
class SaleModal : public OfferModal {
 public:
  void Initialize(const wire::Sale& sale, bool pendingPurchase);
  void OnCreated() override;

 protected:
  std::optional<int64_t> TimeLeft() const override;
  // Its dice stays on the picture.
  void GiveRest() override { CloseModal(); }

 private:
  int saleType = 0;

 public:
  static constexpr auto scene = Scene(Extends<OfferModal>, Setting<&SaleModal::saleType>);
};

// The sale of the month of fasting.
class RamadanSaleModal : public OfferModal {
 public:
  void Initialize(int coins, int gems, const std::string& diceID, bool pendingPurchase);
  void OnCreated() override;

 protected:
  std::optional<int64_t> TimeLeft() const override;

 public:
  static constexpr auto scene = Scene(Extends<OfferModal>);
};

// For a player's first days: with a dice or one of three chests.
class NewbieOfferModal : public OfferModal {
 public:
  void Initialize(int coins, int gems, int chestType, const std::string& diceId,
                  const std::string& packageId, bool pendingPurchase);
  void Hide() override;
  void OnCreated() override;

 protected:
  std::optional<int64_t> TimeLeft() const override;
  // It stays open without its clock.
  void OnExpired() override {}
  void GiveRest() override;

 private:
  void OnReward(const EventDataNewbieRewardAck& reward);

  Ref<Object> dice, chest;
  Ref<Image> chestIcon;
  int chestType_ = 0;
  wire::List<wire::ChestRewardData> chestRewardData_;

 public:
  static constexpr auto scene =
      Scene(Extends<OfferModal>, Needs<&NewbieOfferModal::dice>, Needs<&NewbieOfferModal::chest>,
            Needs<&NewbieOfferModal::chestIcon>);
};

}  // namespace game
