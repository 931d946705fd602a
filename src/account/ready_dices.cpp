/*
 * Has the player's ready dice worked out again for the Basic and Craft kinds, and asks the server
 * for the rewards of completed ones in a single request.
 */
#include "account/ready_dices.h"

#include "account/user_data.h"
#include "net/network.h"
#include "wire/economy/dice_collection.h"

namespace game {

void FindReadyDices(UserData& player) {
  player.CalcReadyDiceCards(NewDiceInfoType::Basic);
  player.CalcReadyDiceCards(NewDiceInfoType::Craft);
}

void CollectDices(const wire::List<wire::Text>& diceIds, FaceSource source) {
  if (diceIds.empty()) return;
  // The source travels as its number, Club as 2 for example, so the values of FaceSource must not
  // be renumbered.
  Network::Send(
      "us", "CMDR",
      wire::CollectMultipleDiceReward{.DiceIds = diceIds, .Type = static_cast<int32_t>(source)});
}

}  // namespace game
