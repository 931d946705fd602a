#pragma once

#include <string>

#include "engine/binding.h"
#include "engine/button.h"
#include "engine/image.h"
#include "engine/label.h"

namespace engine {
struct SocialResult;
}

namespace game {

using namespace engine;

// Connects the account with the social network, or disconnects it. Either way the game starts anew
// from the loading scene.
class SocialLoginButton : public Component {
 public:
  void OnCreated() override;
  void OnButtonClicked();

 private:
  void LogIn();
  void LogOut();
  void OnLoginResult(const SocialResult& result);
  void OnProfileResult(const SocialResult& result);
  void SetBusy(bool busy);

  bool shouldHideOnLogin = false;
  // Always logs in: the player is to grant more.
  bool askForPermission = false;
  std::string loginText;  // a tag
  Ref<Label> btnName;
  Ref<Image> btnIcon;
  Ref<Object> spinner;

 public:
  static constexpr auto scene =
      Scene(Setting<&SocialLoginButton::shouldHideOnLogin>,
            Setting<&SocialLoginButton::askForPermission>, Setting<&SocialLoginButton::loginText>,
            Needs<&SocialLoginButton::btnName>, Needs<&SocialLoginButton::btnIcon>,
            Optional<&SocialLoginButton::spinner>, Tap<&SocialLoginButton::OnButtonClicked>);
};

}  // namespace game
