/*
 * Starts the game's services and brings the player in: by a social login that is still valid, back
 * to a seat as a guest, or by the buttons. All online ways end in Connect, whose answer comes as
 * an event: user-get leads to the lobby, user-get-error back to the buttons. Without a network a
 * game on this phone is offered, and OnUpdate withdraws the offer once the network is there. The
 * flags connecting_ and connectingToSocial_ keep OnUpdate from starting a second login beside one
 * that is under way.
 */
#include "start/loading_scene.h"

#include <filesystem>

#include "account/support_manager.h"
#include "account/user_manager.h"
#include "economy/purchase_manager.h"
#include "engine/audio.h"
#include "engine/component_type.h"
#include "engine/files.h"
#include "engine/input.h"
#include "engine/phone.h"
#include "engine/phone/attribution.h"
#include "engine/phone/reachability.h"
#include "foundation/asset_manager.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/prefs.h"
#include "foundation/scale_adjuster.h"
#include "foundation/yr_player_prefs.h"
#include "foundation/yr_time.h"
#include "home/deep_link_manager.h"
#include "net/modals.h"
#include "net/network.h"
#include "play/start/offline_modal.h"
#include "services/ads_manager.h"
#include "services/local_notification.h"
#include "services/mobile_services_manager.h"
#include "social/modals.h"
#include "social/social_profile.h"
#include "table/game_manager.h"

