/*
 * Opens the box first, then refreshes the player's list of ready dices; if that leaves
 * readyBasicDices empty, neither the event nor the request to collect goes out.
 */
#include "economy/chests/filled_chest.h"

#include "account/ready_dices.h"
#include "account/user_manager.h"
#include "economy/modals.h"
#include "foundation/event_manager.h"

namespace game {

void OpenFilledChest(wire::ChestType type, const wire::List<wire::ChestRewardData>& rewards,
                     int picture) {
  modals::OpenChestBox(type, rewards, picture);
  UserData& player = CurrentUser();
  FindReadyDices(player);
  if (player.readyBasicDices.empty()) return;
  Raise("completed-dice-available");
  CollectDices(player.readyBasicDices, FaceSource::Chest);
}

}  // namespace game
