/*
 * Leads from a joined router to the request for the player's data, and clears the session again.
 * OnRouterJoined either prepares encryption or drops it, and FetchUser follows in both cases.
 * InitHybridEncryptorAsync waits for the public key or a timer, whichever comes first. The counter
 * encryptorSetup_ ties these steps together: raising it makes callbacks that are still under way
 * do nothing. Reload uses the same counter so that no late key starts a login for the player who
 * has left.
 */
#include "wire/account/login.h"

#include "account/moments.h"
#include "account/support_manager.h"
#include "account/user_manager.h"
#include "engine/bundle.h"
#include "engine/characters.h"
#include "engine/phone.h"
#include "engine/phone/attribution.h"
#include "engine/phone/device_facts.h"
#include "engine/phone/social_network.h"
#include "foundation/asset_manager.h"
#include "foundation/awaited.h"
#include "foundation/device_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/prefs.h"
#include "foundation/simple_pool.h"
#include "foundation/waitlist_manager.h"
#include "foundation/yr_player_prefs.h"
#include "net/hybrid_encryptor.h"
#include "net/modals.h"
#include "net/network.h"
#include "net/routers.h"
#include "services/mobile_services_manager.h"
#include "wire/json.h"
#include "wire/social/club_join.h"

// From a connection to the question who the player is, and back to the state before a login. What
// the server answers is handled in answers_login.cpp.
namespace game {
namespace {

constexpr const char* kPublicKey = "Assets/CryptoKeys/public.txt";
constexpr float kLongestWaitForKey = 5;

// The player's name at the social network, or nothing for a guest.
void AddSocialLogin(wire::UserGet& wanted, const UserManager& users) {
  if (!users.IsFbConnected(false)) return;
  std::string fbid = YRPlayerPrefs::GetString(Prefs::Fbid);
  std::string token = YRPlayerPrefs::GetString(Prefs::FbToken);
  // The id and the token are of use only together. If one is missing, the social network is logged
  // out and the request goes on without either.
  if (fbid.empty() || token.empty()) return ThePhone().social->LogOut();
  wanted.fbid = fbid;
  wanted.fbToken = token;
}

wire::UserGet DescribePlayer(const UserManager& users, const DeviceManager& device) {
  Phone& phone = ThePhone();
  wire::UserGet wanted{
      .name = YRPlayerPrefs::GetString(Prefs::Name),
      .email = YRPlayerPrefs::GetString(Prefs::Email),
      .pnToken = The<MobileServicesManager>().GetToken(),
      .os = device.Os(),
      .clientVersion = device.ClientVersion(),
      .appVersion = device.GetAppVersion(),
      .referrer = YRPlayerPrefs::GetString(Prefs::DeepLinkReferrer),
      .networkCountryCode = characters::Upper(phone.device->NetworkCountry()),
      .adid = phone.attribution->DeviceId(),
      .idfa = YRPlayerPrefs::GetString(Prefs::IDFA),
      .campaign = phone.attribution->Campaign().value_or(""),
      .languageCode = The<LocaleManager>().GetCurrLangStr(),
      .fbDeviceLogin = users.ShouldBypassFbAuth() && users.loginType == LoginType::Social};
  AddSocialLogin(wanted, users);
  return wanted;
}

// Leaves the message as it is when the key is of no use.
void Encrypt(wire::UserGetMessage& message, const HybridEncryptor& encryptor) {
  // Filled apart from the message, so that an exception halfway leaves the message complete and
  // unchanged.
  std::string key, payload;
  try {
    encryptor.Encrypt(wire::ToJson(*message.Payload), key, payload);
  } catch (const std::exception&) {
    return;
  }
  message.EncryptedSessionKey = key;
  message.EncryptedPayload = payload;
  // The readable payload is dropped last, once both encrypted fields are in place.
  message.Payload = nullptr;
}

void FetchUser() { The<UserManager>().FetchUser(); }

void OnRouterJoined(const wire::YRMessage&, std::string_view data) {
  wire::RouterJoinAckMessage message;
  // An answer that cannot be read does not stop the login; it takes the path without encryption
  // below.
  bool read = wire::FromJson(data, message);
  auto& users = The<UserManager>();
  // Nobody here knows what became of the last questions, nor what has happened meanwhile.
  users.userGetDone = false;
  Awaited::OnConnected();
  Network::RouterJoinAckHandler();
  if (read && message.Payload && message.Payload->allowHybridEncryption) {
    try {
      // FetchUser serves both outcomes, since the player must be fetched whether or not the key
      // arrives.
      return users.InitHybridEncryptorAsync(FetchUser, FetchUser);
    } catch (const std::exception&) {
      // The player gets in without it.
    }
  }
  // Reached without permission to encrypt or after an exception. It removes a key left from an
  // earlier connection and cancels a pending setup, which would otherwise call FetchUser a second
  // time.
  users.ClearHybridEncryptor();
  users.FetchUser();
}

void OnSecondConnection(const wire::YRMessage&, std::string_view) {
  modals::ShowSecondConnection();
}

const Routers loginRouters = {{"ja", OnRouterJoined}, {"cr", OnSecondConnection}};

}  // namespace

void UserManager::InitHybridEncryptorAsync(std::function<void()> onSuccess,
                                           std::function<void()> onFailure) {
  // Each setup remembers its own number. If this one is 5, the first call of done raises the
  // counter to 6, and the later call, from the timer or from the assets, finds 5 against 6 and
  // returns.
  int setup = ++encryptorSetup_;
  auto done = [=, this](const AssetManager::BundlePointer& keys) {
    if (setup != encryptorSetup_) return;
    // Raised before the callbacks run, so that this setup can finish only once.
    ++encryptorSetup_;
    // Null keys stand for a timer that ran out or assets that are not ready; a bundle without the
    // file ends the same way, in onFailure.
    auto key = keys ? keys->Read(kPublicKey) : std::nullopt;
    encryptUserData = key.has_value();
    if (key) encryptor = std::make_unique<HybridEncryptor>(std::string(*key));
    const auto& next = key ? onSuccess : onFailure;
    if (next) next();
  };
  auto& assets = The<AssetManager>();
  // It would never answer, and the player would never get in.
  if (!assets.IsInitialized()) return done(nullptr);
  // Started before the key is requested. If the key comes first, the timer still fires but finds
  // the counter changed.
  After(kLongestWaitForKey, [done] { done(nullptr); });
  assets.GetPublicKey({*this, done});
}

void UserManager::ClearHybridEncryptor() {
  // Makes a key that is still on its way count for nothing.
  ++encryptorSetup_;
  encryptor = nullptr;
  encryptUserData = false;
}

void UserManager::FetchUser() {
  // Keeps a repeated call from asking again. OnRouterJoined and Reload reset the flag, as a new
  // connection needs a new answer.
  if (userGetDone) return;
  wire::UserGetMessage message;
  message.RouterHeader = "us";
  message.PayloadURI = "UG";
  message.Payload = DescribePlayer(*this, The<DeviceManager>());
  // Both are needed: the flag says that a key was found, the pointer holds what was built from it.
  // Otherwise the payload goes as it is.
  if (encryptUserData && encryptor) Encrypt(message, *encryptor);
  Network::SendMessageToRouter(message);
}

void UserManager::Reload() {
  // Comes first, so that a key or timer arriving later cannot send FetchUser after the player has
  // left.
  ++encryptorSetup_;
  Network::Reload();
  // Raised while userData is still set; it is cleared further down.
  loggedOut();
  The<SimplePool>().Reload();
  The<AssetManager>().Reload();
  The<SupportManager>().Reload();
  The<WaitlistManager>().Reload();
  userData = nullptr;
  userGetDone = false;
  // Assigns a fresh SharedByScreens to that base alone. All its members return to their defaults,
  // while the other members of UserManager keep their values and are reset one by one here.
  static_cast<SharedByScreens&>(*this) = {};
  news_.clear();
}

void UserManager::LogSessionStart() {
  if (sessionStartLogged_) return;
  // Set before the event is logged, so later calls do nothing while the flag stands.
  sessionStartLogged_ = true;
  The<MobileServicesManager>().LogEvent("session_start");
}

}  // namespace game
