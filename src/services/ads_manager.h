#pragma once

#include "foundation/singleton.h"

namespace game {

// The one owner of the ad network.
class AdsManager : public Singleton<AdsManager> {
 public:
  // Only the first call starts the network.
  void Initialize();
  // What becomes of it is told by events: "rewarded-ad-loaded" and the others.
  void ShowRewardedAd();

 private:
  bool initialized_ = false;
};

}  // namespace game
