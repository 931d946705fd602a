#include "economy/purchase_manager.h"

#include "engine/phone.h"
#include "engine/phone/store.h"

namespace game {

void PurchaseManager::InitializePurchasing() { World::Current()->phone->store->Initialize({}, {}); }

}  // namespace game
