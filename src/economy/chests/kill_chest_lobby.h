#pragma once

#include "economy/chests/token_chest.h"

namespace game {

// The chest for captured pawns.
//
// Usually it waits for a tap, and a lesson explains that once. In the timed mode (`kcFixEnabled`) a
// full chest opens by itself; but while the server lets a time run, full chests gather instead, the
// player is reminded of them now and then, and in the end all are opened at once.
class KillChestLobby : public TokenChest {
 public:
  KillChestLobby();
  void OnClickOpenChest();

  void OnCreated() override;
  void OnEnabled() override;
  void OnStart() override;
  void OnUpdate() override;
  void OnDisabled() override;

 private:
  void SetUp();
  void StartAnimation();
  void OnTokensLanded() override;
  std::string TextForMissing(const std::string& count) const override;
  void OnOpenChest(const EventChestData& answer) override;
  void OnKillChestClosed() { isKillChestOpen_ = false; }
  // --- Opening by itself ---
  void WaitToOpen();
  void TryOpeningKillChest();
  void FadeBackground();
  void OpenKillChest();
  // --- Alone in the light, before a dark lobby ---
  void StepForward(float seconds, bool isLesson);
  void StepBack();
  void PlayTutorial();
  // --- The time that runs ---
  void SendKillChestAlert(float timeLeft);
  void ShowFinalAlert();

  Template spotlight;

  bool isTutorialShowing_ = false;
  bool isKillChestOpen_ = false;  // or about to be, by itself
  bool startDone_ = false;
  Ref<Object> home_, light_;

 public:
  static constexpr auto scene = Scene(Extends<TokenChest>, Needs<&KillChestLobby::spotlight>,
                                      Tap<&KillChestLobby::OnClickOpenChest>);
};

}  // namespace game
