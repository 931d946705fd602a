#pragma once

#include "wire/economy/chest.h"

namespace game {

// Shows a chest whose contents are in stock already, and asks for the prizes of the dices that they
// complete. `picture` is the number of the chest's own picture, if it has one.
void OpenFilledChest(wire::ChestType type, const wire::List<wire::ChestRewardData>& rewards,
                     int picture = 0);

}  // namespace game
