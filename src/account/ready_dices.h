#pragma once

#include <cstdint>

#include "wire/types.h"

namespace game {

class UserData;

// Call it when faces have come or gone.
void FindReadyDices(UserData& player);

// Where the faces came from that have completed a dice. It decides how the reward is shown.
enum class FaceSource : int32_t { Chest = 1, Club = 2, Login = 3 };

// Asks for the rewards of completed dices. Does nothing for an empty list.
void CollectDices(const wire::List<wire::Text>& diceIds, FaceSource source);

}  // namespace game
