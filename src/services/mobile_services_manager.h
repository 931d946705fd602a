#pragma once

#include <string>

#include "foundation/singleton.h"

namespace game {

// The one owner of the mobile backend: push messages, remote flags, short links and analytics.
class MobileServicesManager : public Singleton<MobileServicesManager> {
 public:
  // The player tapped a push message to get here.
  bool appOpenedThroughNotification = false;
  bool openedThroughGameInviteNotif = false;
  // Whose lobby chat the tapped message was about ("1" when it names nobody); empty without one.
  std::string LobbyChatNotificationOpenedFbid;

  // Only the first call starts the backend.
  void Initialize();
  // The remote flag that lets a social login go without the social network.
  bool ShouldBypassFbAuth() const;
  // For push messages; empty until the backend has given one.
  std::string GetToken();
  // Nothing is logged before Initialize.
  void LogEvent(const std::string& name);

 private:
  bool initialized_ = false;
  bool remoteConfigInitialized_ = false;
};

}  // namespace game
