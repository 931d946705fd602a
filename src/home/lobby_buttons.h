#pragma once

#include "engine/binding.h"
#include "foundation/widgets/count_handler.h"

namespace game {

using namespace engine;

// The small buttons at both sides of the home page.
class LobbyButtons : public Component {
 public:
  void OpenQuestList();
  void OpenMiniGame();
  void RateUs();
  void OpenGemIslandLayer();
  void OpenPickCard();
  void OpenReferral();
  void OpenFbLike();

  void OnCreated() override;
  void OnEnabled() override;

 private:
  void SpinConfigLoaded();
  void SpinCountUpdate();
  void OnQuestReward();
  void HideNewbieIcon();

  // Before the wheel is known, its place asks to rate the game.
  Ref<Object> spinBtn, rateBtn;
  Ref<CountHandler> spinCount, collectCount;
  Ref<Object> newbieOffer, followBtn;

 public:
  static constexpr auto scene = Scene(
      Needs<&LobbyButtons::spinBtn>, Needs<&LobbyButtons::rateBtn>, Needs<&LobbyButtons::spinCount>,
      Needs<&LobbyButtons::collectCount>, Needs<&LobbyButtons::newbieOffer>,
      Needs<&LobbyButtons::followBtn>, Tap<&LobbyButtons::OpenQuestList>,
      Tap<&LobbyButtons::OpenMiniGame>, Tap<&LobbyButtons::RateUs>,
      Tap<&LobbyButtons::OpenGemIslandLayer>, Tap<&LobbyButtons::OpenPickCard>,
      Tap<&LobbyButtons::OpenReferral>, Tap<&LobbyButtons::OpenFbLike>);
};

}  // namespace game
