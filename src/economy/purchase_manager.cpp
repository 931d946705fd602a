/*
 * Carries a purchase from the tap to the confirmation. InitializePurchasing opens the phone's
 * store, and OnInitialized then notes the prices and fetches what was asked for in the meantime.
 * BuyProductID starts a purchase, the phone's store answers through its signals, and
 * ProcessPurchase reports a paid one to the server. CompletePurchase confirms it to the phone's
 * store and tells the screens. What is still unconfirmed is reported again at "user-get" while the
 * store is open.
 */
#include "economy/purchase_manager.h"

#include <algorithm>
#include <array>
#include <charconv>

#include "account/config_manager.h"
#include "engine/characters.h"
#include "engine/phone.h"
#include "engine/phone/store.h"
#include "foundation/currency_helper.h"
#include "foundation/event_manager.h"
#include "foundation/prefs.h"
#include "foundation/singleton_steps.h"
#include "foundation/yr_player_prefs.h"
#include "net/network.h"
#include "wire/economy/purchase.h"
#include "wire/economy/stores.h"
#include "wire/formatter.h"

namespace game {

template class Singleton<PurchaseManager>;

namespace {

constexpr const char* kCatalogues[] = {
    "gold_store",      "gem_store",     "boost_store",   "chest_store",      "card_store",
    "vault_store",     "big_bet_store", "ramadan_store", "club_offer_store", "gold_store_exp_1",
    "gem_store_exp_1", "newbie_store",  "xmas_store",    "new_year_store"};

constexpr float kPatience = 2;

// What an iPhone's receipt wraps.
struct Receipt {
  wire::Text Payload;
  template <class T>
  static constexpr auto wire = wire::Fields(wire::Field<&T::Payload>());
};

}  // namespace
}  // namespace game

// An explicit instantiation must stand in a namespace that encloses the template's own, so
// namespace game closes before it and opens again after it.
template struct wire::Formatters<wire::Records<game::Receipt>>;

