/*
 * Answers questions about the social login, hands server messages to their handlers, filters news
 * that was just shown, and gives other code the current player. HasFriendListPermission and
 * RefreshFbToken look at the bypass before the phone's token, so a bypassed login neither lacks
 * the permission nor asks for renewal.
 */
#include "account/user_manager.h"

#include <algorithm>
#include <cstdlib>

#include "account/answer_dispatch.h"
#include "engine/phone.h"
#include "engine/phone/social_network.h"
#include "foundation/prefs.h"
#include "foundation/singleton_steps.h"
#include "foundation/yr_player_prefs.h"
#include "foundation/yr_time.h"
#include "net/hybrid_encryptor.h"
#include "services/mobile_services_manager.h"
#include "wire/social/club_join.h"

namespace game {

template class Singleton<UserManager>;

UserManager::UserManager() = default;
UserManager::~UserManager() = default;

bool UserManager::ShouldBypassFbAuth() const {
  return YRPlayerPrefs::GetBool(Prefs::BypassFBAuth) ||
         (The<MobileServicesManager>().ShouldBypassFbAuth());
}

bool UserManager::ShouldBypassFBMagicRoll() const {
  return YRPlayerPrefs::GetBool(Prefs::BypassFBMagicRoll);
}

bool UserManager::IsFbConnected(bool checkUser) const {
  // Once the player is known, the server's id alone decides; before that, `checkUser` changes
  // nothing and the local login is asked.
  if (checkUser && userData) return !userData->fbid.empty();
  if (ShouldBypassFbAuth()) return !YRPlayerPrefs::GetString(Prefs::Fbid).empty();
  auto& social = *ThePhone().social;
  if (!social.IsInitialized() || !social.IsLoggedIn()) return false;
  auto token = social.Token();
  return token && !token->text.empty();
}

bool UserManager::HasFriendListPermission() const {
  if (ShouldBypassFbAuth()) return true;
  auto token = ThePhone().social->Token();
  return IsFbConnected(false) && token &&
         std::ranges::count(token->permissions, "user_friends") > 0;
}

bool UserManager::RefreshFbToken() const {
  if (ShouldBypassFbAuth()) return false;
  auto token = ThePhone().social->Token();
  // A token that expires in this very second already counts as expired.
  return !token || token->text.empty() || token->expires <= YRTime::UnixTimeNow();
}

void UserManager::OnMessage(std::string_view payloadUri, std::string_view data) {
  AnswerHandlers::Dispatch(payloadUri, data);
}

bool UserManager::NoteNews(const std::string& news) {
  // Later the same prize can really be won again.
  constexpr int64_t kRemembered = 60 * 60;
  int64_t now = YRTime::UnixTimeNow();
  // The absolute difference also drops entries from the future, left behind when the clock went
  // back. An entry exactly 3600 seconds old stays.
  std::erase_if(news_,
                [&](const auto& each) { return std::abs(now - each.second.time) > kRemembered; });
  Told& told = news_[news];
  // Must be read before Begin, because it asks about the previous telling, not this one.
  bool isRepeated = told.receipt.IsLost();
  told.time = now;
  told.receipt.Begin();
  return !isRepeated;
}

// Gives a reference into `userData`, so it must not be kept beyond a Reload.
UserData& CurrentUser() {
  auto& user = The<UserManager>().userData;
  // Whoever logs out takes along what still runs for them.
  if (!user) throw Closing{};
  return *user;
}

}  // namespace game
