#pragma once

#include <array>
#include <cstdint>

#include "engine/binding.h"
#include "engine/label.h"
#include "foundation/widgets/count_handler.h"
#include "lobby/currency_counter.h"
#include "social/avatar_picture.h"

namespace game {

using namespace engine;

struct EventDataCurrency;
struct EventDataStr;

// The top bar of the lobby: who the player is, what they own, and the ways to what belongs to them.
// It stands on the object tagged "Headup".
class Headup : public Component {
 public:
  // --- Buttons ---
  void OnOpenStore();
  void OnOpenGemStore();
  void OnOpenProfile();
  void OpenProfileSettings();
  void OpenFriendList();
  void OpenGemIslandLayer();

  void OnCreated() override;
  void OnEnabled() override;

 private:
  void GoldUpdate();
  void GemsUpdate();
  void UIUpdate(const EventDataStr* which);
  void NoAnimUpdate();
  // Shows what no dialog will: the one that was to let it fly in may have been left.
  void CatchUp();
  void SetCurrencyValue(const EventDataCurrency& currency);
  void SelfAvatarUpdated();
  void StatusCountUpdate();
  void LobbyChatFetched();
  void OpenLobbyChat(const std::string& fbid);
  void ShowLevel();

  Ref<CurrencyCounter> gold, gems;
  Ref<AvatarPicture> avatar;
  Ref<Label> level, levelMeter;
  Ref<Object> levelFill;
  float xpFillMinWidth = 35;
  float xpFillMaxWidth = 120;
  Ref<CountHandler> friendOnlineCount;
  Ref<Object> gemNotif;  // the gem islands are full
  std::array<int64_t, 4> lastAmounts_{};

 public:
  static constexpr auto scene = Scene(
      Needs<&Headup::gold>, Needs<&Headup::gems>, Needs<&Headup::avatar>, Needs<&Headup::level>,
      Needs<&Headup::levelMeter>, Needs<&Headup::levelFill>, Setting<&Headup::xpFillMinWidth>,
      Setting<&Headup::xpFillMaxWidth>, Needs<&Headup::friendOnlineCount>, Needs<&Headup::gemNotif>,
      Tap<&Headup::OnOpenStore>, Tap<&Headup::OnOpenGemStore>, Tap<&Headup::OnOpenProfile>,
      Tap<&Headup::OpenProfileSettings>, Tap<&Headup::OpenFriendList>,
      Tap<&Headup::OpenGemIslandLayer>);
};

}  // namespace game
