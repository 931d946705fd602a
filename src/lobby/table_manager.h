#pragma once

#include <cstdint>

#include "foundation/singleton.h"

namespace game {

// Switches the pages of the lobby. It stands on the object tagged "TabularLayer".
class TableManager : public Component {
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
  static TableManager* InScene() {
    Object* layer = World::Current()->FindByTag("TabularLayer");
    return layer ? layer->Get<TableManager>() : nullptr;
  }
  void OpenHome() { activePage = PageType::HomePage; }
  void OpenClub(bool /*openLeague*/) { activePage = PageType::clubPage; }
};

}  // namespace game
