#include "economy/chests/way_out.h"

#include "lobby/popups.h"
#include "lobby/table_manager.h"

namespace game {

void OpenDicesInLobby() {
  auto open = [] {
    if (auto* lobby = TableManager::InScene()) lobby->OpenDiceCollection();
  };
  // Popups may be held back by a hint that leads there, too.
  TableManager::InScene() ? open() : ShowInLobby(WaitlistType::None, open, Priority::HIGH, true);
}

}  // namespace game
