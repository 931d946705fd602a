#pragma once

#include <string>

#include "foundation/singleton.h"

namespace game {

// The one owner of the mobile backend: push messages, remote flags, short links and analytics.
class MobileServicesManager : public Singleton<MobileServicesManager> {
 public:
  // Only the first call starts the backend.
  void Initialize();
  // The remote flag that lets a social login go without the social network.
  bool ShouldBypassFbAuth() const;
  // Nothing is logged before Initialize.
  void LogEvent(const std::string& name);

 private:
  bool initialized_ = false;
  bool remoteConfigInitialized_ = false;
};

}  // namespace game
