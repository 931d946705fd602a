#include "economy/chests/way_out.h"

#include "account/answer_tools.h"
#include "lobby/table_manager.h"

namespace game {

void OpenDicesInLobby() {
  ShowInLobby(
      WaitlistType::None,
      [] {
        if (auto* lobby = TableManager::InScene()) lobby->OpenDiceCollection();
      },
      true);
}

}  // namespace game