namespace game {
namespace {

const Components<LoadingScene> components;

constexpr int kFps = 30;
constexpr float kTabletLift = 200;
// Seconds of waiting for the login before a game for the meantime is offered.
constexpr float kPatience = 12;

bool IsReachable() { return ThePhone().reachability->IsReachable(); }

template <class Manager>
void Initialize() {
  The<Manager>().Initialize();
}

void ClearIdentity(std::initializer_list<Prefs::Key> keys) {
  for (Prefs::Key key : keys) YRPlayerPrefs::SetString(key, "");
}

// A player who comes another way than last time gets the first dice lesson anew.
void RememberLoginMethod(LoginType type) {
  int method = int(type);
  // With nothing stored -1 is read, so a first login counts as a change too.
  if (YRPlayerPrefs::GetInt(Prefs::PreviousLoginMethod, -1) == method) return;
  YRPlayerPrefs::SetInt(Prefs::EligibleForDiceRewardTutorial, -1);
  YRPlayerPrefs::SetInt(Prefs::PreviousLoginMethod, method);
}

// Pictures of other players are fetched anew every week.
void PrepareDownloads() {
  namespace fs = std::filesystem;
  fs::path downloads = fs::path(files::DataFolder()) / "download";
  std::error_code ignored;
  int64_t now = YRTime::UnixTimeNow();
  int64_t cleared = YRPlayerPrefs::GetPastTime(Prefs::PicClear);
  // The first run just sets the time and deletes nothing. From then on the pictures go once a full
  // week has passed: cleared on day 0, they stay on day 6 and go on day 7.
  if (cleared == 0 || now >= cleared + YRTime::ONE_WEEK) {
    YRPlayerPrefs::SetLong(Prefs::PicClear, now);
    if (cleared != 0) fs::remove_all(downloads / "pics", ignored);
  }
  // Has to come after the removal, which takes the folder itself along. Folders that exist already
  // are left as they are.
  fs::create_directories(downloads / "pics", ignored);
  fs::create_directories(downloads / "config", ignored);
}

}  // namespace

// --- Start ---

void LoadingScene::OnCreated() {
  ListenWhileShown("user-get", this, &LoadingScene::OnUserGet);
  ListenWhileShown("user-get-error", this, &LoadingScene::OnUserGetError);
  if (!ScaleAdjuster::IsTablet()) return;
  Vec2 place = playOfflineBoldBtn->LocalPosition();
  playOfflineBoldBtn->SetLocalPosition({place.x, place.y + kTabletLift});
}

// Once userGetDone is set the connection is left alone, because the lobby goes on with it.
void LoadingScene::OnDisabled() {
  // A login that comes during a game on this phone would belong to no screen.
  if (connecting_ && !The<UserManager>().userGetDone) Network::Reload();
}

void LoadingScene::OnStart() {
  PlayIntro();
  World::Current()->input->SetMultiTouch(false);
  World::Current()->SetTargetFps(kFps);
  The<ModalManager>().Reload();
  // Comes before StartSocialNetwork, which reads the offer's flag to decide whether to show that
  // it is loading.
  OfferOfflineGame(!IsReachable());
  StoreAttribution();
  StartSocialNetwork();
  PrepareDownloads();
  if (!YRPlayerPrefs::GetBool(Prefs::Sound, true)) ThePhone().audio->SetPaused(true);
  StartServices();
}

void LoadingScene::PlayIntro() {
  // The splash is seen for three seconds, while the steps after it in OnStart go on without
  // waiting.
  After(0.3f, [this] { splashAnim->SetActive(true); });
  After(3.3f, [this] { splashAnim->SetActive(false); });
}

// Withdrawing the offer brings neither the login nor the loading part back, so the caller has to
// follow with ToggleLoadingNode, as OnUpdate does.
void LoadingScene::OfferOfflineGame(bool offer) {
  offlineModalOpen_ = offer;
  playOfflineBoldBtn->SetActive(offer);
  if (!offer) return;
  loginNode->SetActive(false);
  loadingNode->SetActive(false);
}

void LoadingScene::StoreAttribution() {
  Attribution& attribution = *ThePhone().attribution;
  YRPlayerPrefs::SetString(Prefs::AdId, attribution.DeviceId());
  // Without a campaign the one stored earlier stays.
  if (auto campaign = attribution.Campaign()) {
    YRPlayerPrefs::SetString(Prefs::AttributionCampaign, *campaign);
  }
  attribution.RequestAdvertisingId(
      {*this, [](const std::string& id) { YRPlayerPrefs::SetString(Prefs::IDFA, id); }});
}

void LoadingScene::StartSocialNetwork() {
  // The network is ready already when the player comes back to this scene, for instance after a
  // logout, and no callback is needed.
  if (ThePhone().social->IsInitialized()) return OnFBInitComplete();
  if (!offlineModalOpen_) ToggleLoadingNode(true);
  ThePhone().social->Initialize({*this, [this] { OnFBInitComplete(); }});
}

void LoadingScene::StartServices() {
  Initialize<AdsManager>();
  Initialize<AssetManager>();
  Initialize<MobileServicesManager>();
  Initialize<DeepLinkManager>();
  Initialize<SupportManager>();
  Initialize<LocalNotification>();
  // Nobody would have counted it before.
  The<UserManager>().LogSessionStart();
}

void LoadingScene::OnUpdate() {
  // OnUserGetError leaves connecting_ set, so a login that was turned down isn't tried again at
  // each frame.
  if (connecting_ || connectingToSocial_ || !IsReachable()) return;
  if (ThePhone().social->IsInitialized() && The<UserManager>().IsFbConnected(false)) {
    UseValidLogin();
  } else if (offlineModalOpen_) {
    OfferOfflineGame(false);
    ToggleLoadingNode(false);
  }
}

// --- Ways in ---

void LoadingScene::ToggleLoadingNode(bool show) {
  // Shows either the loading or the login part, and takes away both offers of a game on this
  // phone.
  playOfflineBoldBtn->SetActive(false);
  loadingNode->SetActive(show);
  loginNode->SetActive(!show);
  playMeanwhileBtn->SetActive(false);
  // A timer left from an earlier try would otherwise bring up its button while the login buttons
  // are shown.
  CancelAfter(patience_);
}

void LoadingScene::AwaitLogin() {
  patience_ = After(kPatience, [this] { playMeanwhileBtn->SetActive(true); });
}

void LoadingScene::Connect() {
  ToggleLoadingNode(true);
  connecting_ = true;
  // Must follow ToggleLoadingNode, which cancels the timer that is started here.
  AwaitLogin();
  Network::Connect();
}

// The type is set before connecting. Connect by itself, as for a guest's return to a seat, leaves
// the type as it was.
void LoadingScene::ConnectAs(LoginType type) {
  The<UserManager>().SetLoginType(type);
  Connect();
}

void LoadingScene::OnFBInitComplete() {
  SocialNetwork& social = *ThePhone().social;
  bool initialized = social.IsInitialized();
  if (initialized) {
    social.LogEvent("loading_scene_initialized");
    social.ReportActive();
  }
  // Being offline is settled first, since each way below needs the network. The offer is made even
  // when the social network has failed to start.
  if (!IsReachable()) return OfferOfflineGame(true);
  // A server may know guests, too, by a name like those of the social network.
  bool isGuest = YRPlayerPrefs::GetString(Prefs::Fbid).empty() ||
                 YRPlayerPrefs::GetInt(Prefs::PreviousLoginMethod, -1) == int(LoginType::Guest);
  // Whose login has ended says anew who they are: as a guest they would lose the way to their game.
  bool isKnown = !YRPlayerPrefs::GetString(Prefs::UserId).empty();
  // Between the games of a tournament, and in its final, the phone may know no room.
  bool isSeated = !YRPlayerPrefs::GetString(Prefs::RoomId).empty() ||
                  !YRPlayerPrefs::GetString(Prefs::TournamentId).empty();
  // A valid social login goes first. After that, a guest with a stored UserId and a RoomId or
  // TournamentId connects without being asked. If the UserId or both of the others are empty, the
  // login buttons appear.
  if (initialized && The<UserManager>().IsFbConnected(false)) {
    UseValidLogin();
  } else if (isGuest && isKnown && isSeated) {
    // Back to the game that goes on, with or without a social network.
    Connect();
  } else {
    ToggleLoadingNode(false);
  }
}

void LoadingScene::UseValidLogin() {
  // When the token is to be refreshed, the player goes through the network's login again, just as
  // by the button. Otherwise the stored one will do.
  if (The<UserManager>().RefreshFbToken()) {
    OnSocialLoginBtnClicked(true);
  } else {
    ConnectAs(LoginType::Social);
  }
}

void LoadingScene::OnGuestBtnClicked() {
  if (modals::CanShowNetworkError(false)) return;
  Click();
  // UserId is not among these: OnFBInitComplete recognizes a returning guest by it.
  ClearIdentity({Prefs::Fbid, Prefs::FbToken, Prefs::Name, Prefs::Email});
  RememberLoginMethod(LoginType::Guest);
  ConnectAs(LoginType::Guest);
}

void LoadingScene::OnSocialLoginBtnClicked(bool sound) {
  if (modals::CanShowNetworkError(false)) return;
  if (sound) Click();
  // Set by OnUserGetError. From then on the button, which is also grey, just gives a message, and
  // the way in as a guest stays open.
  if (fbLoginHadError_) return FloatMessage("FB_DISABLED_MSG");
  if (The<UserManager>().ShouldBypassFbAuth()) return ConnectAs(LoginType::Social);
  SocialNetwork& social = *ThePhone().social;
  if (!social.IsInitialized()) {
    modals::ShowSocialLoginError("FB_CON_MSG");
    return ToggleLoadingNode(false);
  }
  // Keeps OnUpdate from starting another login while the player is in the network's dialog.
  connectingToSocial_ = true;
  social.LogIn({"public_profile", "email", "user_friends"},
               {*this, [this](const SocialResult& result) { SocialLoginResult(result); }});
  ToggleLoadingNode(true);
  RememberLoginMethod(LoginType::Social);
}

void LoadingScene::SocialLoginResult(const SocialResult& result) {
  connectingToSocial_ = false;
  // Unlike an error, a cancelled login has no message, so FailSocialLogin brings the buttons back
  // without a dialog.
  if (!result.error.empty() || result.cancelled || result.raw.empty()) {
    return FailSocialLogin(result.error);
  }
  // Raised again for the second request. In between it was down, so that a failure would leave
  // OnUpdate free to act.
  connectingToSocial_ = true;
  ThePhone().social->Get(
      "/me?fields=first_name,email",
      {*this, [this](const SocialResult& profile) { SocialProfileResult(profile); }});
}

void LoadingScene::SocialProfileResult(const SocialResult& result) {
  connectingToSocial_ = false;
  if (!result.error.empty() || result.cancelled || result.raw.empty()) {
    return FailSocialLogin(result.error);
  }
  // Must succeed before ConnectAs, as the connection uses the login that it stores.
  if (!KeepSocialLogin(result.raw)) return FailSocialLogin("FB_CON_MSG");
  ConnectAs(LoginType::Social);
}

// Network and preferences are both emptied before the buttons return, so that no half of a login
// is left to be taken for a valid one.
void LoadingScene::FailSocialLogin(const std::string& message) {
  ThePhone().social->LogOut();
  ClearIdentity({Prefs::Fbid, Prefs::FbToken, Prefs::Name, Prefs::Email, Prefs::UserId});
  ToggleLoadingNode(false);
  if (!message.empty()) modals::ShowSocialLoginError(message);
}

void LoadingScene::OnStartOffline() {
  offlineModalOpen_ = true;
  StartOffline();
}

void LoadingScene::OnUserGet() {
  // Comes before the check below, so purchases are ready even if the player has gone into a game
  // on this phone.
  The<PurchaseManager>().InitializePurchasing();
  // A game on this phone may have begun in this frame. From there the player comes to the lobby.
  if (The<GameManager>().gameConfiguration) return;
  World::Current()->LoadSceneInBackground("HomeScene");
}

void LoadingScene::OnUserGetError() {
  fbLoginHadError_ = true;
  ToggleLoadingNode(false);
  fbLoginNode->SetGrey(true);
}

}  // namespace game
