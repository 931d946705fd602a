/*
 * Keeps one page of the lobby active at a time. The public openers go through Open, which walks
 * the table of pages, hides the others, sets up the bars and the chosen page, and then lets its
 * TableItem show and initialize itself. activePage is the shared state: it decides whether an
 * opener does anything, which item gets the back key, and whether a waiting club toast has room.
 */
#include "lobby/table_manager.h"

#include "account/user_manager.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/waitlist_manager.h"
#include "lobby/lobby_slot.h"
#include "lobby/table_item.h"
#include "services/social_events.h"
#include "social/club_manager.h"
#include "social/toast_manager.h"

namespace game {
namespace {

const Components<TableManager> components;

}  // namespace

// One row for each page: the member that holds its object, the dock button to glide to, and
// whether the top bar stays visible.
struct TableManager::Page {
  PageType type;
  Ref<Object> TableManager::*object;
  int dockButton;
  bool hasTopBar;
};

const TableManager::Page TableManager::kPages[] = {
    {PageType::RewardsPage, &TableManager::rewardsPage, 0, false},
    {PageType::clubPage, &TableManager::club, 1, false},
    {PageType::EventsPage, &TableManager::eventsPage, 2, true},
    {PageType::HomePage, &TableManager::main, 3, true},
    {PageType::DiceCollectionPage, &TableManager::diceCollectionLayer, 4, false},
    {PageType::StorePage, &TableManager::storePage, 5, true},
};

TableManager* TableManager::InScene() {
  Object* layer = World::Current()->FindByTag("TabularLayer");
  return layer ? layer->Get<TableManager>() : nullptr;
}

void TableManager::OnCreated() {
  ListenWhileShown("back-btn-pressed-lobby", this, &TableManager::OnBackBtn);
  ListenWhileShown("show-request-accepted-toast", this, &TableManager::ShowRequestAcceptedToast);
}

bool TableManager::Open(PageType type, int option) {
  // The result tells the openers whether the page changed, so that a tap on the current page makes
  // no click and holds back no popups.
  if (activePage == type) return false;
  The<WaitlistManager>().areUnaskedHeld = true;
  for (const Page& page : kPages) {
    Object& object = *(this->*page.object);
    if (page.type != type) {
      object.SetActive(false);
      continue;
    }
    headUpLayer->SetActive(page.hasTopBar);
    dock->GlideTo(page.dockButton);
    // The order matters: the slot is filled first, so that a page made just now is found below,
    // and the option is set before the page becomes active and reads it.
    if (auto* slot = object.Get<LobbySlot>()) slot->Fill();
    if (auto* item = object.GetInChildren<TableItem>(true)) item->option = option;
    object.SetActive(true);
  }
  // ActiveItem looks the page up by this value, so it must change before the next call.
  activePage = type;
  if (TableItem* item = ActiveItem()) {
    item->Show();
    item->Initialize();
  }
  ShowRequestAcceptedToast();
  return true;
}

void TableManager::OpenHome() {
  // Asked before the click, so that a refused tap stays silent. Open itself does not check the
  // tutorial.
  if (activePage == PageType::HomePage || IsHeldByDiceTutorial()) return;
  Click();
  Open(PageType::HomePage);
  ShowKillChest();
}

void TableManager::OpenStore(int section) {
  if (Open(PageType::StorePage, section)) Click();
  // Raised even if the store was open already, since Open then returns early and passes no section
  // on.
  Raise("open-shop-type", section);
}

void TableManager::OpenClub(bool openLeague) {
  // The bool arrives as the page's option, 1 or 0.
  if (Open(PageType::clubPage, openLeague)) Click();
}

void TableManager::OpenDiceCollection() {
  if (activePage == PageType::DiceCollectionPage) return;
  if (CurrentUser().eligibleForDiceRewardTutorial) {
    // Goes out before the page changes, while the player is still eligible.
    Raise("hide-dice-reward-tutorial", false);
    LogSocialEvent("Dices_tab_2");
  }
  Open(PageType::DiceCollectionPage);
}

void TableManager::OpenEventsPage(bool forceFetch) {
  if (Open(PageType::EventsPage, forceFetch)) Click();
}

void TableManager::OpenRewardsPage() {
  if (Open(PageType::RewardsPage)) Click();
}

void TableManager::ReInitializeEventsPage(bool fetchList) {
  // On another page nothing is lost: opening the events page later runs Initialize anyway.
  if (activePage != PageType::EventsPage) return;
  TableItem* page = ActiveItem();
  page->option = fetchList;
  page->Initialize();
}

void TableManager::BeginAnew() {
  if (TableItem* page = ActiveItem()) page->BeginAnew();
}

void TableManager::ShowKillChest() { Raise("show-kill-chest"); }

TableItem* TableManager::ActiveItem() const {
  // Null if the active page has no TableItem; the back key then leads home.
  for (const Page& page : kPages) {
    if (page.type == activePage) return (this->*page.object)->GetInChildren<TableItem>();
  }
  return nullptr;
}

// The first dice must be collected before the player can go home.
bool TableManager::IsHeldByDiceTutorial() const {
  return activePage == PageType::DiceCollectionPage && CurrentUser().eligibleForDiceRewardTutorial;
}

void TableManager::OnBackBtn() {
  if (TableItem* page = ActiveItem()) {
    page->OnBackBtn();
  } else {
    OpenHome();
  }
}

// It may have come while the player was at a table or on a page without room for it.
void TableManager::ShowRequestAcceptedToast() {
  // Elsewhere the name stays with ClubManager, and the next call from Open or OnStart tries again.
  bool hasRoom = activePage == PageType::HomePage || activePage == PageType::StorePage ||
                 activePage == PageType::DiceCollectionPage;
  std::string& accepted = The<ClubManager>().nameOfAcceptedClub;
  // The club's page tells it by itself.
  if (activePage == PageType::clubPage) accepted.clear();
  if (accepted.empty() || !hasRoom) return;
  // Emptied as it is taken, so that the toast comes once per acceptance. For a club "Aces" the
  // toast's name reads "Aces: ".
  std::string club = std::exchange(accepted, {});
  The<ToastManager>().AddNew({.redBtnAction = [](auto*) { The<ToastManager>().DismissToast(); },
                              .redBtnName = "CLOSE",
                              .playerName = club + ": ",
                              .message = "CLUB_REQUEST_ACCEPTED",
                              .uniqueId = club,
                              .avatarId = CurrentUser().avatarId},
                             false);
}

}  // namespace game
