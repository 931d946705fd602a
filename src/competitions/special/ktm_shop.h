#pragma once

#include "competitions/special/special_event.h"
#include "engine/label.h"

namespace game {

// The base of what sells something for the event: one package at a time.
class KTMOffer : public SpecialEventModal {
 public:
  void OnClickBuyBtn();

  void OnCreated() override;

 protected:
  void Offer(const wire::StoreOption& option);

 private:
  void ShowWaiting(bool isWaiting);

  Ref<Label> price;
  Ref<Object> buyBtnActive, buyBtnInactive;
  std::string packageID_;

 public:
  static constexpr auto scene =
      Scene(Extends<BaseModal>, Needs<&KTMOffer::price>, Needs<&KTMOffer::buyBtnActive>,
            Needs<&KTMOffer::buyBtnInactive>, Tap<&KTMOffer::OnClickBuyBtn>);
};

// Ammunition: the pack that fits what the player still lacks.
class KTMAmmoSale : public KTMOffer {
 public:
  void OnUpdate() override;

 protected:
  void Initialize(const std::any& extra) override;

 private:
  Ref<Label> primaryAmmoCount, secondaryAmmoCount, oldPrice, timer;

 public:
  static constexpr auto scene = Scene(Extends<KTMOffer>, Needs<&KTMAmmoSale::primaryAmmoCount>,
                                      Needs<&KTMAmmoSale::secondaryAmmoCount>,
                                      Needs<&KTMAmmoSale::oldPrice>, Needs<&KTMAmmoSale::timer>);
};

// The royal pass, which opens the paid rewards.
class KTMRPPurchase : public KTMOffer {
 public:
  void OnUpdate() override;

 protected:
  void Initialize(const std::any& extra) override;

 private:
  Ref<Label> timer, primaryAmmoText, secondaryAmmoText, exclusiveDice;

 public:
  static constexpr auto scene =
      Scene(Extends<KTMOffer>, Needs<&KTMRPPurchase::timer>, Needs<&KTMRPPurchase::primaryAmmoText>,
            Needs<&KTMRPPurchase::secondaryAmmoText>, Needs<&KTMRPPurchase::exclusiveDice>);
};

// The ammunition that a purchase has brought: a pack's, or that of the royal pass.
class KTMAmmoPurchase : public SpecialEventModal {
 public:
  void Close();

 protected:
  void Initialize(const std::any& extra) override;

 private:
  Ref<Label> primaryAmmoGrant, secondaryAmmoGrant;

 public:
  static constexpr auto scene =
      Scene(Extends<BaseModal>, Needs<&KTMAmmoPurchase::primaryAmmoGrant>,
            Needs<&KTMAmmoPurchase::secondaryAmmoGrant>, Tap<&KTMAmmoPurchase::Close>);
};

// The struck-out price beside a real one: "9.99" for 4.99 and for 5.
std::string OldPrice(double price);

}  // namespace game
