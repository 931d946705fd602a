/*
 * Runs two lobby tiles of an event: one that shows its name, countdown and ammunition, and one
 * that leads to the ammunition sale. SetInfo stores the event id and can be called again whenever
 * the numbers change. Where a tap on the first tile leads depends on whether the event has started
 * and on when the rewards were last opened from here.
 */
#include "competitions/special/ktm_widget.h"

#include "competitions/modals.h"
#include "competitions/special/special_event.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "foundation/yr_time.h"

namespace game {
namespace {

const Components<KTMWidget, KTMAmmoSaleIcon> components;

// The rewards are shown once a day; after that a tap goes straight to the cannon.
bool AreRewardsDue() {
  int64_t shown = YRPlayerPrefs::GetPastTime(Prefs::firstKTMAccess);
  // 0 means never shown. The day is counted from the last showing, not from midnight: after a
  // showing at 20:00, the rewards are due again once 20:00 has passed the next day.
  return shown == 0 || shown + YRTime::ONE_DAY < YRTime::UnixTimeNow();
}

}  // namespace

void KTMWidget::OnCreated() { ListenWhileShown("locale-change", this, &KTMWidget::Translate); }

void KTMWidget::SetInfo(const std::string& id) {
  eventID = id;
  // Stands before the progress check, so that a player without progress still sees the title.
  Translate();
  const auto* progress = FindEventProgress(id);
  if (!progress) return;
  primaryAmmoCount->SetText(std::to_string(progress->primaryAmmo));
  secondaryAmmoCount->SetText(std::to_string(progress->secondaryAmmo));
}

// The lobby can have the tile before it knows the event.
void KTMWidget::Translate() {
  // While this is false, OnUpdate tries again, so the title appears once the event is known.
  isTitled_ = FindSpecialEvent(eventID);
  if (!isTitled_) return;
  heading->SetText(EventText(eventID, title));
  if (subheading) subheading->SetText(EventText(eventID, "SUBHEADER_TILE"));
}

void KTMWidget::OnUpdate() {
  if (!isTitled_) Translate();
  // An empty countdown is skipped, and the timer keeps its last text.
  if (std::string left = CountdownText(eventID, isSmall); !left.empty()) timer->SetText(left);
}

void KTMWidget::OnClickActionBtn() {
  Click();
  const auto* event = FindSpecialEvent(eventID);
  if (!event) return;
  using Type = SpecialEventPrefabType;
  // A positive value means that the event has yet to start. These visits do not count as the daily
  // showing.
  if (event->startTimeDuration > 0) {
    return modals::OpenSpecialEventModal(
        eventID, event->showTeaser ? Type::KTMTeaserModal : Type::KTMRewardModal);
  }
  if (!AreRewardsDue()) return modals::OpenSpecialEventModal(eventID, Type::KTMGameModal);
  modals::OpenSpecialEventModal(eventID, Type::KTMRewardModal);
  YRPlayerPrefs::SetLong(Prefs::firstKTMAccess, YRTime::UnixTimeNow());
}

// --- The sale ---

void KTMAmmoSaleIcon::OnCreated() {
  ListenWhileShown("special-event-ammo-buy", confettiParticles.get(), &Particles::Play);
}

void KTMAmmoSaleIcon::SetInfo(const std::string& id) { eventID = id; }

void KTMAmmoSaleIcon::OnClickActionBtn() {
  Click();
  modals::OpenSpecialEventModal(eventID, SpecialEventPrefabType::KTMAmmoSale);
}

}  // namespace game
