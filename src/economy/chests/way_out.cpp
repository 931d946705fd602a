#include "economy/chests/way_out.h"

#include "engine/world.h"
#include "foundation/base_modal.h"
#include "lobby/popups.h"
#include "lobby/table_manager.h"
#include "table/game_manager.h"

namespace game {

bool CloseInLobby(BaseModal& rewards) {
  bool isAtTable = World::Current()->ActiveScene() == "GameScene";
  isAtTable ? The<GameManager>().MoveToLobby() : rewards.CloseModal();
  return !isAtTable;
}

void OpenDicesInLobby() {
  auto open = [] {
    if (auto* lobby = TableManager::InScene()) lobby->OpenDiceCollection();
  };
  // Popups may be held back by a hint that leads there, too.
  TableManager::InScene() ? open() : ShowInLobby(WaitlistType::None, open, Priority::HIGH, true);
}

}  // namespace game
