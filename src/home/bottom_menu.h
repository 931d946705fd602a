#pragma once

#include "engine/audio_source.h"
#include "engine/binding.h"
#include "foundation/widgets/count_handler.h"

namespace game {

using namespace engine;

// Keeps the badges on the lobby's page buttons.
class BottomMenu : public Component {
 public:
  void OnCreated() override;
  void OnEnabled() override;
  void OnStart() override;

 private:
  void EventsPageNotif();
  void SetRewardsNotifIcon();
  void SetDiceNotif();
  void DisableShopNotif() { shopNotif->SetActive(false); }
  void UpdateNotifIcon(int state);

  Ref<CountHandler> eventPageNotif, rewardPageNotif, diceNotif;
  Ref<Object> shopNotif;  // a free booster
  Ref<Object> clubNewMessage;
  Ref<AudioSource> news;
  bool shouldPlayAudio = false;  // with the next message of the club

 public:
  static constexpr auto scene =
      Scene(Needs<&BottomMenu::eventPageNotif>, Needs<&BottomMenu::rewardPageNotif>,
            Needs<&BottomMenu::diceNotif>, Needs<&BottomMenu::shopNotif>,
            Needs<&BottomMenu::clubNewMessage>, Needs<&BottomMenu::news>);
};

}  // namespace game
