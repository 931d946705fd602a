/*
 * Logs the player in to the social network or out of it, depending on what a tap finds. A login
 * runs in three steps: the network's own login, a request for name and email, and KeepSocialLogin,
 * which stores both. An error or a cancelled step ends the chain, and the game stays where it is.
 * When it succeeds, as after a logout, the user manager is reloaded and the loading scene connects
 * with the stored values.
 */
#include "social/social_login_button.h"

#include <initializer_list>

#include "account/user_manager.h"
#include "engine/component_type.h"
#include "engine/phone.h"
#include "engine/phone/social_network.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "net/modals.h"
#include "social/modals.h"
#include "social/social_profile.h"

namespace game {
namespace {

const Components<SocialLoginButton> components;

SocialNetwork& TheNetwork() { return *ThePhone().social; }

bool IsConnected() { return The<UserManager>().IsFbConnected(true); }

// Leaves the keys in place with empty text, which the loading scene reads as not known.
void Clear(std::initializer_list<Prefs::Key> keys) {
  for (Prefs::Key key : keys) YRPlayerPrefs::SetString(key, "");
}

// The loading scene logs in with what the settings now say.
void StartAnew() {
  The<UserManager>().Reload();
  World::Current()->LoadScene("LoadingScene");
}

}  // namespace

void SocialLoginButton::OnCreated() {
  SetBusy(false);
  // With askForPermission the button offers a login even to a connected player. OnButtonClicked
  // makes the same choice, so the two conditions must change together.
  bool logsOut = IsConnected() && !askForPermission;
  if (logsOut && shouldHideOnLogin) return Owner().SetActive(false);
  btnName->SetTag(logsOut ? "LOGOUT" : loginText);
  btnIcon->SetSprite(logsOut ? "Sprites/ui/logout" : "Sprites/ui/social");
}

void SocialLoginButton::SetBusy(bool busy) {
  if (spinner) spinner->SetActive(busy);
  if (auto* button = Owner().Get<Button>()) button->SetInteractable(!busy);
}

void SocialLoginButton::OnButtonClicked() {
  if (modals::CanShowNetworkError(true)) return;
  if (The<UserManager>().ShouldBypassFbAuth()) {
    // No network login is needed here: the identity is emptied and the loading scene is left to
    // connect.
    Clear({Prefs::Fbid, Prefs::Name, Prefs::Email, Prefs::UserId});
    StartAnew();
  } else if (!TheNetwork().IsInitialized()) {
    modals::ShowSocialLoginError("FB_CON_MSG");
  } else if (IsConnected() && !askForPermission) {
    LogOut();
  } else {
    LogIn();
  }
}

void SocialLoginButton::LogIn() {
  SetBusy(true);
  TheNetwork().LogIn({"public_profile", "email", "user_friends"},
                     {*this, [this](const SocialResult& result) { OnLoginResult(result); }});
}

void SocialLoginButton::OnLoginResult(const SocialResult& result) {
  SetBusy(false);
  if (!result.error.empty()) {
    modals::ShowSocialLoginError(result.error);
    auto token = TheNetwork().Token();
    // The network can still hold a token after a failed login. Logging out drops it.
    if (token && !token->text.empty()) TheNetwork().LogOut();
    return;
  }
  // Giving up is no error: the button is free again and no message appears.
  if (result.cancelled || result.raw.empty()) return;
  TheNetwork().Get("/me?fields=first_name,email",
                   {*this, [this](const SocialResult& profile) { OnProfileResult(profile); }});
}

void SocialLoginButton::OnProfileResult(const SocialResult& result) {
  if (!result.error.empty()) return modals::ShowSocialLoginError(result.error);
  if (result.cancelled || result.raw.empty()) return;
  if (!KeepSocialLogin(result.raw)) return modals::ShowSocialLoginError("FB_CON_MSG");
  StartAnew();
}

// The network is logged out and the stored identity emptied before StartAnew, or the loading scene
// would find the old login and use it again.
void SocialLoginButton::LogOut() {
  TheNetwork().LogOut();
  Clear({Prefs::Fbid, Prefs::FbToken, Prefs::Name, Prefs::Email, Prefs::UserId});
  for (Prefs::Key key : {Prefs::PnToken, Prefs::RateDone, Prefs::DeepLinkReferrer}) {
    YRPlayerPrefs::DeleteKey(key);
  }
  StartAnew();
}

}  // namespace game
