#pragma once

#include <string>
#include <vector>

#include "engine/button.h"
#include "foundation/any_lang_support.h"
#include "foundation/base_modal.h"
#include "foundation/follows_player.h"
#include "social/avatar_picture.h"
#include "social/profile/setting_switch.h"

namespace game {

// Where the player switches sound and the like, changes name, language and country, connects with
// the social network, and finds help.
class ProfileSettingsModal : public BaseModal, public FollowsPlayer {
 public:
  void Initialize();

  // A switch by its place; none moves while another does.
  void Toggle(int index);
  void OnChangeName();
  void OpenLangChange();
  void OpenCountryChange();
  void OpenContact();
  void OpenReferral();
  void OnPrivacyOpen();
  void OnTermsOpen();
  void OpenSocialPage();
  void OpenPhotoPage();

  void OnCreated() override;

 private:
  void ShowPlayer();
  void ShowCountry();
  // The switch has moved before the server answered.
  void CorrectChatAlerts();
  // What this installation has no address for is not offered.
  void ShowLinks();

  std::vector<Ref<SettingSwitch>> switches;
  Ref<Button> fbButton;
  Ref<Object> supportBtn, privacyBtn, termsBtn, socialPages, socialPageBtn, photoPageBtn;
  Ref<Image> countryFlag;
  Ref<Label> countryName, playerId;
  Ref<AvatarPicture> avatar;
  Ref<AnyLangSupport> playerName;
  bool isAnimPlaying_ = false;

 public:
  static constexpr auto scene = Scene(
      Extends<BaseModal>, Needs<&ProfileSettingsModal::switches>,
      Needs<&ProfileSettingsModal::fbButton>, Needs<&ProfileSettingsModal::supportBtn>,
      Needs<&ProfileSettingsModal::privacyBtn>, Needs<&ProfileSettingsModal::termsBtn>,
      Needs<&ProfileSettingsModal::socialPages>, Needs<&ProfileSettingsModal::socialPageBtn>,
      Needs<&ProfileSettingsModal::photoPageBtn>, Needs<&ProfileSettingsModal::countryFlag>,
      Needs<&ProfileSettingsModal::countryName>, Needs<&ProfileSettingsModal::playerId>,
      Needs<&ProfileSettingsModal::avatar>, Needs<&ProfileSettingsModal::playerName>,
      Tap<&ProfileSettingsModal::Toggle>, Tap<&ProfileSettingsModal::OnChangeName>,
      Tap<&ProfileSettingsModal::OpenLangChange>, Tap<&ProfileSettingsModal::OpenCountryChange>,
      Tap<&ProfileSettingsModal::OpenContact>, Tap<&ProfileSettingsModal::OpenReferral>,
      Tap<&ProfileSettingsModal::OnPrivacyOpen>, Tap<&ProfileSettingsModal::OnTermsOpen>,
      Tap<&ProfileSettingsModal::OpenSocialPage>, Tap<&ProfileSettingsModal::OpenPhotoPage>);
};

}  // namespace game
