#pragma once

#include <string>

#include "engine/button.h"
#include "engine/label.h"
#include "foundation/any_lang_support.h"
#include "foundation/base_modal.h"
#include "foundation/prefs.h"
#include "social/avatar_picture.h"
#include "social/circle_btn.h"

namespace game {

// Where the player switches sound and the like, changes language, country and name, and finds help.
class SettingsModal : public BaseModal {
 public:
  void Initialize();

  void OnSoundToggle();
  void OnNotifToggle();
  void OnVibrationToggle();
  void OnChatToggle();
  void OpenContact();
  void OpenLangChange();
  void OpenCountryChange();
  void OnChangeName();
  void OnFbLikeUs();
  void OnPrivacyOpen();
  void OnTermsOpen();

  void OnCreated() override;

 private:
  // Flips a switch, and shows the message with its new state in place of "STATE".
  void Flip(Prefs::Key key, CircleBtn& button, const std::string& message);
  void SetCountry();
  // What is put together from several texts.
  void SetTexts();

  Ref<Button> fbButton;
  Ref<CircleBtn> notifBtn, soundBtn, vibrateBtn, chatBtn, fbLikeBtn;
  // What this installation has no address for is not offered.
  Ref<Object> supportBtn, privacyBtn, termsBtn;
  Ref<Image> countryFlag;
  Ref<Label> countryName, playerId;
  Ref<AvatarPicture> avatar;
  Ref<AnyLangSupport> playerName;

 public:
  static constexpr auto scene =
      Scene(Extends<BaseModal>, Needs<&SettingsModal::fbButton>, Needs<&SettingsModal::notifBtn>,
            Needs<&SettingsModal::soundBtn>, Needs<&SettingsModal::vibrateBtn>,
            Needs<&SettingsModal::chatBtn>, Needs<&SettingsModal::fbLikeBtn>,
            Needs<&SettingsModal::supportBtn>, Needs<&SettingsModal::privacyBtn>,
            Needs<&SettingsModal::termsBtn>, Needs<&SettingsModal::countryFlag>,
            Needs<&SettingsModal::countryName>, Needs<&SettingsModal::playerId>,
            Needs<&SettingsModal::avatar>, Needs<&SettingsModal::playerName>,
            Tap<&SettingsModal::OnSoundToggle>, Tap<&SettingsModal::OnNotifToggle>,
            Tap<&SettingsModal::OnVibrationToggle>, Tap<&SettingsModal::OnChatToggle>,
            Tap<&SettingsModal::OpenContact>, Tap<&SettingsModal::OpenLangChange>,
            Tap<&SettingsModal::OpenCountryChange>, Tap<&SettingsModal::OnChangeName>,
            Tap<&SettingsModal::OnFbLikeUs>, Tap<&SettingsModal::OnPrivacyOpen>,
            Tap<&SettingsModal::OnTermsOpen>);
};

}  // namespace game
