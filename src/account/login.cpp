#include "wire/account/login.h"
#include "account/answer_dispatch.h"
#include "account/device_manager.h"
#include "account/user_manager.h"
#include "foundation/event_manager.h"
#include "net/hybrid_encryptor.h"
#include "net/network.h"
#include "wire/account/user_payload.h"

// From the first word of the server to a player who is logged in, and back.
namespace game {

void UserManager::InitHybridEncryptorAsync(std::function<void()>, std::function<void()> onFailure) {
  encryptUserData = false;
  if (onFailure) onFailure();
}

void UserManager::ClearHybridEncryptor() {
  encryptor = nullptr;
  encryptUserData = false;
}

void UserManager::FetchUser() {
  auto* device = DeviceManager::Instance();
  if (userGetDone || !device) return;
  Network::Send("us", "UG",
                wire::UserGet{.os = device->Os(),
                              .clientVersion = device->ClientVersion(),
                              .appVersion = device->GetAppVersion()});
}

void UserManager::Reload() {
  Network::Reload();
  userData = nullptr;
  userGetDone = false;
  DailyBonus.Clear();
}

namespace {

void OnUser(const wire::UserPayload& payload) {
  auto& users = The<UserManager>();
  users.userData = std::make_unique<UserData>(payload);
  users.userGetDone = true;
  Raise("user-get");
}

const AnswerHandlers loginAnswers = {
    {"UG", Decoded<OnUser>},
};

}  // namespace
}  // namespace game
