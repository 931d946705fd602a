#pragma once

#include <string>
#include <vector>

#include "engine/binding.h"
#include "engine/button.h"
#include "social/friend_list_type.h"
#include "wire/social/share_link.h"

namespace engine {
struct AppRequest;
}

namespace game {

using namespace engine;

// A button that invites: with a link for the phone's other applications, with a request of the
// social network, or the whole club to the table. The layout says which.
class ShareBtn : public Component {
 public:
  wire::DeepLinkType linkType = wire::DeepLinkType::None;
  FriendListType friendListType = FriendListType::NoAction;

  // Each time that its list is opened.
  void Init(wire::DeepLinkType type, FriendListType list = FriendListType::NoAction);
  void OnClicked();
  void OnClickedClubInvite();
  // Of the list of friends: a spin or a magic roll for somebody new.
  void OnFbMoreClick();
  void OnFbDiceRequest();
  // To everybody who has not had one for a day.
  void OnSendAll();

  void OnCreated() override;

 private:
  void ShowSpinner();
  void ShareMessage(const std::string& message, const std::string& url);
  std::vector<std::string> DueFriends() const;
  void UpdateSendAllButton();
  void SendMagicRolls(const std::vector<std::string>& friends);
  void OnSpinsSent(const std::vector<std::string>& friends);
  static void AskNewcomers(const char* message, const char* title);

  // Settings.
  bool socialRequest = false;
  bool whatsapp = false;
  bool general = false;
  bool sendAll = false;

  Ref<Object> spinner;
  Ref<Button> button_;

 public:
  static constexpr auto scene = Scene(
      Setting<&ShareBtn::socialRequest>, Setting<&ShareBtn::whatsapp>, Setting<&ShareBtn::general>,
      Setting<&ShareBtn::sendAll>, Optional<&ShareBtn::spinner>, Tap<&ShareBtn::OnClicked>,
      Tap<&ShareBtn::OnClickedClubInvite>, Tap<&ShareBtn::OnFbMoreClick>,
      Tap<&ShareBtn::OnFbDiceRequest>, Tap<&ShareBtn::OnSendAll>);
};

// Shares a picture of the screen as it is.
class NativeShare : public Component {
 public:
  void Share();

 private:
  Routine Capture();

 public:
  static constexpr auto scene = Scene(Tap<&NativeShare::Share>);
};

}  // namespace game
