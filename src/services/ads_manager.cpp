#include "services/ads_manager.h"

#include "engine/phone.h"
#include "engine/phone/ads.h"
#include "foundation/event_manager.h"

namespace game {

void AdsManager::Initialize() {
  if (initialized_) return;
  initialized_ = true;
  World::Current()->phone->ads->Initialize({});
}

// No ads are loaded yet, so there is none to show.
void AdsManager::ShowRewardedAd() { Raise("rewarded-ad-load-failed"); }

}  // namespace game