namespace game {
namespace {

Store& TheStore() { return *ThePhone().store; }

std::vector<std::string> AllProducts(ConfigManager& configs) {
  std::vector<std::string> ids;
  for (const char* name : kCatalogues) {
    for (const auto& option : configs.GetStoreConfig(name).options) ids.push_back(option.pkgId);
  }
  return ids;
}

// The shortest text that stands for the number.
std::string Decimal(double price) {
  // As a float the price loses the tail that a double may carry: 4.989999771 becomes "4.99". The
  // decimal sign is a point in any locale.
  std::array<char, 64> text;
  auto end = std::to_chars(text.begin(), text.end(), static_cast<float>(price)).ptr;
  return {text.begin(), end};
}

void Report(const Purchase& purchase) {
  wire::CompletePurchase report{.pkgId = purchase.productId,
                                .transactionID = purchase.transactionId};
  if (purchase.shop == Purchase::Shop::kAndroid) {
    report.googleToken = purchase.token;
  } else if (Receipt receipt; wire::FromJson(purchase.receipt, receipt)) {
    // A receipt that can't be read, or has an empty payload, doesn't stop the report: it goes out
    // with the product and the transaction alone.
    if (!receipt.Payload.empty()) report.receipt = receipt.Payload;
  }
  Network::Send("us", "PU", report);
}

}  // namespace

void PurchaseManager::OnCreated() {
  Singleton::OnCreated();
  // A report or its answer may have got lost. The server delivers each purchase once.
  Listen("user-get", this, &PurchaseManager::CheckPendingPurchase);
}

void PurchaseManager::InitializePurchasing() {
  if (open_) return;
  // Reload closes the store but leaves listening_ set, so opening it again adds no second
  // listener, which would report each purchase twice.
  if (!std::exchange(listening_, true)) {
    TheStore().purchased.Listen(*this, [this](const Purchase& paid) { ProcessPurchase(paid); });
    TheStore().purchaseFailed.Listen(*this, [this](const std::string& product) {
      // Forgets the product at once, so that the player can try again without waiting for
      // kPatience.
      asked_.clear();
      PurchaseFailed.Raise(product);
    });
  }
  TheStore().Initialize(AllProducts(The<ConfigManager>()),
                        {*this, [this](bool open) { OnInitialized(open); }});
}

void PurchaseManager::OnInitialized(bool open) {
  open_ = open;
  if (!open) return;
  CheckLocalPricing();
  // The exchange empties the list, so a later opening does not fetch the same products again.
  if (!additional_.empty()) FetchAdditionalProducts(std::exchange(additional_, {}));
}

void PurchaseManager::CheckLocalPricing() {
  if (!open_) return;
  for (const Product& product : TheStore().Products()) {
    YRPlayerPrefs::SetString(Prefs::StoreDecimalPrice + product.id, Decimal(product.price));
    YRPlayerPrefs::SetString(Prefs::StorePrice + product.id, product.priceText);
  }
  const auto& gold = The<ConfigManager>().GetStoreConfig("gold_store").options;
  const Product* first = gold.empty() ? nullptr : Find(gold.front().pkgId);
  // One symbol serves the whole store, taken from the first product of the gold store. If that
  // product is unknown and no symbol comes out, the stored one stays.
  std::string symbol =
      CurrencyHelper::GetCurrencySymbol(first ? characters::Upper(first->currency) : "");
  if (!symbol.empty()) YRPlayerPrefs::SetString(Prefs::StoreSymbol, symbol);
  Raise("local-prize-fetched");
}

const Product* PurchaseManager::Find(const std::string& productId) const {
  const auto& products = TheStore().Products();
  auto found = std::ranges::find(products, productId, &Product::id);
  return found == products.end() ? nullptr : &*found;
}

bool PurchaseManager::BuyProductID(const std::string& productId) {
  const Product* product = open_ ? Find(productId) : nullptr;
  if (!product || !product->available) return false;
  // A second tap within kPatience reports success but opens no second dialog. Another product does
  // not wait: it takes the place of the first.
  if (asked_ == productId) return true;
  asked_ = productId;
  // The timer of an earlier product would otherwise clear asked_ too soon for this one.
  CancelAfter(patience_);
  patience_ = After(kPatience, [this] { asked_.clear(); });
  TheStore().Buy(productId);
  return true;
}

void PurchaseManager::FetchAdditionalProducts(const std::vector<std::string>& productIds) {
  if (!open_) {
    additional_.insert(additional_.end(), productIds.begin(), productIds.end());
    return;
  }
  TheStore().Fetch(productIds, {*this, [this](bool done) {
                                  if (done) CheckLocalPricing();
                                }});
}

void PurchaseManager::ProcessPurchase(const Purchase& purchase) {
  constexpr int kPurchased = 0;
  // The state counts only away from the iPhone: there a purchase that is not paid yet is not
  // reported.
  if (purchase.shop == Purchase::Shop::kIPhone || purchase.state == kPurchased) Report(purchase);
}

void PurchaseManager::CheckPendingPurchase() {
  if (!open_) return;
  for (const Purchase& purchase : TheStore().Unconfirmed()) Report(purchase);
}

void PurchaseManager::CompletePurchase(const std::string& pkgId) {
  // A purchase that is skipped here stays unconfirmed, so CheckPendingPurchase can still report
  // it.
  if (!open_ || !Find(pkgId)) return;
  asked_.clear();
  TheStore().Confirm(pkgId);
  PurchaseCompleted.Raise(pkgId);
}

bool PurchaseManager::IsNewDelivery(const std::string& transactionId) {
  // insert tells whether the id was new. Without an id, deliveries can't be told apart, so each
  // counts as new. Reload keeps the set.
  return transactionId.empty() || delivered_.insert(transactionId).second;
}

void PurchaseManager::Reload() {
  open_ = false;
  additional_.clear();
  PurchaseFailed = {};
  PurchaseCompleted = {};
}

}  // namespace game
