/*
 * Sells ammunition and the royal pass, and shows what a purchase has brought. A sale's Initialize
 * picks a store option and hands it to Offer, which keeps the package id and shows the price. A
 * tap on the buy button then starts the purchase and swaps the buttons until PurchaseManager
 * reports success or failure. KTMAmmoPurchase stands apart from this: it reads the grants from the
 * answer it is opened with, and announces its closing.
 */
#include "competitions/special/ktm_shop.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdio>

#include "economy/purchase_manager.h"
#include "economy/store/store_prices.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "net/modals.h"
#include "rules/special_event.h"
#include "wire/economy/purchase.h"

namespace game {
namespace {

const Components<KTMAmmoSale, KTMRPPurchase, KTMAmmoPurchase> components;

// 0 for what is no number.
double Number(const std::string& text) {
  // from_chars leaves the 0 in place when it cannot read a number or the number is out of range.
  // It does accept "inf" and "nan", which the next check turns into 0.
  double value = 0;
  std::from_chars(text.data(), text.data() + text.size(), value);
  return std::isfinite(value) ? value : 0;
}

// With the currency; empty where the price is not known.
std::string OldPriceOf(const wire::StoreOption& option) {
  // Decides the source of both price and currency, so that a local amount never stands beside the
  // currency of the configuration.
  bool isLocal = !YRPlayerPrefs::GetString(Prefs::StorePrice + option.pkgId).empty();
  double price = Number(isLocal ? YRPlayerPrefs::GetString(Prefs::StoreDecimalPrice + option.pkgId)
                                : std::string(option.cost));
  if (price <= 0) return {};
  return OldPrice(price) + " " +
         (isLocal ? YRPlayerPrefs::GetString(Prefs::StoreSymbol) : std::string(option.currency));
}

}  // namespace

std::string OldPrice(double price) {
  char text[32];
  // Doubles the price, rounds up to a whole number and takes off a cent: 3.20 gives 6.4, then 7,
  // then "6.99". Twelve digits hide the rounding error of the subtraction.
  std::snprintf(text, sizeof(text), "%.12g", std::ceil(2 * price) - 0.01);
  return text;
}

// --- Any offer ---

void KTMOffer::OnCreated() {
  // The base listens for the end of the event; without this call the offer would stay open after
  // it.
  SpecialEventModal::OnCreated();
  auto& purchases = The<PurchaseManager>();
  // Either outcome brings the buy button back. The package in the message is ignored, so a
  // purchase started elsewhere does so too.
  for (auto* ended : {&purchases.PurchaseFailed, &purchases.PurchaseCompleted}) {
    ended->Listen(*this, [this](const std::string&) { ShowWaiting(false); });
  }
}

void KTMOffer::Offer(const wire::StoreOption& option) {
  packageID_ = option.pkgId;
  price->SetText(prices::TextOf(option));
  ShowWaiting(false);
}

void KTMOffer::ShowWaiting(bool isWaiting) {
  buyBtnActive->SetActive(!isWaiting);
  buyBtnInactive->SetActive(isWaiting);
}

void KTMOffer::OnClickBuyBtn() {
  Click();
  // An empty id means that nothing is on offer, and the tap has no further effect.
  if (packageID_.empty() || modals::CanShowNetworkError(true)) return;
  auto& purchases = The<PurchaseManager>();
  if (!purchases.IsInitialized()) return FloatMessage("STORE_NOT_AVAILABLE");
  // Set before the purchase starts, so that an outcome reported during the call is not covered by
  // a late switch to waiting.
  ShowWaiting(true);
  // No answer would ever end the waiting.
  if (!purchases.BuyProductID(packageID_)) ShowWaiting(false);
}

// --- Ammunition ---

void KTMAmmoSale::Initialize(const std::any&) {
  // Clears the last offer first, since the checks below can return early and the old package must
  // not remain for sale.
  Offer({});
  const auto* event = FindSpecialEvent(eventID);
  const auto* progress = FindEventProgress(eventID);
  if (!event || !progress || event->levelHP.empty() || event->ammoPkgIds.empty()) return;
  // The pack is chosen by the points still missing to the last level, and capped at the last one
  // there is: with 3 packs, an index of 4 becomes 2.
  int pack = std::min(rules::AmmoPackFor(event->levelHP.back() - progress->points),
                      static_cast<int>(event->ammoPkgIds.size()) - 1);
  const wire::StoreOption& option = event->ammoPkgIds[pack];
  Offer(option);
  oldPrice->SetText(OldPriceOf(option));
  // One grant serves both kinds of ammunition.
  for (auto& count : {primaryAmmoCount, secondaryAmmoCount}) {
    count->SetText(std::to_string(option.grant));
  }
}

void KTMAmmoSale::OnUpdate() { timer->SetText(CountdownText(eventID)); }

// --- The royal pass ---

void KTMRPPurchase::Initialize(const std::any&) {
  const auto* event = FindSpecialEvent(eventID);
  Offer(event ? event->rpPkgId : wire::StoreOption());
  primaryAmmoText->SetText(EventText(eventID, "RP_PRIMARY_AMMO"));
  secondaryAmmoText->SetText(EventText(eventID, "RP_SECONDARY_AMMO"));
  exclusiveDice->SetText(EventText(eventID, "CHANCE_DICE"));
}

void KTMRPPurchase::OnUpdate() { timer->SetText(CountdownText(eventID)); }

// --- Bought ---

void KTMAmmoPurchase::Initialize(const std::any& extra) {
  // The pointer form of any_cast gives null for another type instead of throwing. So at most one
  // of the two calls below writes the labels, and an unexpected `extra` leaves them as they are.
  auto show = [&](const auto* bought) {
    if (!bought) return;
    primaryAmmoGrant->SetText(std::to_string(bought->primaryAmmoGrant));
    secondaryAmmoGrant->SetText(std::to_string(bought->secondaryAmmoGrant));
  };
  show(std::any_cast<wire::SpecialEventAmmoPurchaseAck>(&extra));
  show(std::any_cast<wire::SpecialEventRPPurchaseAck>(&extra));
}

void KTMAmmoPurchase::Close() {
  CloseModal();
  // KTMAmmoSaleIcon listens for this and plays its confetti.
  Raise("special-event-ammo-buy");
}

}  // namespace game
