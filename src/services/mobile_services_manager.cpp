/*
 * Starts the mobile backend and passes on what it delivers: tokens go to the preferences, share
 * links to shareTextOpened, and push messages into a queue that TakeMessage empties from the
 * front. The listeners are set up once the backend reports itself available, and the remote flags
 * are fetched then. Hearers of pushMessageWaits get no message with it and have to call
 * TakeMessage.
 */
#include "services/mobile_services_manager.h"

#include "engine/phone.h"
#include "engine/phone/mobile_backend.h"
#include "foundation/prefs.h"
#include "foundation/singleton_steps.h"
#include "foundation/yr_player_prefs.h"
#include "services/moments.h"
#include "wire/social/share_link.h"

namespace game {

template class Singleton<MobileServicesManager>;

namespace {

// Push services carry 4 KB.
constexpr size_t kLargestMessage = 8192;

// Flags have a value for players and another for those who work on the game.
#ifdef __OPTIMIZE__
constexpr char kFlagEnding[] = "_prod";
#else
constexpr char kFlagEnding[] = "_dev";
#endif

MobileBackend& Backend() { return *ThePhone().backend; }

}  // namespace

void MobileServicesManager::Initialize() {
  if (initialized_) return;
  initialized_ = true;
  Backend().Initialize({*this, [this](bool available) {
                          if (available) StartBackend();
                        }});
}

void MobileServicesManager::StartBackend() {
  // Keeps the listeners single if the backend reports itself available more than once.
  if (isListening_) return;
  isListening_ = true;
  MobileBackend& backend = Backend();
  backend.tokenReceived.Listen(*this, [this](const auto& token) { OnTokenReceived(token); });
  backend.messageReceived.Listen(*this, [this](const auto& push) { OnMessageReceived(push); });
  backend.linkReceived.Listen(*this, [this](const auto& link) { OnDynamicLink(link); });
  backend.FetchFlags({{Prefs::BypassFBAuth, false}}, {*this, [this](bool done) {
                                                        if (done) remoteConfigInitialized_ = true;
                                                      }});
}

bool MobileServicesManager::GetRemoteConfigBool(const std::string& key) const {
  // Until a fetch has succeeded, the backend isn't asked and the answer is false.
  return remoteConfigInitialized_ && Backend().Flag(key + kFlagEnding);
}

bool MobileServicesManager::ShouldBypassFbAuth() const {
  return GetRemoteConfigBool(Prefs::BypassFBAuth);
}

std::string MobileServicesManager::GetToken() {
  // The answer is the token stored so far; a newer one is stored when OnTokenReceived hears of it.
  Backend().RequestToken();
  return YRPlayerPrefs::GetString(Prefs::PnToken);
}

void MobileServicesManager::LogEvent(const std::string& name) {
  if (initialized_) Backend().LogEvent(name);
}

void MobileServicesManager::OnTokenReceived(const std::string& token) {
  if (token.empty()) return;
  YRPlayerPrefs::SetString(Prefs::PnToken, token);
}

void MobileServicesManager::OnDynamicLink(const std::string& link) {
  wire::Text message = wire::FindShareText(link);
  if (!message.IsNull()) shareTextOpened(message);
}

// --- Push messages ---

void MobileServicesManager::OnMessageReceived(const PushMessage& message) {
  size_t size = 0;
  for (const auto& [key, value] : message.data) size += key.size() + value.size();
  // Keys and values both count, and a message without data is dropped before it can touch the
  // flags below.
  if (size == 0 || size > kLargestMessage) return;

  if (message.openedApp) appOpenedThroughNotification = true;
  auto kind = message.data.find("TY");
  std::string type = kind == message.data.end() ? "" : kind->second;
  // Unlike the flag above, this one follows the latest such message, so an untapped one clears it.
  if (type == "club-join-accepted") isOpenedViaClubJoinNotification = message.openedApp;
  if (type == "lobby-chat") {
    LobbyChatNotificationOpenedFbid = std::string(message.openedApp ? "1" : "");
  }
  messages_.push_back(message.data);
  // During loading the message is queued without a signal, so whoever follows that scene must take
  // it unasked.
  if (World::Current()->ActiveScene() != "LoadingScene") pushMessageWaits();
}

std::optional<MobileServicesManager::Payload> MobileServicesManager::TakeMessage() {
  if (messages_.empty()) return {};
  Payload message = std::move(messages_.front());
  messages_.pop_front();
  return message;
}

}  // namespace game
