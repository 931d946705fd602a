/*
 * Shows whether the daily bonus can be collected, or else the time left, and opens the chest layer
 * on a tap. Events, showing the button and a tick each second all lead to UpdateView, which sets
 * everything anew.
 */
#include "home/magic_chest_btn.h"

#include "account/user_manager.h"
#include "economy/modals.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/yr_time.h"

namespace game {
namespace {

const Components<MagicChestBtn> components;

}  // namespace

void MagicChestBtn::OnCreated() {
  ListenWhileShown("chest-update", this, &MagicChestBtn::UpdateView);
  ListenWhileShown("user-get", this, &MagicChestBtn::UpdateView);
  Repeat("time", 1, 1, [this] { UpdateView(); });
}

void MagicChestBtn::OnEnabled() { UpdateView(); }

void MagicChestBtn::UpdateView() {
  // The tick is not cancelled here when the button is hidden, so such a call ends at once.
  if (!Owner().IsActive()) return;
  const UserData& player = CurrentUser();
  chestCount->UpdateCount(player.magicChestCount > 0 ? player.GetCountMagicChest() : 0);
  collectView->SetActive(player.CanCollectBonus());
  waitView->SetActive(!player.CanCollectBonus());
  time->SetText(YRTime::FormatTime(static_cast<int32_t>(player.dailyBonusTime), 2, true));
}

void MagicChestBtn::OnClicked() {
  Click();
  modals::OpenMagicChestLayer();
}

}  // namespace game
