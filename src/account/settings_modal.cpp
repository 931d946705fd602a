/*
 * Runs the settings dialog: switches kept in the preferences, the player's name, country and
 * picture, and buttons to other dialogs and web pages. Initialize sets the buttons from the stored
 * values and then calls SetTexts, which runs again when the language changes. The toggle handlers
 * share Flip, which stores the new value before the button and the message show it. Work that
 * depends on the new value has to follow Flip.
 */
#include "account/settings_modal.h"

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "engine/audio.h"
#include "engine/characters.h"
#include "engine/component_type.h"
#include "engine/phone.h"
#include "engine/phone/browser.h"
#include "engine/resources.h"
#include "engine/settings.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/yr_player_prefs.h"
#include "lobby/input_modal_type.h"
#include "services/support_manager.h"

namespace game {
namespace {

const Components<SettingsModal> components;

void Click() { The<AudioManager>().PlayEffect("click"); }

std::string LocaleText(std::string_view tag) { return The<LocaleManager>().GetLocaleString(tag); }

// Every switch is on until the player turns it off.
bool IsOn(Prefs::Key key) { return YRPlayerPrefs::GetBool(key, true); }

void Browse(const std::string& address) {
  // Every page button clicks here, so the handlers that call Browse do not click themselves.
  Click();
  World::Current()->phone->browser->Open(address);
}

std::string SocialPage() { return The<ConfigManager>().GetSocialPageLink(); }

}  // namespace

void SettingsModal::Initialize() {
  soundBtn->ToggleState(IsOn(Prefs::Sound));
  notifBtn->ToggleState(IsOn(Prefs::Notification));
  vibrateBtn->ToggleState(IsOn(Prefs::Vibration));
  chatBtn->ToggleState(IsOn(Prefs::ChatOption));
  // Not offered while a game is being played.
  fbButton->Owner().SetActive(World::Current()->ActiveScene() != "GameScene");
  // This button has no stored state and is shown as on; it is hidden when there is no page to
  // open.
  fbLikeBtn->ToggleState(true);
  fbLikeBtn->Owner().SetActive(!SocialPage().empty());
  supportBtn->SetActive(The<SupportManager>().CanOpenSupport());
  // A page without an address gets no button, so Browse is not reached with an empty one from
  // here.
  privacyBtn->SetActive(!settings::Get("privacy_page").empty());
  termsBtn->SetActive(!settings::Get("terms_page").empty());
  SetTexts();
}

void SettingsModal::OnCreated() {
  // A new country touches only its name and flag, while a new language needs all the texts again.
  ListenWhileShown("country-updated", this, &SettingsModal::SetCountry);
  ListenWhileShown("locale-change", this, &SettingsModal::SetTexts);
}

void SettingsModal::SetTexts() {
  // Checks for the player itself, so it can stand before the check below and also serve as a
  // listener on its own.
  SetCountry();
  const UserData* player = The<UserManager>().GetUser();
  if (!player) return;
  // CODE is the placeholder in the translated text that the player's code replaces.
  playerId->SetText(The<LocaleManager>().GetLocaleString("PLAYER_ID", "CODE", player->gameCode));
  playerName->SetLangText(player->GetName());
  avatar->SetAvatarId(player->GetAvatarId());
}

void SettingsModal::SetCountry() {
  const UserData* player = The<UserManager>().GetUser();
  // Without a player the labels keep what they show.
  if (!player) return;
  const std::string& code = player->countryCode;
  countryName->SetText(The<ConfigManager>().GetCountryNameByCode(code));
  // The picture of the layout stands for the whole world.
  countryFlag->SetOverrideSprite(
      resources::IsSafeName(code) ? FindSprite("Sprites/Flags/flag_" + code) : Sprite());
}

// --- Switches ---

void SettingsModal::OnNotifToggle() {
  Click();
  // Must come before the reminders are checked, as CheckLocalNotifications reads this same
  // preference to decide between planning and cancelling.
  Flip(Prefs::Notification, *notifBtn, LocaleText("NOTIF_STATE"));
  // Those that are planned already would still come.
  The<UserManager>().CheckLocalNotifications();
}

void SettingsModal::OnVibrationToggle() {
  Click();
  Flip(Prefs::Vibration, *vibrateBtn, LocaleText("VIBRATION_STATE"));
}

void SettingsModal::OnChatToggle() {
  Click();
  Flip(Prefs::ChatOption, *chatBtn, LocaleText("GAME_CHAT"));
  // Raised after Flip, so that listeners who read the preference find the new value.
  Raise("gamechat-toggle");
}

void SettingsModal::OnSoundToggle() {
  // Read before Flip changes it; the two steps below need the old state.
  bool wasOn = IsOn(Prefs::Sound);
  World::Current()->phone->audio->SetPaused(wasOn);
  // The click is played only when sound comes on, after the pause has been lifted. When sound goes
  // off, it would fall into the pause.
  if (!wasOn) Click();
  // The text has no placeholder of its own, so one is appended for Flip to fill: "Sound" becomes
  // "SOUND : STATE" and then, in English, "SOUND : OFF".
  Flip(Prefs::Sound, *soundBtn, characters::Upper(LocaleText("SOUND")) + " : STATE");
}

void SettingsModal::Flip(Prefs::Key key, CircleBtn& button, const std::string& message) {
  // The stored value decides, not the look of the button, so the two agree again after each press.
  bool on = !IsOn(key);
  YRPlayerPrefs::SetBool(key, on);
  // Written out at once, so the choice does not wait for a later save.
  YRPlayerPrefs::Flush();
  button.ToggleState(on);
  std::string state = characters::Upper(LocaleText(on ? "ON" : "OFF"));
  // The message must arrive translated and with the word STATE in it, which is replaced here by
  // the translated ON or OFF in capitals.
  The<ModalManager>().OpenFloatMessage(LocaleManager::GetLocaleReplace(message, "STATE", state));
}

// --- Other screens and pages ---

void SettingsModal::OpenContact() {
  Click();
  The<SupportManager>().OpenSupport();
}

void SettingsModal::OpenLangChange() {
  Click();
  The<ModalManager>().OpenChooseLangModal();
}

void SettingsModal::OpenCountryChange() {
  Click();
  The<ModalManager>().OpenCountryChangeModal(false);
}

void SettingsModal::OnChangeName() {
  auto& modals = The<ModalManager>();
  const UserData* player = The<UserManager>().GetUser();
  if (!player) return;
  // Asked at each press, because the answer can change while the dialog is open. A player who may
  // not change the name gets a short message instead of the input.
  if (player->CanChangeName()) {
    modals.OpenInputModal("CHANGE_NAME", "SAVE", InputModalType::ChangeName);
  } else {
    modals.OpenFloatMessage("ALREADY_NAME_EDIT");
  }
}

// The address is read again at the press and not kept from Initialize.
void SettingsModal::OnFbLikeUs() { Browse(SocialPage()); }

void SettingsModal::OnPrivacyOpen() { Browse(settings::Get("privacy_page")); }

void SettingsModal::OnTermsOpen() { Browse(settings::Get("terms_page")); }

}  // namespace game
