/*
 * Runs the lobby page of the competitions: players with too little xp see a lock that names the
 * level they need, the others see the parts beneath `active`. Parts() looks these up anew on each
 * use, so a part added to the scene needs no entry here.
 */
#include "competitions/events_page.h"

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "engine/component_type.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"

namespace game {
namespace {

const Components<EventsPage> components;

}  // namespace

void EventsPage::OnCreated() {
  TableItem::OnCreated();
  ListenWhileShown("locale-change", this, &EventsPage::ShowLock);
  auto showHeading = [this] { specialHeading->SetActive(!specialEventTiles->Tiles().empty()); };
  specialEventTiles->onChange = showHeading;
  // Run once by hand, so that the heading is right before the first change.
  showHeading();
}

void EventsPage::Initialize() {
  bool isOpen = CurrentUser().xp >= CurrentUser().lbEventMinXp;
  locked->SetActive(!isOpen);
  active->SetActive(isOpen);
  if (!isOpen) return ShowLock();
  for (EventsPart* part : Parts()) part->Initialize(option != 0);
  specialEventTiles->Refresh();
  scroll->SetNormalisedPosition({0, 1});
}

void EventsPage::ShowLock() {
  int level = The<ConfigManager>().GetLevelForXp(CurrentUser().lbEventMinXp);
  The<LocaleManager>().SetLocaleString(*lockInfo, "UNLOCK_LEVEL", "LVL", std::to_string(level));
}

void EventsPage::OnBackBtn() {
  // The first part that closes something uses up the key, and later parts are not asked.
  for (EventsPart* part : Parts()) {
    if (part->OnBackBtn()) return;
  }
  TableItem::OnBackBtn();
}

std::vector<EventsPart*> EventsPage::Parts() const {
  std::vector<EventsPart*> parts;
  active->CollectInChildren(parts);
  return parts;
}

}  // namespace game
