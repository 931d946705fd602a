/*
 * Takes in the player whom the server sends, or its refusal. OnUserText sets up a repeated
 * request, has the text decoded into OnUser, and cancels the request once that has run through.
 * OnUser replaces the shared UserData and updates prefs and configuration before it raises the
 * events, so that their listeners find the new state. OnUserError shows the reason, and for one
 * error code wipes the stored login first.
 */
#include <utility>

#include "account/answer_dispatch.h"
#include "account/config_manager.h"
#include "account/moments.h"
#include "account/user_manager.h"
#include "engine/characters.h"
#include "engine/phone.h"
#include "engine/phone/attribution.h"
#include "engine/phone/social_network.h"
#include "engine/settings.h"
#include "foundation/common_modal_params.h"
#include "foundation/event_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/prefs.h"
#include "foundation/renew_screens.h"
#include "foundation/yr_player_prefs.h"
#include "net/network.h"
#include "services/mobile_services_manager.h"
#include "wire/account/login.h"
#include "wire/account/user_payload.h"

// The server tells who the player is, or refuses to let them in.
namespace game {
namespace {

constexpr size_t kLongestReason = 300;
constexpr const char* kAskAgain = "fetch-again";
constexpr float kPatience = 3;
constexpr float kSceneChange = 0.1f;  // longer than a scene takes to start

void CountEarlyDays(int ageInDays) {
  static constexpr const char* kEvents[] = {"app_open_d_zero", "app_open_d_one", "app_open_d_two"};
  // Ages 0, 1 and 2 have an event; at 3, or at -1 from a clock that is off, nothing is counted.
  if (ageInDays < 0 || ageInDays >= std::ssize(kEvents)) return;
  if (ageInDays == 0) {
    ThePhone().attribution->Track(settings::Get("attribution_install_event"));
  }
  The<MobileServicesManager>().LogEvent(kEvents[ageInDays]);
}

void OnUser(const wire::UserPayload& payload) {
  auto& users = The<UserManager>();
  // The new player is built before the exchange, so if that throws, the old one stays in place.
  // From here on CurrentUser is the new player.
  auto before = std::exchange(users.userData, std::make_unique<UserData>(payload));
  // False for the first player and for a different id. Then nothing is carried over, and the
  // arrival steps further down run.
  bool goesOn = before && before->id == CurrentUser().id;
  if (goesOn) CurrentUser().GoOnFrom(*before);
  before = nullptr;
  users.userGetDone = true;
  // It may hold the result of a game that is still to be shown, and counted, at the table.
  if (World::Current()->ActiveScene() == "GameScene") users.Renew();
  YRPlayerPrefs::SetString(Prefs::Fbid, payload.fbid);
  YRPlayerPrefs::SetString(Prefs::UserId, payload.userId);
  users.UpdateConfig(payload.versions);
  if (!payload.bigBetConfig.IsNull()) {
    The<ConfigManager>().UpdateBigBetConfig(payload.bigBetConfig);
  }
  playerFetched(payload);
  Raise("user-get");
  // Screens that stayed open through a lost connection.
  Raise("hud-update");
  Raise("event-hud");
  users.CheckLocalNotifications();
  // The same player fetched again, as after a lost connection, is not a new arrival and must not
  // be counted twice.
  if (!goesOn) {
    CountEarlyDays(CurrentUser().GetAgeInDays());
    playerArrived();
  }
  RenewScreens();
}

void OnUserText(std::string_view data) {
  auto& users = The<UserManager>();
  users.userGetDone = false;
  // Set up before decoding on purpose: if that throws, the cancelling below is never reached, and
  // the request goes on until a later text proves good.
  users.Repeat(kAskAgain, kPatience, kPatience, [&users] {
    if (Network::IsConnected()) users.FetchUser();
  });
  Decoded<OnUser>(data);
  // The text has proved good.
  users.CancelRepeat(kAskAgain);
}

void StartAnew() {
  The<UserManager>().Reload();
  World::Current()->LoadScene("LoadingScene");
}

void ForgetLogin() {
  ThePhone().social->LogOut();
  for (auto key : {Prefs::Fbid, Prefs::FbToken, Prefs::Name, Prefs::Email, Prefs::UserId}) {
    YRPlayerPrefs::SetString(key, "");
  }
  StartAnew();
}

void ShowLoginError(const wire::UserGetErrorInfo& error) {
  // With code 2 the button only closes the dialog and the player stays where they are; with other
  // codes it also loads the game anew.
  bool isSocialLoginOff = error.errorCode == 2;
  std::string reason(characters::First(error.msg, kLongestReason));
  if (reason.empty()) reason = "SOMETHING_WENT_WRONG";
  // Captures the flag by value, since the button is pressed long after this function has returned.
  auto close = [isSocialLoginOff](Button*) {
    The<ModalManager>().CloseCommonModal();
    if (!isSocialLoginOff) StartAnew();
  };
  The<ModalManager>().OpenCommonModal({.greenBtnAction = close,
                                       .greenBtnName = "OKAY",
                                       .heading = "LOGIN_ERR",
                                       .message = isSocialLoginOff ? "FB_DISABLED" : reason});
}

void OnUserError(wire::Box<wire::UserGetErrorInfo> refusal) {
  Raise("user-get-error");
  wire::UserGetErrorInfo error = refusal.Make();
  // For code 1 the login is wiped and the loading scene started first, and the dialog follows 0.1
  // seconds later from its own copy of the error.
  if (error.errorCode != 1) return ShowLoginError(error);
  ForgetLogin();
  // The new scene would sweep it away.
  The<UserManager>().After(kSceneChange, [error] { ShowLoginError(error); });
}

const AnswerHandlers loginAnswers = {
    {"UG", OnUserText},
    {"UGE", Decoded<OnUserError>},
};

}  // namespace
}  // namespace game
