#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "engine/phone/answer.h"
#include "engine/phone/service.h"

namespace engine {

// What one impression earned.
struct AdRevenue {
  int64_t micros = 0;
  std::string currency;
  // How the value was found, by name.
  std::string precision;
};

// One advertisement: loaded once, shown once (a banner: until it is destroyed).
class Ad : public Service {
 public:
  Signal<> loaded;
  Signal<> failedToLoad;
  Signal<> opening;
  Signal<> closed;
  // The viewer of a rewarded ad earned the reward.
  Signal<> rewardEarned;
  Signal<const AdRevenue&> paid;

  virtual void Load() = 0;
  virtual bool IsLoaded() = 0;
  virtual void Show() = 0;
  // For banners.
  virtual void Hide() = 0;
  // Who supplied the ad; empty before it is loaded.
  virtual std::string NetworkName() = 0;
};

// The advertising network.
class Ads {
 public:
  virtual ~Ads() = default;
  virtual void Initialize(Answer<> done) = 0;
  virtual std::unique_ptr<Ad> MakeRewarded(const std::string& unitId) = 0;
  virtual std::unique_ptr<Ad> MakeInterstitial(const std::string& unitId) = 0;
  // As wide as the screen, at its lower edge.
  virtual std::unique_ptr<Ad> MakeBanner(const std::string& unitId) = 0;
};

}  // namespace engine
