/*
 * Runs the settings screen: it draws the player, the country and the links, and works the switches
 * described by the kSwitches table. A tap reaches Toggle, which stores the flipped preference,
 * runs the effect of that row, floats a message and starts the slide. While the slide runs,
 * isAnimPlaying_ turns further taps away. The switch for chat alerts has no preference; its state
 * is read from the current user and drawn again when an event reports a change. The remaining
 * methods open other modals, or pages in the browser.
 */
#include "social/profile/profile_settings_modal.h"

#include "account/config_manager.h"
#include "account/support_manager.h"
#include "account/user_manager.h"
#include "engine/audio.h"
#include "engine/characters.h"
#include "engine/component_type.h"
#include "engine/phone.h"
#include "engine/phone/browser.h"
#include "engine/settings.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "net/network.h"
#include "social/country_flag.h"
#include "social/friends_manager.h"
#include "social/input_modal_type.h"
#include "social/modals.h"
#include "social/profile_manager.h"
#include "wire/social/lobby_chat.h"

namespace game {
namespace {

const Components<ProfileSettingsModal> components;

void Browse(const std::string& address) {
  Click();
  ThePhone().browser->Open(address);
}

// --- What the switches do ---

void SwitchSound(bool on) { ThePhone().audio->SetPaused(!on); }

// The new value is not passed along. Toggle has stored it before this runs, so a listener can read
// it from the preferences.
void SwitchGameChat(bool) { Raise("gamechat-toggle"); }

// Those that are planned already would still come.
void SwitchReminders(bool) { The<UserManager>().CheckLocalNotifications(); }

// The server keeps this one, and its answer is the message.
void SwitchChatAlerts(bool on) {
  // The field holds the opposite of the switch: turning the alerts on sends false.
  Network::Send("us", "LND", wire::LobbyChatUserPref{.notificationStatus = !on});
}

// Whoever hides sees nobody either.
void SwitchHiding(bool hides) {
  auto& friends = The<FriendsManager>();
  if (hides) {
    friends.ResetActiveFriendCount();
    Raise("status-count-update");
  }
  // ChangeOwn keeps this function and may run it again later, so it must not refer to locals. The
  // captured friends is a reference to the manager itself, which outlives this call.
  The<ProfileManager>().ChangeOwn([&friends] { friends.TellHiding(); });
  // Comes after the server was told, since it shows nobody to a player who still hides.
  if (!hides) friends.FetchStatus();
}

// One row of the table. A null key, message or function means that Toggle leaves out that step.
struct Switch {
  Prefs::Key key;  // none for the one that the server keeps
  bool byDefault;
  const char* message;
  void (*then)(bool on);
};
// The place of a row is the index that Toggle gets and the place of its switch in the scene.
// Moving a row means moving the switch too, and kChatAlerts in CorrectChatAlerts, which counts
// from zero.
constexpr Switch kSwitches[] = {
    {Prefs::Vibration, true, "VIBRATION_STATE", nullptr},
    {Prefs::Sound, true, "SOUND_STATE", &SwitchSound},
    {Prefs::ChatOption, true, "GAME_CHAT", &SwitchGameChat},
    {Prefs::Notification, true, "GAME_NOTIF_STATE", &SwitchReminders},
    {nullptr, true, nullptr, &SwitchChatAlerts},
    {Prefs::HideOnlineStatus, false, "STATUS_HIDE_STATE", &SwitchHiding},
};

// The single source for what a switch shows and for what the next tap turns it to. A preference
// that was never stored counts as byDefault.
bool IsOn(const Switch& each) {
  return each.key ? YRPlayerPrefs::GetBool(each.key, each.byDefault)
                  : !CurrentUser().lobbyChatNotificationDisabled;
}

}  // namespace

void ProfileSettingsModal::OnCreated() {
  ListenWhileShown("chat-alerts-update", this, &ProfileSettingsModal::CorrectChatAlerts);
  ListenWhileShown("country-updated", this, &ProfileSettingsModal::ShowCountry);
  ListenWhileShown("name-changed", this, &ProfileSettingsModal::ShowPlayer);
  // The player id is set as a finished text in the language of that moment, so a new language has
  // to build it again.
  ListenWhileShown("locale-change", this, &ProfileSettingsModal::ShowPlayer);
}

void ProfileSettingsModal::Initialize() {
  // The loop counts the switches of the scene, so there must not be more of them than rows in
  // kSwitches.
  for (size_t i = 0; i < switches.size(); ++i) switches[i]->Show(IsOn(kSwitches[i]));
  // Toggle refuses every tap while this is set, so the screen opens with it cleared.
  isAnimPlaying_ = false;
  ShowPlayer();
  ShowLinks();
}

void ProfileSettingsModal::ShowPlayer() {
  const UserData& player = CurrentUser();
  playerId->SetText(Localized("PLAYER_ID", "CODE", player.gameCode));
  playerName->SetLangText(player.GetName());
  avatar->SetAvatarId(player.GetAvatarId());
  ShowCountry();
}

void ProfileSettingsModal::ShowCountry() {
  const std::string& code = CurrentUser().countryCode;
  countryName->SetText(The<ConfigManager>().GetCountryNameByCode(code));
  countryFlag->SetSprite(CountryFlag(code));
}

// Nobody leaves a running game by a login.
void ProfileSettingsModal::ShowLinks() {
  bool isInLobby = World::Current()->ActiveScene() != "GameScene";
  auto& configs = The<ConfigManager>();
  bool hasPage = isInLobby && !configs.GetSocialPageLink().empty();
  bool hasPhotos = isInLobby && !configs.GetInstaPageLink().empty();
  fbButton->Owner().SetActive(isInLobby);
  // The group stays as long as one of its buttons does. With only a photo link in the lobby, the
  // group and the photo button show and the page button is hidden.
  socialPages->SetActive(hasPage || hasPhotos);
  socialPageBtn->SetActive(hasPage);
  photoPageBtn->SetActive(hasPhotos);
  bool hasSupport = The<SupportManager>().CanOpenSupport();
  supportBtn->SetActive(hasSupport);
  // The row around the support button also stays in the lobby when there is no support, and goes
  // only when both are missing.
  supportBtn->Parent()->SetActive(hasSupport || isInLobby);
  privacyBtn->SetActive(!settings::Get("privacy_page").empty());
  termsBtn->SetActive(!settings::Get("terms_page").empty());
}

// --- Switches ---

void ProfileSettingsModal::Toggle(int index) {
  if (isAnimPlaying_) return;
  const Switch& turned = kSwitches[size_t(index)];
  bool on = !IsOn(turned);
  // Stored before the effect runs, because some effects get no value that they could use and rely
  // on what is stored.
  if (turned.key) YRPlayerPrefs::SetBool(turned.key, on);
  if (turned.then) turned.then(on);
  // Comes after the effect, so when sound is switched on the audio is no longer paused at the
  // click. Switching sound off makes no click.
  if (turned.then != &SwitchSound || on) Click();
  if (turned.message) {
    FloatMessage(
        Localized(turned.message, "STATE", characters::Upper(Localized(on ? "ON" : "OFF"))));
  }
  // One flag for all switches: it is cleared only when the knob has arrived, so a quick second tap
  // on this or another switch does nothing.
  isAnimPlaying_ = true;
  switches[size_t(index)]->Slide(on, [this] { isAnimPlaying_ = false; });
}

void ProfileSettingsModal::CorrectChatAlerts() {
  constexpr size_t kChatAlerts = 4;
  constexpr float kSlide = 0.6f;
  // A slide lasts 0.5 seconds unless the scene sets another time, so after 0.6 it is over and Show
  // does not cut it short.
  After(kSlide, [this] {
    if (!isAnimPlaying_) switches[kChatAlerts]->Show(IsOn(kSwitches[kChatAlerts]));
  });
}

// --- Other screens and pages ---

void ProfileSettingsModal::OnChangeName() {
  if (!CurrentUser().CanChangeName()) return FloatMessage("ALREADY_NAME_EDIT");
  modals::OpenInputModal("CHANGE_NAME", "SAVE", InputModalType::ChangeName);
}

void ProfileSettingsModal::OpenLangChange() {
  Click();
  modals::OpenChooseLangModal();
}

void ProfileSettingsModal::OpenCountryChange() {
  Click();
  modals::OpenCountryChangeModal(false);
}

void ProfileSettingsModal::OpenReferral() {
  Click();
  modals::OpenReferralInfoModal(CurrentUser().referralBonus, CurrentUser().gameCode);
}

void ProfileSettingsModal::OpenContact() {
  Click();
  The<SupportManager>().OpenSupport();
}

void ProfileSettingsModal::OnPrivacyOpen() { Browse(settings::Get("privacy_page")); }

void ProfileSettingsModal::OnTermsOpen() { Browse(settings::Get("terms_page")); }

void ProfileSettingsModal::OpenSocialPage() { Browse(The<ConfigManager>().GetSocialPageLink()); }

void ProfileSettingsModal::OpenPhotoPage() { Browse(The<ConfigManager>().GetInstaPageLink()); }

}  // namespace game
