/*
 * Shows the state of the player's experience booster, refreshed once a second and on booster, hud
 * and language events. UpdateView reads everything anew from the current user and counts nothing
 * down itself. The tooltip has a timer of its own, apart from these refreshes.
 */
#include "home/xp_booster_hud.h"

#include "account/user_manager.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/yr_time.h"
#include "lobby/table_manager.h"

namespace game {
namespace {

const Components<XpBoosterHud> components;

constexpr float kTooltipSeconds = 4;

}  // namespace

void XpBoosterHud::OnCreated() {
  ListenWhileShown("booster-update", this, &XpBoosterHud::UpdateView);
  ListenWhileShown("hud-update", this, &XpBoosterHud::UpdateView);
  ListenWhileShown("locale-change", this, &XpBoosterHud::UpdateView);
  tooltip->SetActive(false);
  Repeat("time", 1, 1, [this] { UpdateView(); });
}

void XpBoosterHud::UpdateView() {
  // Skipped while the object is inactive; OnEnabled catches up when it is shown again.
  if (!Owner().IsActive()) return;
  const UserData& player = CurrentUser();
  bool isActive = player.xpBoostTime > 0;
  boosterImage->SetGrey(!isActive);
  if (!isActive) {
    boosterTime->SetTag("XP_BOOSTER");
    activeText->SetTag("XP_BOOSTER_INACTIVE");
    return;
  }
  boosterTime->SetText(YRTime::FormatTime(static_cast<int32_t>(player.xpBoostTime), 2, true));
  activeText->SetText(Localized("ACTIVE") + " (" + std::to_string(player.xpMul) + "x)");
}

void XpBoosterHud::OpenTooltip() {
  tooltip->SetActive(true);
  // A new tap starts the time afresh. With taps at 0 and 3 seconds the tooltip closes at 7, where
  // the first timer would have closed it at 4.
  CancelAfter(closing_);
  closing_ = After(kTooltipSeconds, [this] { tooltip->SetActive(false); });
}

void XpBoosterHud::OpenBoosterStore() {
  Click();
  tooltip->SetActive(false);
  if (auto* lobby = TableManager::InScene()) lobby->OpenStore(2);
}

}  // namespace game
