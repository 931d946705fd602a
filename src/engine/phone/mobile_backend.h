#pragma once

#include <map>
#include <string>

#include "engine/phone/answer.h"
#include "engine/phone/event_parameter.h"
#include "engine/phone/service.h"

namespace engine {

struct PushMessage {
  std::map<std::string, std::string> data;
  // The player opened the application by tapping it.
  bool openedApp = false;
};

// Where a short link leads. The settings name the applications that open it.
struct ShortLinkRequest {
  std::string longLink;
  std::string domainPrefix;
  std::string androidPackage;
  int androidMinimumVersion = 0;
  std::string iphoneBundle;
  std::string iphoneScheme;
  std::string iphoneMinimumVersion;
  std::string iphoneStoreId;
  // The path cannot be guessed.
  bool unguessable = true;
};

// Push messages, remote flags, short links and events of the mobile backend.
class MobileBackend : public Service {
 public:
  Signal<const std::string&> tokenReceived;
  Signal<const PushMessage&> messageReceived;
  // The address behind a short link that the player opened.
  Signal<const std::string&> linkReceived;

  // The answer is whether the backend can be used on this device. Notices come only after it.
  virtual void Initialize(Answer<bool> available) = 0;
  // The token arrives as a notice.
  virtual void RequestToken() = 0;
  // Fetches the remote flags; the defaults hold until then. The answer is whether it worked.
  virtual void FetchFlags(const std::map<std::string, bool>& defaults, Answer<bool> done) = 0;
  // False for a flag that nobody set.
  virtual bool Flag(const std::string& name) = 0;
  // The answer is the short link, or empty when there is none.
  virtual void MakeShortLink(const ShortLinkRequest& request, Answer<std::string> link) = 0;
  virtual void LogEvent(const std::string& name, const EventParameters& parameters = {}) = 0;
};

}  // namespace engine
