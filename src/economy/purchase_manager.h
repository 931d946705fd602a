#pragma once

#include <string>
#include <vector>

#include "foundation/singleton.h"

namespace game {

// Sells what the stores offer.
class PurchaseManager : public Singleton<PurchaseManager> {
 public:
  void InitializePurchasing();
  // Adds what a special event sells. Does nothing before the store is open.
  void FetchAdditionalProducts(const std::vector<std::string>& productIds);
  // The server has delivered: the store may forget the purchase.
  void CompletePurchase(const std::string& pkgId);
  void Reload() { open_ = false; }

 private:
  bool open_ = false;
};

}  // namespace game
