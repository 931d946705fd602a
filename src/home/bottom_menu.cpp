/*
 * Keeps the badges of the bottom menu in step with the player's data. Events call the methods that
 * count anew, and enabling runs the same counts, so the badges are right as soon as the menu
 * shows. The club badge follows the state sent with its event instead, and a shared flag limits
 * its sound.
 */
#include "home/bottom_menu.h"

#include "account/user_manager.h"
#include "engine/component_type.h"
#include "foundation/event_manager.h"
#include "home/lobby_rules.h"
#include "lobby/table_manager.h"

namespace game {
namespace {

const Components<BottomMenu> components;

// The club's talk is on the screen.
bool IsClubOpen() {
  auto* lobby = TableManager::InScene();
  // Without a lobby in the scene the club counts as closed.
  return lobby && lobby->activePage == TableManager::PageType::clubPage;
}

}  // namespace

void BottomMenu::OnCreated() {
  ListenWhileShown("event-hud", this, &BottomMenu::EventsPageNotif);
  ListenWhileShown("hud-update", this, &BottomMenu::SetRewardsNotifIcon);
  ListenWhileShown("chest-update", this, &BottomMenu::SetRewardsNotifIcon);
  ListenWhileShown("mr-count-update", this, &BottomMenu::SetRewardsNotifIcon);
  ListenWhileShown("hud-update", this, &BottomMenu::SetDiceNotif);
  ListenWhileShown("dice-notif-update", this, &BottomMenu::SetDiceNotif);
  ListenWhileShown("free-boost-claim", this, &BottomMenu::DisableShopNotif);
  ListenWhileShown("new-message-notif", this, &BottomMenu::UpdateNotifIcon);
  // OnStart does nothing but set the shop badge from the user, so it can run again at each of
  // these events.
  ListenWhileShown("user-get", this, &BottomMenu::OnStart);
}

void BottomMenu::OnEnabled() {
  clubNewMessage->SetActive(false);
  shouldPlayAudio = true;
  EventsPageNotif();
  SetRewardsNotifIcon();
  SetDiceNotif();
}

void BottomMenu::OnStart() { shopNotif->SetActive(CurrentUser().showWeeklyBooster); }

void BottomMenu::EventsPageNotif() {
  auto& configs = The<ConfigManager>();
  eventPageNotif->UpdateCount(CountEvents(CurrentUser(), configs.GetSortedLbEvent(),
                                          configs.GetBigBetConfig(),
                                          configs.GetSpecialEventConfig()));
}

void BottomMenu::SetRewardsNotifIcon() {
  rewardPageNotif->UpdateCount(CountRewards(CurrentUser()));
}

void BottomMenu::SetDiceNotif() { diceNotif->UpdateCount(CountReadyDices(CurrentUser())); }

// 1 is a new message, 0 says that all are read.
void BottomMenu::UpdateNotifIcon(int state) {
  // A message that comes while the club page is open hides the badge and leaves the sound unspent.
  bool isNew = state == 1 && !IsClubOpen();
  clubNewMessage->SetActive(isNew);
  // The exchange lets only the first of several new messages play the sound, until state 0 or a
  // new enabling sets the flag again.
  if (isNew && std::exchange(shouldPlayAudio, false)) news->Play();
  if (state != 0) return;
  shouldPlayAudio = true;
  news->Stop();
}

}  // namespace game
