#pragma once

#include <deque>
#include <map>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "foundation/singleton.h"

namespace engine {
struct PushMessage;
}

namespace game {

// The one owner of the mobile backend: push messages, remote flags, short links and analytics.
class MobileServicesManager : public Singleton<MobileServicesManager> {
 public:
  // --- How the player got here; whoever leads them on by one of these clears it ---
  // By tapping a push message. Until it has led them to a friend, no sale greets them.
  bool appOpenedThroughNotification = false;
  bool openedThroughGameInviteNotif = false;
  bool isOpenedViaClubJoinNotification = false;
  // Whose lobby chat the tapped message was about ("1" when it names nobody); empty without one.
  std::string LobbyChatNotificationOpenedFbid;
  // The type of a tapped message about a friend, and the friend's social id, score and rank.
  std::pair<std::string, std::vector<std::string>> openedNotification;

  // Only the first call starts the backend.
  void Initialize();
  // False until the flags are fetched, and for one that nobody set.
  bool GetRemoteConfigBool(const std::string& key) const;
  // The remote flag that lets a social login go without the social network.
  bool ShouldBypassFbAuth() const;
  // For push messages; empty until the backend has given one.
  std::string GetToken();
  // Nothing is logged before Initialize.
  void LogEvent(const std::string& name);
  using Payload = std::map<std::string, std::string>;
  // The push message that has waited longest; nothing when none waits.
  std::optional<Payload> TakeMessage();

 private:
  void StartBackend();
  void OnTokenReceived(const std::string& token);
  void OnMessageReceived(const PushMessage& message);
  void OnDynamicLink(const std::string& link);

  bool initialized_ = false;
  bool isListening_ = false;
  bool remoteConfigInitialized_ = false;
  std::deque<Payload> messages_;
};

}  // namespace game
