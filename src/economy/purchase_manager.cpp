#include "economy/purchase_manager.h"

#include "engine/phone.h"
#include "engine/phone/store.h"

namespace game {

void PurchaseManager::InitializePurchasing() {
  if (open_) return;
  World::Current()->phone->store->Initialize({}, {*this, [this](bool open) { open_ = open; }});
}

void PurchaseManager::FetchAdditionalProducts(const std::vector<std::string>& productIds) {
  if (open_) World::Current()->phone->store->Fetch(productIds, {});
}

void PurchaseManager::CompletePurchase(const std::string& pkgId) {
  if (open_) World::Current()->phone->store->Confirm(pkgId);
}

}  // namespace game
