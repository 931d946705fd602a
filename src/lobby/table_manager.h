#pragma once

#include <cstdint>

#include "engine/binding.h"
#include "foundation/screen.h"
#include "lobby/dock.h"

namespace game {

using namespace engine;

class TableItem;

// Switches the pages of the lobby. It stands on the object tagged "TabularLayer".
//
// Every page, and every widget on them, is a layout in assets/screens/Lobby that is named after its
// component; the lobby shows it as soon as it exists, and leaves its place empty until then (see
// "lobby/lobby_slot.h"). The component of a page derives from TableItem:
//
//   Pages     StoreItem, ClubItem, DiceCollectionLayer, RewardsPage, EventsPage
//   Home      KillChestLobby, GoalChestLobby, NewbieOfferLobby, SaleLobby, RamadanSaleLobby,
//             BigBetLobby, LeagueLobby, ClubLeagueLobby; in the carousel LeagueLobbyTile,
//             ClubLeagueLobbyTile, VaultLobbyTile (LobbyTile)
//   Events    LbEventPage, or LbEventLayer in its place; BigBetTile, TournamentTile (EventsPart)
//
// A page fills the whole screen, behind the bars; what scrolls on it takes the style "betweenBars",
// or "aboveDock" where there is no top bar (ClubItem, DiceCollectionLayer and RewardsPage). It is
// made when it is first opened, and keeps itself up to date while it is shown.
class TableManager : public Component, public Screen {
 public:
  enum class PageType : int32_t {
    HomePage = 0,
    StorePage = 1,
    clubPage = 2,
    DiceCollectionPage = 3,
    RewardsPage = 4,
    EventsPage = 5,
  };
  PageType activePage = PageType::HomePage;

  // The one of the running scene; none outside the lobby.
  static TableManager* InScene();

  // Each does nothing while its page is shown already.
  void OpenHome();
  // Also scrolls an open store to the section: 0 coins, 1 gems, 2 boosters, 3 club offers.
  void OpenStore(int section);
  void OpenClub(bool openLeague);
  void OpenDiceCollection();
  void OpenEventsPage(bool forceFetch);
  void OpenRewardsPage();
  // Shows the events page anew after its events have changed.
  void ReInitializeEventsPage(bool fetchList);
  // Without it the player stays on the page.
  void ShowDock(bool shown) { dock->Owner().SetActive(shown); }

  // The one of the home page.
  void ShowKillChest();

  void OnCreated() override;
  void OnStart() override { ShowRequestAcceptedToast(); }
  // What a page has laid over the lobby belongs to it.
  void BeginAnew() override;

 private:
  struct Page;
  static const Page kPages[];

  bool Open(PageType type, int option = 0);
  TableItem* ActiveItem() const;
  bool IsHeldByDiceTutorial() const;
  void OnBackBtn();
  void ShowRequestAcceptedToast();

  Ref<Object> storePage, main, club, diceCollectionLayer, rewardsPage, eventsPage;
  Ref<Object> headUpLayer;
  Ref<Dock> dock;

 public:
  static constexpr auto scene =
      Scene(Needs<&TableManager::storePage>, Needs<&TableManager::main>, Needs<&TableManager::club>,
            Needs<&TableManager::diceCollectionLayer>, Needs<&TableManager::rewardsPage>,
            Needs<&TableManager::eventsPage>, Needs<&TableManager::headUpLayer>,
            Needs<&TableManager::dock>, Tap<&TableManager::OpenHome>, Tap<&TableManager::OpenStore>,
            Tap<&TableManager::OpenClub>, Tap<&TableManager::OpenDiceCollection>,
            Tap<&TableManager::OpenEventsPage>, Tap<&TableManager::OpenRewardsPage>);
};

}  // namespace game
