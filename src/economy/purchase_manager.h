#pragma once

#include "foundation/singleton.h"

namespace game {

// Sells what the stores offer.
class PurchaseManager : public Singleton<PurchaseManager> {
 public:
  void InitializePurchasing();
};

}  // namespace game
