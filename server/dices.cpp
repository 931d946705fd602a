#include "engine/resources.h"
#include "server/handlers.h"
#include "wire/economy/dice_cards.h"
#include "wire/economy/dice_collection.h"
#include "wire/economy/dice_value.h"

// The dices that players collect face by face.
namespace server {
namespace {

const wire::DiceCollectionConfig& Collection() {
  static const auto collection = [] {
    wire::DiceCollectionConfig config;
    wire::FromJson(engine::resources::Read("Config/diceCollectionConfig").value_or("{}"), config);
    return config;
  }();
  return collection;
}

// The reward for the first full set of faces. False when there is none to have.
bool Collect(wire::UserPayload& user, const wire::Text& dice) {
  int64_t* faces = user.diceData.Get(dice);
  const auto* info = Collection().basicDices.Get(dice);
  if (!faces || !info || !*info || !wire::DiceValue(*faces).IsReadyToCollect()) return false;
  wire::DiceValue value(*faces);
  value.Collect();
  *faces = value.Packed();
  user.coins += (*info)->coins;
  user.gems += (*info)->gems;
  return true;
}

// The payload is a message itself, so the whole of it is read.
void CollectSeveral(Session& session, const wire::CollectMultipleDiceRewardMessage& message) {
  if (!message.Payload) return;
  wire::UserPayload& user = session.Me().user;
  wire::MultipleDiceReward reward{.diceIds = wire::List<wire::Text>::Empty(),
                                  .type = message.Payload->Type};
  for (const wire::Text& dice : message.Payload->DiceIds) {
    if (Collect(user, dice)) reward.diceIds.push_back(dice);
  }
  reward.diceData = user.diceData;
  session.Send("us", "CMDR", reward);
}

const Handlers dices = {
    {"us", "CMDR", Decoded<CollectSeveral>},
};

}  // namespace
}  // namespace server
