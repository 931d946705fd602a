#pragma once

#include <set>
#include <string>
#include <vector>

#include "engine/signal.h"
#include "foundation/singleton.h"

namespace engine {
struct Product;
struct Purchase;
}  // namespace engine

namespace game {

// Sells what the stores offer. The phone's store takes the money and holds the purchase, the game's
// server delivers the goods, and then the phone's store may forget the purchase.
class PurchaseManager : public Singleton<PurchaseManager> {
 public:
  // For the screens that sell: the id of the product. They end with Reload.
  Signal<const std::string&> PurchaseFailed;
  Signal<const std::string&> PurchaseCompleted;

  // Opens the phone's store with everything that the built-in catalogues list.
  void InitializePurchasing();
  bool IsInitialized() const { return open_; }
  // Opens the phone's own dialog. False for what the store doesn't sell: nothing follows then.
  bool BuyProductID(const std::string& productId);
  // Adds what a special event sells, as soon as the store is open.
  void FetchAdditionalProducts(const std::vector<std::string>& productIds);
  // The server has answered for the purchase.
  void CompletePurchase(const std::string& pkgId);
  // False when the server has told before that it delivered this purchase.
  bool IsNewDelivery(const std::string& transactionId);
  // Reports again what the phone's store still holds.
  void CheckPendingPurchase();
  void Reload();

  void OnCreated() override;

 private:
  void OnInitialized(bool open);
  // Notes down what the products cost here.
  void CheckLocalPricing();
  void ProcessPurchase(const Purchase& purchase);
  // None when the store doesn't know it.
  const Product* Find(const std::string& productId) const;

  bool open_ = false;
  // Asked for while the store was still opening.
  std::vector<std::string> additional_;
  bool listening_ = false;
  // It is being bought, or was asked for just now: a second tap still means the same purchase.
  std::string asked_;
  int patience_ = 0;
  std::set<std::string> delivered_;  // transactions
};

}  // namespace game
