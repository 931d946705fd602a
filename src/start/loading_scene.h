#pragma once

#include <cstdint>
#include <string>

#include "engine/binding.h"
#include "engine/image.h"
#include "engine/phone/social_network.h"

namespace game {

using namespace engine;

struct EventData;
enum class LoginType : int32_t;

// Starts the services and brings the player to the lobby: by a login that is still valid, by the
// social network or as a guest. Without a network it offers a game on this phone.
class LoadingScene : public Component {
 public:
  void OnGuestBtnClicked();
  void OnSocialLoginBtnClicked(bool sound);
  void OnStartOffline();

  void OnCreated() override;
  void OnDisabled() override;
  void OnStart() override;
  void OnUpdate() override;

 private:
  // Steps of the start.
  void PlayIntro();
  void OfferOfflineGame(bool offer);
  void StoreAttribution();
  void StartSocialNetwork();
  void StartServices();

  // The loading indicator, or else the login buttons.
  void ToggleLoadingNode(bool show);
  void Connect();
  void ConnectAs(LoginType type);
  // Offers a game on this phone when the server takes too long to answer.
  void AwaitLogin();
  void OnFBInitComplete();
  void UseValidLogin();
  void SocialLoginResult(const SocialResult& result);
  void SocialProfileResult(const SocialResult& result);
  // Logs out and goes back to the login buttons. Without a message it was the player's choice.
  void FailSocialLogin(const std::string& message);
  void OnUserGet();
  void OnUserGetError();

  Ref<Object> loginNode;
  Ref<Image> fbLoginNode;
  Ref<Object> loadingNode;
  Ref<Object> playMeanwhileBtn;
  Ref<Object> playOfflineBoldBtn;
  Ref<Object> splashAnim;

  bool fbLoginHadError_ = false;
  bool connecting_ = false;
  bool connectingToSocial_ = false;
  bool offlineModalOpen_ = false;
  int patience_ = 0;

 public:
  static constexpr auto scene =
      Scene(Needs<&LoadingScene::loginNode>, Needs<&LoadingScene::fbLoginNode>,
            Needs<&LoadingScene::loadingNode>, Needs<&LoadingScene::playMeanwhileBtn>,
            Needs<&LoadingScene::playOfflineBoldBtn>, Needs<&LoadingScene::splashAnim>,
            Tap<&LoadingScene::OnGuestBtnClicked>, Tap<&LoadingScene::OnSocialLoginBtnClicked>,
            Tap<&LoadingScene::OnStartOffline>);
};

}  // namespace game
